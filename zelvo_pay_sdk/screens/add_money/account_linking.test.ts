import { afterAll, beforeAll, expect, test } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { snackBar } from "toolkit/messages.tsx";
import { Navigator } from "toolkit/navigator.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { type GatewayPage, PaymentWebView } from "../../money/gateway_page.tsx";
import { MiddlewareLinkAccountRepository } from "../../money/linked_account_repository.ts";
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
  await services.control("faults", { path: "has-cust-wallet", status: 503 });
  const isKnown = knowsCustomer(new ViewContext(navigator, navigator.open("page", "accounts").entry));
  await expect.poll(() => navigator.top?.kind).toBe("dialog");
  navigator.close(navigator.top, true);
  expect(await isKnown).toBe(true);
  expect(find(ZPayGlobalController).customerInfo.ID_Number).toBeTruthy();
});

const bank = { holder: "Nusrat Jahan", number: "1301000999999", routing: "145260434" };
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
  for (const isLeftAtPage of [false, true]) {
    await services.reset();
    await services.signIn(nusratsWallet);
    const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
    const context = new ViewContext(navigator, navigator.open("page", "accounts").entry);
    await knowsCustomer(context);
    await services.control("faults", { path: "verify-link", ...fault });
    const linking = ways[kind](context);
    await expect.poll(() => navigator.top?.content).toMatchObject({ type: PaymentWebView });
    const page = (navigator.top!.content as { props: GatewayPage<unknown> }).props;
    const result = await services.answerGateway(page);
    navigator.close(navigator.top, isLeftAtPage ? undefined : result);
    const linked = isLeftAtPage ? ways[kind](context) : linking;
    if (kind === "mobile wallet") {
      await expect.poll(() => navigator.top?.kind).toBe("dialog");
      navigator.close(navigator.top, true);
    }
    expect((await linked)?.id).toBeTruthy();
    expect(snackBar.current).toBeUndefined();
  }
});

test.each([
  ["bank account", LinkAccountRepository.deleteFromBankList],
  ["mobile wallet", LinkAccountRepository.deleteRecentMfs],
] as const)("a %s that only the older gateway has let go of is linked anew, and its old record goes", async (kind, letGo) => {
  await services.reset();
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const context = new ViewContext(navigator, navigator.open("page", "accounts").entry);
  await knowsCustomer(context);
  const link = async () => {
    const linking = ways[kind](context);
    await expect.poll(() => navigator.top?.content).toMatchObject({ type: PaymentWebView });
    navigator.close(navigator.top, await services.answerGateway((navigator.top!.content as { props: GatewayPage<unknown> }).props));
    return (await linking)!;
  };
  const old = await link();
  await letGo(old.zpayId!);
  const { id, zpayId } = await link();
  expect(zpayId).not.toBe(old.zpayId);
  const reply = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList("ISVERIFIED", kind === "bank account" ? "1" : "21");
  const ids = reply.ok ? reply.data.data?.map((one) => one.id) : [];
  expect([ids?.includes(id), ids?.includes(old.id)]).toEqual([true, false]);
});

test("a mobile wallet that the gateway has from before isn't taken for the one that it refuses now", async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  const navigator = (ZPayNavigationUtil.navigatorKey = new Navigator());
  const context = new ViewContext(navigator, navigator.open("page", "accounts").entry);
  const older = { id: "7", account_no: "01811000333" };
  await services.control("faults", { path: "mfsinapi/link-account/link-list", body: { issuccess: true, payload: [older] } });
  await services.control("faults", { path: "create-link", body: { issuccess: false, message: "Too many wallets" } });
  const linked = ways["mobile wallet"](context);
  const says = () => (navigator.top?.kind === "dialog" ? (navigator.top.content as { props: { message: string } }).props.message : undefined);
  await expect.poll(says).toContain(older.account_no);
  navigator.close(navigator.top, false);
  await expect.poll(says).toBe("Too many wallets");
  navigator.close(navigator.top);
  expect(await linked).toBeUndefined();
});
