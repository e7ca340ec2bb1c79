import { isValidElement } from "react";
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { clock } from "toolkit/clock.ts";
import { Navigator } from "toolkit/navigator.ts";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { clearShared, find } from "../../global_binding/shared.ts";
import { walletDeeds } from "../../index.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import type { Person } from "../../money/contact_picker.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { numberNotChecked } from "../../utils/number_formatter_util.ts";
import { SendMoneyController } from "../send_money/send_money_controller.tsx";
import { RequestHistoryProvider } from "./request_history_provider.tsx";
import { checkContactsWallet, MemberSelection, RequestMoneyGroupProvider } from "./request_money_group_provider.tsx";
import { type Asked, RequestMoneyProvider } from "./request_money_provider.tsx";
import { RequestMoneyRepository } from "./request_money_repository.ts";
import { TransactionSummeryView } from "./transaction_summery_view.tsx";

let services: WalletServices;
let navigator: Navigator;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
  navigator.open("page", "home", { name: "zelvoPayHome" });
});

const friends = [
  { name: "Tanvir", msisdn: tanvirsWallet.msisdn },
  { name: "Farhana", msisdn: "8801819556230" },
  { name: "Imran", msisdn: "8801921730045" },
];

const sendTo = (person: Person) =>
  new SendMoneyController(new ViewContext(navigator, navigator.open("page", "contacts").entry)).checkUserHasWallet(person);

function ask(asked: Asked, groups: RequestMoneyGroupProvider): RequestMoneyProvider {
  return new RequestMoneyProvider(new ViewContext(navigator, navigator.open("page", "amount").entry), asked, groups);
}

test("a sum that can't be shared evenly is asked for and paid", async () => {
  const groups = new RequestMoneyGroupProvider();
  const id = await groups.createGroup("Picnic", friends);
  const request = ask({ member: friends[0]! }, groups);
  request.updateAmount("1000");
  // Widened after the amount was typed: everybody has a share all the same.
  request.insertGroupRequestMoneyData(groups.group(id));
  request.road.setPin(nusratsWallet.pin);
  await request.road.goToReview();
  void request.road.confirm();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ type: TransactionSummeryView }));
  const sent = (await services.requests("POST /wallet/middleware/reqmapi/v1/request-money")).find(({ path }) => path.endsWith("request-money"));
  const amountRequested = 1000 / 3;
  expect(sent?.body).toMatchObject({ amountRequested: 1000, isSplitPayment: true, groupId: Number(id) });
  expect(sent?.body.receiverDetails).toEqual(friends.map(({ name, msisdn }) => ({ receiverName: name, receiverMsisdn: msisdn, amountRequested })));

  await services.signIn(tanvirsWallet);
  const history = find(RequestHistoryProvider);
  await history.getInitialData();
  const { id: asked } = history.pendingRequests.find(({ amountRequested }) => amountRequested === 333.33)!;
  const reply = await RequestMoneyRepository.acceptRequest(asked!, tanvirsWallet.pin);
  expect(reply).toMatchObject({ data: { issuccess: true, payload: { receivedMoneyRequest: { amountRequested: "333.33" } } } });
});

/** The first pending request, as far as the slide. */
async function reviewRequest() {
  const history = find(RequestHistoryProvider);
  await history.getInitialData();
  const { id = "", senderName = "", senderMsisdn = "", amountRequested = 0 } = history.pendingRequests[0]!;
  const toPay = { id, senderName, senderMsisdn, amount: String(amountRequested), note: "" };
  const visit = new SendMoneyController(new ViewContext(navigator, navigator.open("page", "pin").entry), toPay);
  visit.road.setPin(nusratsWallet.pin);
  await visit.road.goToReview();
  return { id, road: visit.road };
}

