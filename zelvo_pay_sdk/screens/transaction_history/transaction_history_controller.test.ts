/*
 * Runs the history controller against local wallet services and checks what it keeps after
 * failures, which day it asks for, where a signed-out wallet ends up and how banks are named. The
 * services start once for the whole run and are reset before each test, with a signed-in wallet
 * and a new controller. Faults set on a path make a single service fail or answer differently.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { clock } from "toolkit/clock.ts";
import { Navigator } from "toolkit/navigator.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { TransactionHistoryController } from "./transaction_history_controller.ts";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

let history: TransactionHistoryController;
beforeEach(async () => {
  await services.reset("2025-03-20T10:00:00");
  await services.signIn(nusratsWallet);
  history = new TransactionHistoryController();
});

test("a failed load leaves the list as it was, and says so", async () => {
  await history.getAllTransactionHistory();
  // Only the length is kept, to compare the list after the failed load with the one before it.
  const { length } = history.transactionHistoryList!;
  expect(length).toBeGreaterThan(0);
  expect(ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(history.transactionHistoryList![0]!.createdAt)).toBe("18 Mar 2025, 10:00 AM");
  await services.control("faults", { path: "usertransectionreport", status: 500 });
  await history.getAllTransactionHistory();
  expect(history).toMatchObject({ hasFailed: true, isLoading: false, transactionHistoryList: { length } });
  // The first request is the one from the successful load; its ToDate follows from the clock set
  // in the reset.
  const [sent] = await services.requests("usertransectionreport");
  expect(sent!.body).toEqual({ Msisdn: nusratsWallet.msisdn, FromDate: null, ToDate: "2025-03-20", Page: 1, PageSize: "25", Pin: "" });
});

test("what was paid tonight is asked for abroad, too, where it is still yesterday", async () => {
  vi.stubEnv("TZ", "Europe/London");
  // Two in the morning in Dhaka is 20:00 on 19 March in London, so a ToDate taken from the
  // device's own day would miss tonight's payments.
  clock.set("2025-03-20T02:00:00+06:00");
  await history.getAllTransactionHistory();
  vi.unstubAllEnvs();
  expect((await services.requests("usertransectionreport")).at(-1)!.body.ToDate).toBe("2025-03-20");
});

test.each([
  ["an order that is being paid", ["OrderPaymentView"], true],
  ["the receipt of a payment", ["zelvoPayHome", undefined], true],
  ["the wallet's home", ["zelvoPayHome"], false],
] as const)("a wallet that was signed out leads to a fresh home, and never away from elsewhere: %s", async (_, names, stays) => {
  // A fresh navigator per case, filled from bottom to top; the receipt is an unnamed page above
  // the home.
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  for (const name of names) navigator.open("page", "before", { name });
  const readings = { usertransectionreport: () => history.getAllTransactionHistory(), "account/balance": () => new BalanceController().getBalance() };
  for (const [path, read] of Object.entries(readings)) {
    // Read again in each round, because at the home the first reading has already replaced the top
    // page.
    const { top } = navigator;
    await services.control("faults", { path, status: 401 });
    await read();
    // The path stands on both sides only so that a failure tells which reading caused it.
    expect([path, navigator.top === top]).toEqual([path, stays]);
  }
});

test("a bank is named by its keyword in the reference; a gateway without one names nothing", async () => {
  const gateway = (keyword: string, nameEn: string) => ({ id: nameEn, featureGateway: { id: 1, keyword, nameEn } });
  // The gateway without a keyword comes first on purpose: every text includes the empty string, so
  // without the controller's check for a keyword "Nobody" would match any reference.
  const data = [gateway("", "Nobody"), gateway("MTB", "MTB Bank")];
  await services.control("faults", { path: "source-gateway", body: { issuccess: true, data } });
  await history.getAllTransactionHistory();
  expect(history.getDesName("MTB-0042")).toBe("MTB Bank");
  // No keyword occurs in "0042", so the reference itself is returned.
  expect(history.getDesName("0042")).toBe("0042");
});
