import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { WalletServices } from "../testing/wallet_services.ts";
import { MiddlewareLinkAccountRepository } from "./linked_account_repository.ts";
import { link, LinkedAccounts } from "./linked_accounts.tsx";

let services: WalletServices;
let linked: LinkedAccounts;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  toast.dismiss();
  const navigator = new Navigator();
  linked = new LinkedAccounts(new ViewContext(navigator, navigator.open("page", "accounts").entry));
  await linked.getMiddlewareLinkedAccountList("ALL", "1");
});

const { deleteLegacyLinkedBankAndUnlinkMiddleware } = MiddlewareLinkAccountRepository;
const remove = () => linked.remove(linked.accounts[0]!, deleteLegacyLinkedBankAndUnlinkMiddleware);

test.each([
  ["the older gateway's answer", { path: "delete-link", afterwards: true }],
  ["the call after it", { path: "/unlink" }],
])("an account can be removed though %s got lost", async (_, lost) => {
  await services.control("faults", { ...lost, fail: "drop" });
  await remove();
  expect(snackBar.current?.text).toBe("Account delete failed");
  await remove();
  expect(toast.current?.text).toBe("Account deleted successfully");
  expect(linked.accounts).toEqual([]);
});

test("an account that was removed without an answer is gone", async () => {
  await services.control("faults", { path: "/unlink", fail: "drop", afterwards: true });
  await remove();
  expect(toast.current?.text).toBe("Account deleted successfully");
});

test("an account isn't removed while the phone can't note it", async () => {
  const write = vi.spyOn(preferences, "set").mockRejectedValue(new Error("The storage is full"));
  await remove();
  write.mockRestore();
  expect(snackBar.current?.text).toContain("storage is full");
  expect(await services.requests("delete-link")).toEqual([]);
});

test("a card that was linked without an answer is known by what its number shows", async () => {
  const card = { cardNumber: "4111111111112222", cardExpiryDate: "12/29", cardCvv: "123", cardHolderName: "Nusrat", gateway: { id: 11 } };
  const lose = (more: object) => services.control("faults", { path: "linked-account", fail: "drop", ...more });
  await lose({ method: "POST" });
  expect(await link(card, "Linked", "Not linked")).toBe(false);
  await lose({ method: "POST", afterwards: true });
  await lose({ method: "GET" });
  expect(await link(card, "Linked", "Not linked")).toBeUndefined();
  expect(await link(card, "Linked", "Not linked")).toBe(true);
});