const receipt = { amountSent: "250", fee: "5.0", totalAmount: "255.0", toNumber: tanvirsWallet.msisdn, toAccount: "Tanvir Ahmed" };
test.each([
  [{ receivedMoneyRequest: { amountRequested: 250, transactionId: "T1" } }, { ...receipt, transactionId: "T1" }],
  [{ transactionDetails: { ResponseCode: "100", TransactionId: 77 } }, { ...receipt, transactionId: "77" }],
  [{ transactionDetails: { ResponseCode: "" } }, receipt],
  [undefined, receipt],
  [{ transactionDetails: { ResponseCode: "998" } }, { title: "Something went wrong", message: "TRANSACTION Under Process" }],
  [{ transactionDetails: { ResponseCode: 101, ResponseDescription: "Declined" } }, { title: "Failed", message: "Declined" }],
])("a request that is accepted with %j ends as that says, and nothing is looked up", async (payload, props) => {
  const { road } = await reviewRequest();
  await services.control("faults", { path: "/accept", body: { issuccess: true, payload } });
  void road.confirm();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props }));
  expect(await services.requests("GetTransactionResult")).toEqual([]);
});

test("a request whose money fails after its receipt is told of", async () => {
  const tell = vi.fn(async () => {});
  keepUnfinished({ deeds: walletDeeds, tell });
  const { road } = await reviewRequest();
  await services.control("moves", { status: "pending" });
  await services.control("faults", { path: "/accept", body: { issuccess: true }, afterwards: true });
  void road.confirm();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: receipt }));
  await services.control("settle", { status: "failed" });
  await carryOn();
  await expect.poll(() => tell.mock.calls.flat(2)).toMatchObject([{ message: expect.stringContaining("didn't go through") }]);
});

test("a request that has been paid from another phone can't be paid again", async () => {
  const { id, road } = await reviewRequest();
  await RequestMoneyRepository.acceptRequest(id, nusratsWallet.pin);
  const { [nusratsWallet.msisdn]: left } = await services.balances();
  void road.confirm();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { title: "Failed" } }));
  expect((await services.balances())[nusratsWallet.msisdn]).toBe(left);
});

test("a request can't be paid after its last day", async () => {
  const history = find(RequestHistoryProvider);
  await history.getInitialData();
  const { id = "", requestExpiredDate } = history.pendingRequests.at(-1)!;
  await services.control("clock", { now: new Date(Date.parse(requestExpiredDate!) + 60_000).toISOString() });
  expect(await RequestMoneyRepository.acceptRequest(id, nusratsWallet.pin)).toMatchObject({ data: { issuccess: false } });
  await history.getInitialData();
  expect([history.pendingRequests, history.byId(id)?.status]).toEqual([[], "expired"]);
});

test("shares can be changed one by one, and a new amount is for all alike", async () => {
  const groups = new RequestMoneyGroupProvider();
  const request = ask({ group: groups.group(await groups.createGroup("Picnic", friends))! }, groups);
  request.updateAmount("1000");
  request.toggleSplitBill(false);
  expect([0, 1, 2].map(request.shareOf)).toEqual(["333.34", "333.33", "333.33"]);
  request.setShare(0, "500");
  expect(request.amountText).toBe("1166.66");
  request.setShare(1, "");
  expect(request.isValidValue).toBe(false);
  request.setShare(1, "33.333");
  expect(request).toMatchObject({ amountFault: "Whole paisa only", isValidValue: false });
  request.updateAmount("900");
  expect(request).toMatchObject({ isSplitBill: true, isValidValue: true });
  request.updateAmount("33.333");
  expect(request.isValidValue).toBe(false);
});

test("a group changes by who joins and who leaves; one number is one member", async () => {
  const groups = new RequestMoneyGroupProvider();
  const id = await groups.createGroup("Picnic", friends.slice(0, 2));
  const group = groups.group(id)!;
  const selection = new MemberSelection(group.groupMembers, () => 2);
  expect(await selection.addOrRemoveContact({ name: "Imran", number: "01921-730045" })).toBe(false);
  await selection.addOrRemoveContact({ name: "My Tanvir", number: "+880 1911 223344" });
  await selection.addOrRemoveContact({ name: "Imran", number: "01921-730045" });
  await groups.editGroup(group, selection.members);
  expect(groups.group(id)?.groupMembers.map(({ name }) => name)).toEqual(["Farhana", "Imran"]);
  const edit = (await services.requests("/edit")).at(-1)!.body;
  expect(edit).toMatchObject({ memberList: [{ msisdn: friends[1]!.msisdn }, { msisdn: friends[2]!.msisdn }], removableMembers: [tanvirsWallet.msisdn] });
});

