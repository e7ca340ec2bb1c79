import { isValidElement } from "react";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { clock } from "toolkit/clock.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { onMoment } from "toolkit/moments.ts";
import { Navigator } from "toolkit/navigator.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { carryOn } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import type { MoneyRoad } from "../../money/money_road.tsx";
import { PinSheet } from "../../money/pin_sheet.tsx";
// It is loaded with the first payment, which takes its time on a busy machine.
import "../../money/carry_on.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { BillPaymentHistoryScreen } from "../screens.tsx";
import { BillForm, readerOf } from "./bill_form.ts";
import { BillHistory } from "./bill_history.ts";
import { BillPaymentController } from "./bill_payment_controller.tsx";
import { BillSummary } from "./bill_summary.tsx";
import { type BillInputs, billNumberOf, splitKeyword } from "./biller.ts";
import { keepPaidBill, paidBill } from "./keep_paid_bill.ts";
import { SaveBillInfoRepository } from "./save_bill_info_repository.ts";
import { BillPayPostpaidPinScreen } from "./postpaid_bill_screens.tsx";

// Nobody waits for seconds here.
vi.mock("toolkit/clock.ts", async (load) => {
  const real = await load<typeof import("toolkit/clock.ts")>();
  return { ...real, wait: (milliseconds: number) => real.wait(Math.min(milliseconds, 100)) };
});

const services = await WalletServices.start();
const stop = onMoment(() => void carryOn());
afterAll(() => {
  stop();
  return services.close();
});

let navigator: Navigator;
let bills: BillPaymentController;
beforeEach(async () => {
  toast.dismiss();
  await services.reset("2024-03-10T15:07:00");
  await services.signIn(nusratsWallet);
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  navigator.open("page", "home", { name: "zelvoPayHome" });
  bills = new BillPaymentController(new ViewContext(navigator, navigator.open("page", "bills").entry));
  await bills.initState();
  await expect.poll(() => bills.filteredSavedBills.length).toBe(2);
});

/** What lies on top of everything, and what it was made with. */
function shown() {
  const content = navigator.top?.content;
  if (!isValidElement<Record<string, any>>(content)) throw new Error("Nothing is shown");
  return content;
}

function shownRoad(): MoneyRoad<unknown> {
  const { type, props } = shown();
  if (type === PinSheet) return props.road;
  expect(type).toBe(BillPayPostpaidPinScreen);
  return props.visit.road;
}

async function pay(): Promise<void> {
  const road = shownRoad();
  road.setPin(nusratsWallet.pin);
  await road.goToReview();
  const review = navigator.top;
  void road.confirm();
  await expect.poll(() => [review, undefined].includes(navigator.top) || navigator.top?.kind === "loader").toBe(false);
}

const breb = { billerType: "BREB", destinationMsisdn: "8801900000301" };
const prepaid = { ...breb, keyword: "BREB_PREPAID", billType: "PREPAID", meterNo: "01234", amount: "500" };
const postpaid = { ...breb, keyword: "BREB_POSTPAID", billType: "POSTPAID", billNo: "123456", bll_period: "2024-02" };

test("a meter is charged by two calls, and the bill kept as wished", async () => {
  await bills.payBill(prepaid, { name: "Home", hasReminder: false });
  await pay();
  const [check] = await services.requests("config/aml");
  expect(check!.body).toMatchObject({ keyword: "BILL", amount: "500", referenceId: "{billerType: BREB, billType: PREPAID, meterNo: 01234}" });
  const [initiated] = await services.requests("electricity-bill/initiate");
  expect(initiated!.body).toMatchObject({ amount: 500, reference: "BREB_PREPAID_01234", sourceWallet: nusratsWallet.msisdn });
  await expect.poll(() => services.requests("POST /wallet/business")).toHaveLength(1);
  const [saved] = await services.requests("POST /wallet/business");
  const { amount: _, ...info } = prepaid;
  const lastPaidDate = expect.stringMatching(/^2024-03-10T15:07:\d\d$/);
  const billInfo = { billNumber: "01234", customerNo: nusratsWallet.msisdn, name: "Home", hasReminder: false, lastPaidDate, info };
  expect(saved!.body).toEqual({ appName: "zelvo_pay", billInfo });
});

