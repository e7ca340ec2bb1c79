/*
 * Runs the repository's calls against local wallet services and checks both the replies and what
 * happens to balances, sign-in and crash reports. The services start once; before each test they
 * are reset and one wallet is signed in, so no test builds on another's transfers. Failures are
 * set up per path through the "faults" control just before the call that should meet them.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest";
import { secureStore } from "toolkit/key_value_store.ts";
import { phoneTwin } from "toolkit/phone.ts";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { clearShared, find } from "../global_binding/shared.ts";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { WalletServices } from "../testing/wallet_services.ts";
import { ZelvoPay } from "../zelvo_pay.ts";
import { GlobalRepository } from "./global_repository.ts";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
});

const me = nusratsWallet.msisdn;
const order = { SOURCEMSISDN: me, DESTMSISDN: tanvirsWallet.msisdn, REFERENCEID: "", KEYWORD: "SEND", AMOUNT: "100.5" };

test("money that is sent leaves one wallet, reaches the other, and can be asked for", async () => {
  const before = await services.balances();
  const sent = await GlobalRepository.transfer({ ...order, PIN: nusratsWallet.pin });
  expect(sent).toMatchObject({ ok: true, data: { ResponseCode: 100 } });
  const after = await services.balances();
  // Balances are compared by their difference, and loosely, since subtracting decimals can leave a
  // tiny remainder.
  expect(after[me]! - before[me]!).toBeCloseTo(-100.5);
  expect(after[tanvirsWallet.msisdn]! - before[tanvirsWallet.msisdn]!).toBeCloseTo(100.5);
  const result = await GlobalRepository.getTransactionResult((sent.ok && sent.data.TransactionId) || "");
  expect(result).toMatchObject({ data: { ResponseCode: 100, TransactionAmount: 100.5 } });
});

test("a refusal can be tried again; an answer that is lost leaves it open what happened", async () => {
  const wrongPin = await GlobalRepository.transfer({ ...order, PIN: "000000" });
  expect(wrongPin).toMatchObject({ data: { ResponseDescription: "Your PIN is wrong." } });

  const check = { msisdn: me, destinationMsisdn: "", referenceId: "", keyword: "BILL", amount: "5" };
  const message = "Try tomorrow";
  // The same body is sent under both statuses: with 400 it still comes back as data, with 429 the
  // result is "unsent" and carries the message itself.
  for (const [status, reply] of [[400, { data: { message } }], [429, { kind: "unsent", message }]] as const) {
    await services.control("faults", { path: "config/aml", status, body: { issuccess: false, message } });
    expect(await GlobalRepository.getAml(check)).toMatchObject(reply);
  }

  // A dropped connection, a 502 and a body that isn't JSON must all read as "unanswered", because
  // the money may have moved.
  for (const fault of [{ fail: "drop" }, { status: 502 }, { body: "<html>" }]) {
    await services.control("faults", { path: "transfer/send", afterwards: true, ...fault });
    expect(await GlobalRepository.transfer({ ...order, PIN: nusratsWallet.pin })).toMatchObject({ ok: false, kind: "unanswered" });
  }
});

test("a failed call keeps the last known balance", async () => {
  const controller = find(BalanceController);
  await controller.getBalance();
  expect(controller.balance).toBe("6495");
  await services.control("faults", { path: "account/balance", status: 500 });
  expect(await controller.getBalance()).toBe(false);
  expect(controller.balance).toBe("6495");
});

test("only a 403 signs the wallet out, and only for who made the call", async () => {
  let unbound = 0;
  ZelvoPay.login = { unbindZelvo: async () => void unbound++, isSaid: () => false };
  for (const status of [401, 403]) {
    await services.control("faults", { path: "account/balance", status, body: { message: "Come again" } });
    expect((await GlobalRepository.getBalance()).message).toBe("Come again");
  }
  // The reply is held back so that the sign-out falls between request and answer. Waiting for the
  // third request, after those of the 401 and the 403, makes sure the call is under way before
  // clearShared raises the sign-out count.
  await services.control("faults", { path: "account/balance", status: 403, waitMs: 300 });
  const late = GlobalRepository.getBalance();
  await expect.poll(() => services.requests("account/balance")).toHaveLength(3);
  clearShared();
  await late;
  ZelvoPay.login = undefined;
  // The one is the 403 of the loop: neither the 401 nor the late 403 adds to it.
  expect(unbound).toBe(1);
});

test("reports of failures hold no PIN, no token and no reply", async () => {
  const token = (await secureStore.get("token"))!;
  await services.control("faults", { path: "transfer/send", status: 500, body: { pin: "258036", message: "secret" } });
  await GlobalRepository.transfer({ ...order, PIN: nusratsWallet.pin });
  const reports = JSON.stringify(phoneTwin.crashes);
  // Shows that a report was made at all; without one, the checks for secrets below would pass on
  // an empty list.
  expect(reports).toContain("remittance/transfer/send: status 500");
  for (const secret of [nusratsWallet.pin, token, "secret"]) expect(reports).not.toContain(secret);
});

test("a number out of a QR code leads nowhere else", async () => {
  await GlobalRepository.getZelvoCustomerInfo("../config/aml?x=1");
  const [sent] = await services.requests("has-cust-wallet");
  // Slashes, "?" and "=" arrive encoded, so the whole input stays a single path segment and can't
  // reach config/aml.
  expect(sent?.path).toMatch(/zelvo-pay\/\.\.%2Fconfig%2Faml%3Fx%3D1\/has-cust-wallet$/);
});
