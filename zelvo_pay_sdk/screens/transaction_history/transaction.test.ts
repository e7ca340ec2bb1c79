/*
 * Checks how one transaction reads from the side of a given wallet: its name, direction, the other
 * party and the picture. Lines are built from raw service fields through fromJson, so the parsing
 * is tested along with SideOf.
 */
import { expect, test } from "vitest";
import { fillSettings } from "../../wallet_settings.ts";
import { SideOf, TransactionHistoryPayloadItem } from "./transaction.ts";

const me = "8801711111111";
const other = "8801822222222";
/**
 * One wallet id is a number and the other a text, as both occur in reports; they must compare
 * equal to the text "me" after parsing.
 */
const aTransaction = (keyword: string, isMine: boolean) =>
  TransactionHistoryPayloadItem.fromJson({
    Keyword: keyword,
    Keyword_Description: "Special",
    Source_Wallet_ID: Number(isMine ? me : other),
    Dest_Wallet_ID: isMine ? other : me,
    Source_Name: isMine ? "Me" : "Other",
    Dest_Name: isMine ? "Other" : "Me",
    Amount: "100",
  });

// "bill" has no name for the receiver and falls back to the payer's, and the unknown "xyz" falls
// back to its description.
test.each([
  ["SEND", true, "Send Money", false],
  ["SEND", false, "Received Money", true],
  ["pmnt", false, "Received Payment", true],
  ["bill", false, "Pay Bill", true],
  ["TPUP", false, "Mobile Recharge", false],
  ["tnsm", true, "Transfer Money", false],
  ["xyz", true, "Special", false],
])("%s, paid by me: %s", (keyword, isMine, paymentName, isCredit) => {
  const side = new SideOf(aTransaction(keyword, isMine), me);
  expect(side).toMatchObject({ paymentName, isCredit, otherName: "Other", otherNumber: other, transaction: { amount: 100 } });
});

test.each([
  ["https://media.example/old_a.png?v=2", "https://media.example/new.png"],
  ["https://media.example/other.png", "https://media.example/other.png"],
  [" ", ""],
])("the picture %j is shown as %j", (Dest_Image, shown) => {
  fillSettings("production", { VITE_ZELVO_PAY_REPLACED_ICONS: "/old_b.png /old_a.png", VITE_ZELVO_PAY_REPLACING_ICON: "https://media.example/new.png" });
  // Without a destination wallet "me" is not the receiver, so the destination's picture is the one
  // examined.
  expect(new SideOf(TransactionHistoryPayloadItem.fromJson({ Source_Wallet_ID: me, Dest_Image }), me).otherImage).toBe(shown);
});
