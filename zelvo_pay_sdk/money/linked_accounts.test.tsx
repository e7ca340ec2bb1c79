/*
 * Runs linking and removing of accounts against local wallet services that can be told to lose or
 * refuse requests. A test usually sets its faults first, then acts through `LinkedAccounts` or
 * `link`, and compares what the customer was told with what the middleware really keeps. Where a
 * removal stays open, `carryOn` plays the later attempt. The services are started once and shared,
 * so each test depends on the reset before it.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { walletDeeds } from "../index.ts";
import { LinkAccountRepository } from "../screens/linked_accounts/link_account_repository.ts";
import { WalletServices } from "../testing/wallet_services.ts";
import { MiddlewareLinkAccountRepository } from "./linked_account_repository.ts";
import { link, LinkedAccounts, noAnswerAboutAccounts } from "./linked_accounts.tsx";

let services: WalletServices;
let linked: LinkedAccounts;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  // A message left over from the test before could otherwise pass for this one's.
  toast.dismiss();
  snackBar.dismiss();
  const navigator = new Navigator();
  linked = new LinkedAccounts(new ViewContext(navigator, navigator.open("page", "accounts").entry));
  // The accounts of gateway "1" are the starting point: `remove` below takes the first of them, so
  // it must not be called on an empty list.
  await linked.getMiddlewareLinkedAccountList("ALL", "1");
});

const remove = () => linked.remove(linked.accounts[0]!);
/**
 * These static methods name their classes and don't use `this`, so they work when taken off the
 * class.
 */
const { getMiddlewareLinkAccountList, middlewareLinkAccount } = MiddlewareLinkAccountRepository;
/**
 * Reads the middleware's raw list. `accountsAt` hides accounts that are about to leave and merges
 * doubles, so `linked.accounts` alone couldn't prove that a record is gone.
 */
const atMiddleware = async (gatewayId = "1") => {
  const reply = await getMiddlewareLinkAccountList("ALL", gatewayId);
  return reply.ok ? reply.data.data : undefined;
};

describe("a bank account goes from both services", () => {
  test.each([
    ["the older gateway's answer got lost", { path: "delete-link", status: 502, afterwards: true }],
    ["the older gateway didn't get the request", { path: "delete-link", status: 502 }],
    ["the middleware's answer got lost", { path: "/unlink", status: 502, afterwards: true }],
    ["the middleware can't be reached for long", { path: "/unlink", status: 502, times: 2 }],
  ])("though %s", async (_, lost) => {
    await services.control("faults", lost);
    await remove();
    // Both are compared at once: success is told, and no error next to it.
    expect([toast.current?.text, snackBar.current]).toEqual(["Account deleted successfully", undefined]);
    await linked.loadAgain();
    expect(linked.accounts).toEqual([]);
    // Success may be told while the middleware still has its record, as when "/unlink" fails
    // twice. Only after the open work was carried on must the raw list be empty.
    await carryOn();
    await carryOn();
    expect(await atMiddleware()).toEqual([]);
  });

  test("though nobody answers for long: its end is told later", async () => {
    // One lost request is survived in the table above; two in a row leave the outcome unknown.
    await services.control("faults", { path: "delete-link", status: 502, times: 2 });
    await remove();
    expect(snackBar.current?.text).toBe(noAnswerAboutAccounts);
    const tell = vi.fn(async () => {});
    // `tell` has to be in place before `carryOn`, since the end of the removal is reported through
    // it.
    keepUnfinished({ deeds: walletDeeds, tell });
    await carryOn();
    expect(tell).toHaveBeenCalledWith([{ message: "Your account is unlinked." }]);
    expect(await atMiddleware()).toEqual([]);
  });

  test("though the older gateway has let go of it before", async () => {
    await LinkAccountRepository.deleteFromBankList(linked.accounts[0]!.zpayId!);
    await remove();
    expect(toast.current?.text).toBe("Account deleted successfully");
    expect(await atMiddleware()).toEqual([]);
  });

  test("but not when the bank refuses", async () => {
    // An answer with `issuccess: false` is a definite no, unlike a 502. The bank's own words are
    // shown, and `carryOn` must find nothing to take up again.
    await services.control("faults", { path: "delete-link", body: { issuccess: false, message: "A payment is on its way" } });
    await remove();
    expect(snackBar.current?.text).toBe("A payment is on its way");
    await carryOn();
    expect(await atMiddleware()).toHaveLength(1);
  });
});