test.each([
  ["JALALABAD_GAS", "bllr_accno", "Something went wrong, please try again later."],
  ["BREB_POSTPAID", "billNo", "No bill was found for this number."],
])("who asks %s for an unknown bill by its %s hears: %s", async (keyword, name, words) => {
  await bills.payBill({ ...breb, keyword, [name]: "12" });
  expect(shown().props.message).toBe(words);
});

test("a refused meter can be tried again", async () => {
  await bills.payBill(prepaid);
  await services.control("faults", { path: "electricity-bill/execute", body: { issuccess: false, data: "Meter blocked" } });
  await pay();
  expect(shown().props.message).toBe("Meter blocked");
  await navigator.back();
  expect(shown().type).toBe(BillSummary);
});

test.each([
  ["payment_success", "Electricity", 1],
  ["pending", "Pending", 1],
  ["failed", "Error", 0],
])("a postpaid bill that ends as %s", async (status, title, notes) => {
  const number = "20418733";
  bills.selectedCategory = { nameEn: "Electricity" };
  await bills.payBill({ ...postpaid, billNo: number });
  await services.control("faults", { path: "electricity-bill/execute", body: { issuccess: true, data: { status }, message: "Successful" } });
  await pay();
  await expect.poll(async () => (await services.requests("PATCH /wallet/business")).length).toBe(notes);
  const { title: heading, visit, message } = shown().props;
  expect(heading ?? visit.title).toBe(title);
  expect(message).not.toBe("Successful");
});

test.each([
  ["done", 1],
  ["pending", 0],
  ["failed", 0],
])("a saved bill of the older gateway counts as paid when its payment is %s, or once it is", async (status, notes) => {
  const { billInfo } = bills.savedBills[0]!;
  await bills.paySavedBill(billInfo!, { bll_period: "2024-02" });
  await services.control("moves", { status });
  await pay();
  await carryOn();
  expect(await services.requests("PATCH /wallet/business")).toHaveLength(notes);
  if (status !== "pending") return;
  navigator.close(navigator.top, true);
  await services.control("settle");
  await carryOn();
  expect(await services.requests("PATCH /wallet/business")).toHaveLength(1);
});

test.each([
  ["arrives", "done", false, /^2024-03-10T15:07/],
  ["fails", "failed", false, /^2024-02-15$/],
  ["fails after it was paid otherwise", "failed", true, /^2024-03-11$/],
])("a postpaid bill is saved as paid while its payment is on its way. Where that %s, its last payment is right", async (_, status, isPaidAgain, day) => {
  const { billNumber = "" } = bills.savedBills[0]!.billInfo!;
  const saved = async () => (await SaveBillInfoRepository.getSavedBill())![0]!.billInfo!.lastPaidDate;
  await bills.payBill({ ...postpaid, billNo: billNumber });
  await services.control("moves", { status: "pending" });
  await pay();
  await expect.poll(saved).toMatch(/^2024-03-10T15:07/);
  navigator.close(navigator.top, true);
  if (isPaidAgain) await SaveBillInfoRepository.updateSavedBill(billNumber, { lastPaidDate: "2024-03-11" });
  await services.control("settle", { status });
  await carryOn();
  await expect.poll(saved).toMatch(day);
});

