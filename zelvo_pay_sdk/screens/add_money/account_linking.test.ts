/*
 * Links bank accounts and mobile wallets against a local wallet service whose gateways fail at
 * chosen moments, and checks which account the customer ends up with. An attempt opens a gateway's
 * page, gets the service's answer for it and closes the page with that result, while dialogs are
 * answered through the navigator. An account has two ids, one at each of two gateways, and most
 * cases are about these disagreeing. The customer has to be known before a link is tried, so the
 * setups call `knowsCustomer` first.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { snackBar } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { carryOn, keepUnfinished } from "toolkit/unfinished.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { walletDeeds } from "../../index.ts";
import { removeAccount } from "../../money/account_removal.ts";
import { type GatewayPage, PaymentWebView } from "../../money/gateway_page.tsx";
import { accountsAt, type KnownAccount } from "../../money/known_accounts.ts";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { LinkAccountRepository } from "../linked_accounts/link_account_repository.ts";
import { knowsCustomer, linkBankAccount, linkMfsAccount } from "./account_linking.tsx";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

test("no bank is asked to link an account before the wallet knows whose it is", async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  // The first attempt to learn who the customer is fails, which brings up a dialog. Closing it
  // with true tries again, and the promise begun here resolves after that.
  await services.control("faults", { path: "has-cust-wallet", status: 503 });
  const isKnown = knowsCustomer(new ViewContext(navigator, navigator.open("page", "accounts").entry));
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  navigator.close(navigator.top, true);
  expect(await isKnown).toBe(true);
  expect(find(ZPayGlobalController).customerInfo.ID_Number).toBeTruthy();
});

const bank = { holder: "Nusrat Jahan", number: "1301000999999", routing: "145260434" };
/**
 * Both kinds of linking behind one signature, so that the same cases run for each. The ids come
 * back as text in `gatewayId` below.
 */
const ways = {
  "bank account": (context: ViewContext) => linkBankAccount(context, { id: 1, keyword: "MTB" }, bank),
  "mobile wallet": (context: ViewContext) => linkMfsAccount(context, { id: 21, keyword: "NAGAD" }),
};

test.each([
  ["bank account", { status: 502, afterwards: true }],
  ["bank account", { body: { issuccess: false } }],
  ["mobile wallet", { status: 502, afterwards: true }],
  ["mobile wallet", { body: { issuccess: false } }],
] as const)("a %s is taken over though the gateway's last word is %o, and also by the next attempt", async (kind, fault) => {
  // The first round returns the gateway's result to the attempt that opened the page. In the
  // second the customer leaves without it although the gateway has answered, and a new attempt
  // must find the account.
  for (const isLeftAtPage of [false, true]) {
    await services.reset();
    await services.signIn(nusratsWallet);
    const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
    const context = new ViewContext(navigator, navigator.open("page", "accounts").entry);
    await knowsCustomer(context);
    // Either the confirmation is carried out and its answer lost, or it is answered with a plain
    // no. In both cases the account is there, so that last word can't be what decides.
    await services.control("faults", { path: "verify-link", ...fault });
    const linking = ways[kind](context);
    await expect.poll(() => navigator.top?.content).toMatchObject({ type: PaymentWebView });
    const page = (navigator.top!.content as { props: GatewayPage<unknown> }).props;
    const result = await services.answerGateway(page);
    navigator.close(navigator.top, isLeftAtPage ? undefined : result);
    const linked = isLeftAtPage ? ways[kind](context) : linking;
    // A mobile wallet is confirmed by the customer in a dialog before it is taken over; a bank
    // account isn't.
    if (kind === "mobile wallet") {
      await expect.poll(() => navigator.top?.kind).toBe("dialog");
      navigator.close(navigator.top, true);
    }
    expect((await linked)?.id).toBeTruthy();
    expect(snackBar.current).toBeUndefined();
  }
});

