/*
 * Checks readBanglaQr on two complete codes and on small edits of them. The reader leaves the
 * checksum alone, so a test can cut or swap elements without working out a new one; the length of
 * an enclosing template still has to be put right.
 */
import { expect, test } from "vitest";
import { readBanglaQr } from "./bangla_qr.ts";

/**
 * Inside account 26, element 02 holds 1006, the reader's own network, which makes the code "mPay".
 */
const onUs =
  "00020101021226380007test.qr0101102041006031000000000015204541153030505406150.005802BD5911Karim Store6005Dhaka6229021388017123456780502R10702T16304BD37";
const offUs =
  "00020101021226440007test.qr0101102042002031640001234123412345204541153030505406150.505802BD5911Karim Store6005Dhaka62120502R10702T16304F972";

test("a code of a merchant with a wallet here carries the wallet's number, and the amount or none", () => {
  expect(readBanglaQr(onUs)).toMatchObject({ serviceType: "mPay", mobileNumber: "01712345678", amount: "150.00", merchantId: "" });
  expect(readBanglaQr(onUs.replace("5406150.00", ""))).toMatchObject({ serviceType: "mPay", amount: "" });
});

test("a code of another institution carries an account there, and goes back whole", () => {
  // Element 02 holds 2002, so the third element after the identifier becomes merchantId.
  const code = readBanglaQr(offUs);
  expect(code).toMatchObject({
    serviceType: "bPay",
    mobileNumber: "",
    merchantId: "4000123412341234",
    merchantName: "Karim Store",
    merchantCategoryCode: "5411",
    transactionCurrency: "050",
    referenceLabel: "R1",
    terminalLabel: "T1",
  });
  expect(code?.emvData).toMatchObject({ emvqr: { crc: { tag: "63", length: 4, value: "F972" } }, error: null });
});

// Relabelling 02 as 03 turns the wallet's number into a store label, so nobody is left to pay.
test.each([
  ["a web address", "https://example.com/pay"],
  ["a code cut short", offUs.slice(0, -3)],
  ["no account of the merchant's", offUs.replace("03164000123412341234", "").replace("2644", "2624")],
  ["no number of the wallet", onUs.replace("0213880171234567", "0313880171234567")],
  ["a price in another currency", onUs.replace("5303050", "5303840")],
  ["a tip on top", offUs.replace("5802BD", "5502015802BD")],
])("%s can't be paid", (_, text) => expect(readBanglaQr(text)).toBeUndefined());