test("a member whom the service keeps without the country's code is one and the same, and leaves by the number it has", async () => {
  const groups = new RequestMoneyGroupProvider();
  const kept = friends.slice(0, 2).map(({ name, msisdn }) => ({ id: name, name, msisdn: msisdn.slice(2) }));
  const group = { id: "1", name: "Picnic", groupMembers: kept };
  const selection = new MemberSelection(kept, () => 4);
  const [stays, leaves] = selection.members;
  await selection.addOrRemoveContact({ name: leaves!.name, number: leaves!.msisdn });
  expect(selection.members).toEqual([stays]);
  await groups.editGroup(group, selection.members);
  const [edit] = await services.requests("/edit");
  expect(edit!.body).toMatchObject({ memberList: [{ msisdn: friends[0]!.msisdn }], removableMembers: [kept[1]!.msisdn] });
});

test("a new group is there though the groups can't be read", async () => {
  const groups = new RequestMoneyGroupProvider();
  await groups.saved.load();
  await services.control("faults", { path: "reqmapi/v1/group/", status: 502, times: 2 });
  const id = await groups.createGroup("Picnic", friends);
  expect(groups.group(id)).toMatchObject({ name: "Picnic", groupMembers: friends });
});

test("requests that come after a sign-out are nobody's; those that did not come are told from none", async () => {
  const history = find(RequestHistoryProvider);
  const late = history.getInitialData();
  clearShared();
  await late;
  expect(history).toMatchObject({ allRequestHistory: [], isLoading: false, hasFailed: false });
  await services.control("faults", { path: "/received", status: 502 });
  await history.getInitialData();
  expect(history.hasFailed).toBe(true);
});

test.each([
  ["the answer", "/reject"],
  ["the list that follows", "/received"],
])("a rejected request no longer waits when %s gets lost", async (_, path) => {
  const history = find(RequestHistoryProvider);
  await history.getInitialData();
  const { id = "" } = history.pendingRequests[0]!;
  await services.control("faults", { path, fail: "drop", afterwards: true });
  void history.rejectMoneyRequest(id);
  await vi.waitFor(() => expect(history.byId(id)?.status).toBe("rejected"));
});

test("a request whose answer got lost is looked for, and not taken for an earlier one like it", async () => {
  const path = "reqmapi/v1/request-money";
  const isSent = async (amount = "500") => {
    const request = ask({ member: friends[0]! }, new RequestMoneyGroupProvider());
    request.updateAmount(amount);
    request.road.setPin(nusratsWallet.pin);
    await request.road.goToReview();
    void request.road.confirm();
    await vi.waitFor(() => expect([TransactionSummeryView, "dialog"]).toContain(isReceipt() ? TransactionSummeryView : navigator.top?.kind));
    return isReceipt();
  };
  const isReceipt = () => isValidElement(navigator.top?.content) && navigator.top.content.type === TransactionSummeryView;
  const lose = (more: object) => services.control("faults", { path, method: "POST", fail: "drop", ...more });
  const made = async (amount = 500) =>
    (await RequestMoneyRepository.fetchSentRequestHistory())!.filter(({ amountRequested }) => amountRequested === amount).length;

  expect([await isSent(), await made()]).toEqual([true, 1]);
  await lose({});
  expect([await isSent(), await made()]).toEqual([false, 1]);
  await lose({ afterwards: true });
  expect([await isSent(), await made()]).toEqual([true, 2]);
  await lose({ afterwards: true });
  await services.control("faults", { path: "/sent", status: 502, times: 2 });
  expect(await isSent()).toBe(false);
  expect([await isSent(), await made()]).toEqual([true, 3]);

  // One that got no answer and was paid since isn't the one that is asked for now.
  await lose({ afterwards: true });
  await services.control("faults", { path: "/sent", status: 502, times: 2 });
  expect(await isSent("600")).toBe(false);
  const { id } = (await RequestMoneyRepository.fetchSentRequestHistory())!.at(-1)!;
  await services.signIn(tanvirsWallet);
  await RequestMoneyRepository.acceptRequest(id!, tanvirsWallet.pin);
  await services.signIn(nusratsWallet);
  expect([await isSent("600"), await made(600)]).toEqual([true, 2]);

  await services.control("faults", { path, method: "POST", body: {}, afterwards: true });
  expect([await isSent("700"), await made(700)]).toEqual([true, 1]);

  // Nor is yesterday's.
  await lose({ afterwards: true });
  await services.control("faults", { path: "/sent", status: 502, times: 2 });
  expect(await isSent("800")).toBe(false);
  clock.set(new Date(Date.now() + 20 * 3_600_000));
  expect([await isSent("800"), await made(800)]).toEqual([true, 2]);
  clock.reset();
});