test("where two payments of a saved bill fail, its last one is the one that went through", async () => {
  const { billNumber = "" } = bills.savedBills[0]!.billInfo!;
  const saved = async () => (await SaveBillInfoRepository.getSavedBill())![0]!.billInfo!.lastPaidDate;
  await services.control("moves", { status: "pending", times: 2 });
  for (const [day, bll_period] of [["2024-03-10T15:08", "2024-01"], ["2024-03-10T15:18", "2024-02"]] as const) {
    clock.set(`${day}:00`);
    const visit = new BillPaymentController(new ViewContext(navigator, navigator.open("page", "bills").entry));
    await visit.payBill({ ...postpaid, billNo: billNumber, bll_period });
    await pay();
    await expect.poll(saved).toContain(day);
    navigator.close(navigator.top, true);
    await expect.poll(() => navigator.top?.name).toBe("zelvoPayHome");
  }
  await services.control("settle", { status: "failed" });
  await carryOn();
  await expect.poll(saved).toBe("2024-02-15");
});

test("bills can be paid while the saved ones can't be had", async () => {
  await services.control("faults", { path: "utility-bills", fail: "hang" });
  const visit = new BillPaymentController(bills.context);
  await visit.initState();
  expect(visit.billSources).toBeDefined();
  await visit.payBill({ ...prepaid, meterNo: "700112345" }, { name: "Parents", hasReminder: false });
  await pay();
  // It turns out to be one of them: it isn't saved again.
  await expect.poll(() => services.requests("PATCH /wallet/business")).toHaveLength(1);
});

test("a saved postpaid electricity bill is found by its month, where its first one was", async () => {
  bills.selectedCategory = { nameEn: "Water" };
  const { amount: _, bll_period, ...info } = { ...postpaid, billNo: "20418733", amount: "" };
  await bills.paySavedBill({ info, lastPaidDate: "", hasReminder: false }, { bll_period });
  expect(shown().type).toBe(BillPayPostpaidPinScreen);
  expect(shown().props.visit.title).toBe("Electricity");
});

test("a bill is saved once the saved ones can be read", async () => {
  await services.control("faults", { method: "GET", path: "utility-bills", status: 503 });
  await bills.payBill(prepaid, { name: "Home", hasReminder: false });
  await pay();
  await carryOn();
  await carryOn();
  expect(await services.requests("POST /wallet/business")).toHaveLength(1);
});

test("a bill whose saving got no answer is not saved twice", async () => {
  await services.control("faults", { method: "POST", path: "utility-bills", fail: "drop", afterwards: true });
  await bills.payBill(prepaid, { name: "Home", hasReminder: false });
  await pay();
  await expect.poll(() => toast.current?.text).toBe("Saved Successfully");
  expect(await services.requests("POST /wallet/business")).toHaveLength(1);
});

test.each<[what: string, inputs: BillInputs, path: string, end: unknown, answer?: object]>([
  ["a meter", prepaid, "electricity-bill/execute", BillPaymentHistoryScreen],
  ["a meter whose token is missing", prepaid, "electricity-bill/execute", BillPaymentHistoryScreen, { body: { issuccess: true } }],
  ["a postpaid bill", postpaid, "electricity-bill/execute", "home"],
  ["a bill of the older gateway", { ...breb, keyword: "DESCO_PREPAID", meter_no: "01234", amount: "500" }, "transfer/send", "home"],
])("%s that was paid without an answer is kept as wished; a meter's token is in the history", async (_, inputs, path, end, answer = { fail: "drop" }) => {
  Object.assign(find(ZPayGlobalController), { isWalletLoggedIn: true, isPinVerified: true, userAppConfig: { IsKycVerified: 1 } });
  await bills.payBill(inputs, { name: "Home", hasReminder: false });
  await services.control("faults", { path, ...answer, afterwards: true });
  await pay();
  await expect.poll(() => shown().props.title).toBe("Successful");
  expect(shown().props.message, "two meters can be told apart").toContain(billNumberOf(inputs));
  navigator.close(navigator.top, true);
  await expect.poll(() => services.requests("POST /wallet/business")).toHaveLength(1);
  const { top } = navigator;
  expect(isValidElement(top?.content) ? top.content.type : top?.content).toBe(end);
});