/**
 * Only the number counts for being the same account, so another holder's name still makes a
 * double. The bank row expects "Nusrat Jahan" because a record with a `zpayId` wins over a newer
 * one without; the card row expects the newest, "Me".
 */
const sameBank = { bankAccountNumber: "1301000456712", bankAccountHolderName: "Me", bankName: "MTB", bankRoutingNumber: "1" };
const sameCard = { cardNumber: "4111111111111111", cardExpiryDate: "12/29", cardCvv: "123", cardHolderName: "Me" };
test.each([
  ["bank account that money comes from and goes to", { ...sameBank, gateway: { id: 1, keyword: "MTB" } }, { bankAccountHolderName: "Nusrat Jahan" }],
  ["card that was linked again", { ...sameCard, gateway: { id: 11, keyword: "VISA" } }, { cardHolderName: "Me" }],
])("a %s is listed once, and goes as one", async (_, account, shown) => {
  const gatewayId = String(account.gateway.id);
  await middlewareLinkAccount(account);
  expect(await atMiddleware(gatewayId)).toHaveLength(2);
  await linked.getMiddlewareLinkedAccountList("ALL", gatewayId);
  // `toMatchObject` also compares the length of an array, so this proves that the two records
  // became one entry.
  expect(linked.accounts).toMatchObject([shown]);
  await remove();
  // Empty only if the removal went through all `ids` of the entry, not just the one that was
  // shown.
  expect(await atMiddleware(gatewayId)).toEqual([]);
});

test("an account isn't removed while the phone can't note it", async () => {
  const write = vi.spyOn(preferences, "set").mockRejectedValue(new Error("The storage is full"));
  await remove();
  write.mockRestore();
  expect(snackBar.current?.text).toContain("storage is full");
  // The note comes before the request: if it can't be written, the older gateway must not have
  // been asked at all.
  expect(await services.requests("delete-link")).toEqual([]);
});

test("a card that was linked without an answer is known by what its number shows", async () => {
  const card = { cardNumber: "4111111111112222", cardExpiryDate: "12/29", cardCvv: "123", cardHolderName: "Nusrat", gateway: { id: 11 } };
  // One path serves linking and reading the list, so the method decides which of the two gets
  // lost.
  const lose = (more: object) => services.control("faults", { path: "linked-account", fail: "drop", ...more });
  await lose({ method: "POST" });
  // The request never arrived, so the answer is a plain no.
  expect(await link(card, "Linked", "Not linked")).toBe(false);
  await lose({ method: "POST", afterwards: true });
  await lose({ method: "GET" });
  // The card did arrive, but neither the reply nor the list can say so. That gives undefined,
  // which must not be taken for false.
  expect(await link(card, "Linked", "Not linked")).toBeUndefined();
  expect(await link(card, "Linked", "Not linked")).toBe(true);
});

test("a card that is linked anew stays, though its removal is still open", async () => {
  const card = { cardNumber: "4111111111112222", cardExpiryDate: "12/29", cardCvv: "123", cardHolderName: "Nusrat", gateway: { id: 11 } };
  await link(card, "Linked", "Not linked");
  await linked.getMiddlewareLinkedAccountList("ALL", "11");
  await services.control("faults", { path: "linked-account", method: "DELETE", status: 502, times: 2 });
  // The last entry is the card just linked; the first was there before, so the `remove` helper
  // would take the wrong one.
  await linked.remove(linked.accounts.at(-1)!);
  expect(snackBar.current?.text).toBe(noAnswerAboutAccounts);
  expect(await link(card, "Linked", "Not linked")).toBe(true);
  await carryOn();
  await linked.loadAgain();
  // The card from the start and the one linked anew: carrying on the old removal must not take the
  // new link along.
  expect(linked.accounts).toHaveLength(2);
});