/** Each is asked for the same sum. */
const request = (people: typeof friends, sum: number) => {
  const receiverDetails = people.map(({ name, msisdn }) => ({ receiverName: name, receiverMsisdn: msisdn, amountRequested: sum }));
  return RequestMoneyRepository.requestMoney({ amountRequested: sum * people.length, isSplitPayment: false, groupId: null, note: "", receiverDetails });
};

test("a group isn't asked, though one of them was asked for that sum before", async () => {
  expect(await request(friends.slice(0, 1), 300)).toMatchObject({ ok: true });
  await services.control("faults", { path: "/sent", status: 502 });
  await services.control("faults", { path: "reqmapi/v1/request-money", method: "POST", status: 502 });
  expect(await request(friends, 300)).toBeUndefined();
});

describe("whoever pays at once, though the answer to the request got lost,", () => {
  const read = RequestMoneyRepository.fetchSentRequestHistory;
  const sent = async () => (await read())!.filter(({ amountRequested }) => amountRequested === 300);
  const tanvirPays = async () => {
    const { id = "" } = (await sent()).find(({ receiverMsisdn, status }) => receiverMsisdn === tanvirsWallet.msisdn && status === "pending")!;
    await RequestMoneyRepository.acceptRequest(id, tanvirsWallet.pin);
  };
  const history = vi.spyOn(RequestMoneyRepository, "fetchSentRequestHistory");
  beforeEach(() => services.control("faults", { path: "reqmapi/v1/request-money", method: "POST", status: 502, afterwards: true }));
  afterAll(() => history.mockRestore());

  test.each([
    ["alone", friends.slice(0, 1)],
    ["in a group, which hasn't paid yet", friends],
  ])("was asked: %s", async (_, people) => {
    history.mockImplementationOnce(read).mockImplementationOnce(async () => (await tanvirPays(), read()));
    const reply = await request(people, 300);
    expect(reply?.ok && reply.data.payload?.[0]).toMatchObject({ status: "pending" });
    expect(await sent()).toHaveLength(people.length);
  });

  test("can be asked for as much again, though the phone hears only then that they were asked", async () => {
    let hear!: (now: Awaited<ReturnType<typeof read>>) => void;
    history.mockImplementationOnce(read).mockReturnValueOnce(new Promise((resolve) => (hear = resolve)));
    vi.useFakeTimers({ toFake: ["setTimeout"] });
    const clockRuns = setInterval(() => vi.advanceTimersByTime(50), 5);
    expect(await request(friends.slice(0, 1), 300)).toMatchObject({ kind: "unanswered" });
    clearInterval(clockRuns);
    vi.useRealTimers();
    await tanvirPays();
    hear(await read());
    expect(await request(friends.slice(0, 1), 300)).toMatchObject({ ok: true });
    expect(await sent()).toHaveLength(2);
  });
});