test("the receipt of a bill has the transaction's id, whichever answer names it", async () => {
  await bills.payBill({ ...breb, keyword: "DESCO_PREPAID", meter_no: "01234", amount: "500" });
  await services.control("faults", { path: "transfer/send", body: { ResponseCode: 100 } });
  await services.control("faults", { path: "GetTransactionResult", body: { ResponseCode: 100, TransactionId: 770077 } });
  await pay();
  await vi.waitFor(() => expect(shown().props.rows).toContainEqual(expect.objectContaining({ label: "Transaction ID", value: "770077" })));
});

test.each([
  ["is on its way where the payment's answer named no transaction", undefined, "null", "TRANSACTION Under Process"],
  ["has failed where it did, whether or not the result repeats it", "77", "", "The Transaction Failed"],
])("a bill whose result is a no %s", async (_, sentId, TransactionId, words) => {
  await bills.payBill({ ...breb, keyword: "DESCO_PREPAID", meter_no: "01234", amount: "500" });
  await services.control("faults", { path: "transfer/send", body: { ResponseCode: 100, TransactionId: sentId }, afterwards: true });
  await services.control("faults", { path: "GetTransactionResult", body: { ResponseCode: 404, TransactionId } });
  await pay();
  expect(shown().props.message).toBe(words);
});

test("a wrong PIN is refused before there is anything to confirm", async () => {
  await bills.payBill(prepaid);
  const road = shownRoad();
  road.setPin("111111");
  void road.goToReview();
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  expect(shown().props.message).toBe("Your PIN is wrong.");
});

test("a card's checkout waits for its token, and the bill is checked by the rules of its own", async () => {
  phoneTwin.cardCheckout = { status: "success", cardToken: "token-1111" };
  await services.control("faults", { path: "destination-details", status: 503 });
  const choosing = bills.creditCardPayment({ id: "75341" });
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  navigator.close(navigator.top, true);
  await choosing;
  const { visit } = shown().props;
  visit.setAmount("50");
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  const [check] = await services.requests("config/aml");
  expect(check!.body.keyword).toBe("CCBP");
});

test("wrong PINs for the bill of a card are counted until the bills are left", async () => {
  phoneTwin.cardCheckout = { status: "success", cardToken: "token-1111" };
  for (const left of [2, 1]) {
    await bills.creditCardPayment({ id: "75341" });
    const { road } = shown().props.visit;
    road.setPin("111111");
    void road.goToReview();
    await expect.poll(() => shown().props.message).toContain(`you have ${left} attempt`);
    navigator.popUntil((page) => page === bills.context.entry);
  }
});

test("a saved bill is deleted and changed only when the service has done so", async () => {
  const [home] = bills.savedBills;
  await services.control("faults", { method: "DELETE", status: 500 });
  await bills.deleteSavedBill(home!.billInfo!);
  expect(bills.savedBills).toHaveLength(2);
  await bills.deleteSavedBill({ ...home!.billInfo!, billNumber: "" });
  expect(await services.requests("DELETE")).toHaveLength(1);
  // The list itself can't be loaded again: what is known stays.
  await services.control("faults", { method: "GET", path: "utility-bills", status: 503 });
  expect(await bills.updateSavedBill(home!.billInfo!, { hasReminder: true })).toBe(true);
  expect(bills.savedBills[0]!.billInfo!.hasReminder).toBe(true);
  await bills.deleteSavedBill(home!.billInfo!);
  expect(bills.savedBills).toHaveLength(1);
});

test("whether a saved bill has gone is told within seconds though the list hangs", { timeout: 15_000 }, async () => {
  await services.control("faults", { method: "DELETE", status: 504, afterwards: true });
  await services.control("faults", { method: "GET", path: "utility-bills", fail: "hang" });
  const begun = performance.now();
  await bills.deleteSavedBill(bills.savedBills[0]!.billInfo!);
  expect(snackBar.current?.text).toMatch("No answer so far.");
  expect(performance.now() - begun).toBeLessThan(10_000);
});