// `letGo` removes the record by `zpayId`, while the list of verified accounts still has it by
// `id`. This is the disagreement that the cases start from.
describe.each([
  ["bank account", LinkAccountRepository.deleteFromBankList],
  ["mobile wallet", LinkAccountRepository.deleteRecentMfs],
] as const)("a %s that only the older gateway has let go of", (kind, letGo) => {
  let navigator: Navigator;
  let context: ViewContext;
  const gatewayId = kind === "bank account" ? "1" : "21";
  const link = async () => {
    const linking = ways[kind](context);
    await expect.poll(() => navigator.top?.content).toMatchObject({ type: PaymentWebView });
    navigator.close(navigator.top, await services.answerGateway((navigator.top!.content as { props: GatewayPage<unknown> }).props));
    return linking;
  };
  /** To every dialog. */
  const sayYes = async (linking: ReturnType<typeof link>) => {
    // The number of dialogs differs from case to case, so they are closed one per poll until the
    // linking has settled, whether it succeeded or failed.
    let isOver = false;
    void linking.finally(() => (isOver = true));
    const step = () => {
      if (navigator.top?.kind === "dialog") navigator.close(navigator.top, true);
      return isOver;
    };
    await expect.poll(step).toBe(true);
    return linking;
  };
  const listed = async () => ((await accountsAt(gatewayId, "ISVERIFIED")) as KnownAccount[]).map(({ id }) => id);
  beforeEach(async () => {
    await services.reset();
    await services.signIn(nusratsWallet);
    navigator = ZPayNavigationUtil.navigatorKey = new Navigator();
    context = new ViewContext(navigator, navigator.open("page", "accounts").entry);
    await knowsCustomer(context);
  });

  test("is linked anew, and its old record goes", async () => {
    const old = (await link())!;
    await letGo(old.zpayId!);
    const { id, zpayId } = (await link())!;
    expect(zpayId).not.toBe(old.zpayId);
    // Read as: the new record is listed, the old one isn't.
    expect([(await listed()).includes(id), (await listed()).includes(old.id)]).toEqual([true, false]);
  });

  test("is never taken for the new one, though its old record can't go at once", async () => {
    const old = (await link())!;
    await letGo(old.zpayId!);
    // The old record can't be removed this time. The attempt has to end without an account,
    // because handing out the old one would give the customer a link that one gateway no longer
    // knows.
    await services.control("faults", { path: "/unlink", status: 502 });
    expect(await sayYes(link())).toBeUndefined();
    const linked = await sayYes(ways[kind](context));
    // Undefined is in the list so that an attempt without a result fails here too, and doesn't
    // pass merely by differing from the old id.
    expect([undefined, old.zpayId]).not.toContain(linked?.zpayId);
  });

  test("isn't called unlinked once it is linked anew", async () => {
    const old = (await link())!;
    // The removal works but its answer is lost, the repetition fails, and the list can't be read
    // twice. Nobody can then say whether the account is gone, so the removal stays "unknown" and
    // is kept as unfinished business.
    await services.control("faults", { path: "delete-link", status: 502, afterwards: true });
    await services.control("faults", { path: "delete-link", status: 502 });
    await services.control("faults", { path: "link-list", status: 502, times: 2 });
    const older = { kind: kind === "bank account" ? "bank" : "mfs", id: old.zpayId! } as const;
    expect(await removeAccount({ ids: [old.id!], gatewayId }, older)).toMatchObject({ is: "unknown" });
    // Linked anew while the removal is still open. Carrying that on must neither report the
    // account as unlinked nor remove the new link.
    const { id } = (await link())!;
    const tell = vi.fn(async () => {});
    keepUnfinished({ deeds: walletDeeds, tell });
    await carryOn();
    // Flattened twice, so a call with an empty list counts as silence and just actual news would
    // fail the test.
    expect(tell.mock.calls.flat(2)).toEqual([]);
    expect(await listed()).toContain(id);
  });
});

test("a mobile wallet that the gateway has from before isn't taken for the one that it refuses now", async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const context = new ViewContext(navigator, navigator.open("page", "accounts").entry);
  const older = { id: "7", account_no: "01811000333" };
  // The gateway lists a wallet from before and refuses to create the new one, so the listed one is
  // all that could be offered.
  await services.control("faults", { path: "mfsinapi/link-account/link-list", body: { issuccess: true, payload: [older] } });
  await services.control("faults", { path: "create-link", body: { issuccess: false, message: "Too many wallets" } });
  const linked = ways["mobile wallet"](context);
  const says = () => (navigator.top?.kind === "dialog" ? (navigator.top.content as { props: { message: string } }).props.message : undefined);
  await expect.poll(says).toContain(older.account_no);
  // The customer says that the offered number isn't the one they meant. Only then does the
  // gateway's own refusal appear, and the attempt ends without an account.
  navigator.close(navigator.top, false);
  await expect.poll(says).toBe("Too many wallets");
  navigator.close(navigator.top);
  expect(await linked).toBeUndefined();
});