test.each([
  ["reqmapi/v1/request-money/has-wallet", (number: string) => checkContactsWallet(number)],
  ["has-cust-wallet", (number: string) => sendTo({ name: "", number })],
])("a number that can't be checked (%s) is not said to have no wallet", async (path, check) => {
  const said = async (number: string) => {
    for (const line of [toast, snackBar]) line.dismiss();
    return [await check(number), (toast.current ?? snackBar.current)?.text];
  };
  for (const fault of [{ fail: "drop" }, { status: 502 }, { body: { issuccess: false, statusCode: 500, payload: {} } }]) {
    await services.control("faults", { path, ...fault });
    expect(await said(tanvirsWallet.msisdn)).toEqual([false, numberNotChecked]);
  }
  expect((await said("8801799999999"))[1]).toMatch(/not registered|does not have a wallet/);
  expect(await said(tanvirsWallet.msisdn)).toEqual([true, undefined]);
});

test.each([
  [{ issuccess: true, payload: { hasWallet: true } }, true],
  [{ payload: { hasWallet: true } }, true],
  [{ issuccess: true }, false],
  [{ issuccess: false, payload: { hasWallet: true } }, false],
  [{ issuccess: false, message: "No such customer" }, false],
  [{}, undefined],
])("whether somebody has a wallet: %j is %s", async (body, answer) => {
  await services.control("faults", { path: "has-wallet", body });
  expect(await RequestMoneyRepository.hasWallet(tanvirsWallet.msisdn)).toBe(answer);
});

test("nobody asks themselves for money", async () => {
  const { msisdn } = nusratsWallet;
  find(ZPayGlobalController).sourceWallet = msisdn;
  expect(await checkContactsWallet(msisdn)).toBe(false);
});

test("a change of a group whose answer got lost is read from the groups, which stay when they can't be read", async () => {
  const groups = new RequestMoneyGroupProvider();
  const id = await groups.createGroup("Picnic", friends);
  const lose = (method: string, more = {}) => services.control("faults", { path: "reqmapi/v1/group", method, fail: "drop", ...more });
  await lose("PUT", { afterwards: true });
  expect(await groups.updateGroupNameToDb(groups.group(id)!, "Lunch")).toBe(true);
  await lose("PUT");
  expect(await groups.deleteGroup(groups.group(id)!)).toBe(false);
  await lose("GET");
  expect(await groups.removeMember(groups.group(id)!.groupMembers[0]!)).toBe(true);
  expect([groups.groups.length, groups.saved.hasFailed]).toEqual([1, true]);
});

test("a change is told of within seconds though the lists hang", { timeout: 15_000 }, async () => {
  const groups = new RequestMoneyGroupProvider();
  const id = await groups.createGroup("Picnic", friends);
  const history = find(RequestHistoryProvider);
  await history.getInitialData();
  await services.control("faults", { path: "reqmapi", method: "GET", fail: "hang", times: 9 });
  await services.control("faults", { path: "/reject", status: 504, times: 9 });
  const begun = performance.now();
  const changes = [groups.updateGroupNameToDb(groups.group(id)!, "Lunch"), history.rejectMoneyRequest(history.pendingRequests[0]!.id!)];
  expect(await Promise.all(changes)).toEqual([true, undefined]);
  expect(performance.now() - begun).toBeLessThan(10_000);
});

test("a group whose answer got lost is made once", async () => {
  const groups = new RequestMoneyGroupProvider();
  const path = "reqmapi/v1/group";
  await services.control("faults", { path, method: "POST", fail: "drop", afterwards: true });
  await services.control("faults", { path, method: "GET", status: 502, times: 2 });
  expect(await groups.createGroup("Picnic", friends)).toBeUndefined();
  expect(await groups.createGroup("Picnic", friends)).toBe(groups.groups[0]?.id);
  expect(groups.groups).toHaveLength(1);
});

test("a group is made and the groups are read though the answers say no more than they must", async () => {
  const groups = new RequestMoneyGroupProvider();
  await services.control("faults", { path: "reqmapi/v1/group", method: "POST", body: { issuccess: true }, afterwards: true });
  const id = await groups.createGroup("Picnic", friends);
  expect(groups.group(id)?.name).toBe("Picnic");
  await services.control("faults", { path: "reqmapi/v1/group", method: "GET", body: { payload: [{ id: 5, name: "Flat" }] } });
  await groups.saved.load();
  expect(groups.group("5")?.name).toBe("Flat");
});