test("a saved bill is paid to where its biller has the money now", async () => {
  const { billInfo } = bills.savedBills[1]!;
  billInfo!.info.destinationMsisdn = "8801999999999";
  await bills.paySavedBill(billInfo!, { amount: "50" });
  await pay();
  const [check] = await services.requests("config/aml");
  expect(check!.body.destinationMsisdn).toBe("8801900000301");
});

test("a history page that fails is asked for again, and every payment is listed once", async () => {
  const payment = (Id: string, day: number) => ({ Id, full_nm: "DPDC", Status: 1, CreatedAt: `2024-03-0${day}T10:00:00` });
  const answer = (path: string, ...payload: object[]) => services.control("faults", { path, body: { issuccess: true, payload } });
  await answer("transactions/bill-history", payment("a", 3));
  await answer("get-billhistory", payment("b", 5), payment("a", 3));
  const history = new BillHistory();
  await history.initState();
  await services.control("faults", { path: "get-billhistory", status: 500 });
  await Promise.all([history.loadMore(), history.loadMore()]);
  await answer("get-billhistory", payment("b", 5), payment("c", 4));
  await history.loadMore();
  expect(history.billHistory?.map(({ Id }) => Id)).toEqual(["b", "c", "a"]);
  expect((await services.requests("get-billhistory")).map(({ query }) => query.page)).toEqual(["1", "2", "2"]);

  await services.control("faults", { path: "get-billhistory", status: 500 });
  await history.initState();
  await answer("get-billhistory", { ...payment("b", 5), Status: 2 });
  await history.refresh();
  expect(history.billHistory?.map(({ Id, Status }) => [Id, Status])).toEqual([["b", 2], ["c", 1], ["a", 1]]);
});

test("nothing from one service isn't taken for nothing while the other is silent", async () => {
  const history = new BillHistory();
  await services.control("faults", { path: "get-billhistory", status: 500 });
  await history.initState();
  expect(history.billHistory).toBeUndefined();
  await history.initState();
  expect(history.billHistory).toEqual([]);
});

test.each([
  ["amount", "19", "Minimum amount is 20 Taka"],
  ["amount", "20.5", "Whole taka only"],
  ["amount", "500.00", undefined],
  ["amount", "1,50,000", "Maximum ৳99,999"],
  ["bill_mobno", "+880 1712-345678", undefined],
  ["bill_mobno", "8", "This Field Is Required"],
  ["bill_mobno", "01712-345678", undefined],
  ["bllr_accno", "123", "Minimum Length is 5"],
  ["bllr_accno", "1234 - 5", undefined],
  ["bllr_accno", "123456", "Maximum Length is 5"],
])("the field %s with %o is wrong by: %s", (fieldName, typed, fault) => {
  const field = { fieldName, fieldType: "number", ...(fieldName !== "bill_mobno" && { maxLength: 5 }), ...(fieldName === "bllr_accno" && { minLength: 5 }) };
  const form = new BillForm(bills, { keyword: "DESCO_PREPAID", inputFields: [field] });
  form.updateInputPreference(fieldName, readerOf(field)?.(typed) ?? typed);
  expect(form.faultOf(field)).toBe(fault);
});

test.each([
  ["BREB_PREPAID", "BREB", "PREPAID"],
  ["WEST_ZONE_POSTPAID", "WESTZONE", "POSTPAID"],
  ["NSDA", "NSDA", "NSDA"],
])("%s is a bill of %s, of the type %s", (keyword, billerType, billType) => expect(splitKeyword(keyword)).toEqual({ billerType, billType }));

test("a bill that is kept from two sides at once is saved once", async () => {
  const bill = paidBill({ ...prepaid, meterNo: "700998877" }, { name: "Home", hasReminder: false });
  expect(await Promise.all([keepPaidBill(bill), keepPaidBill(bill)])).toEqual([true, true]);
  expect(await services.requests("POST /wallet/business")).toHaveLength(1);
});
