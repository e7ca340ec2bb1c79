import { afterAll, beforeAll, expect, test } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { wait } from "toolkit/clock.ts";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { AddMoneyBaseController } from "./add_money_controller.tsx";
import { AddMoneySuccessScreen } from "./add_money_success_screen.tsx";
import { readGatewayEnd } from "./gateway_end.ts";

let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

const linkedBank = { id: "901", zpayId: "7001" };
const card = { number: "4111111111111111", expiry: "12/29", cvv: "123", holder: "Nusrat Jahan" };

test.each([
  ["a linked bank account", "BANK", "MTB", "211", { account: linkedBank }],
  ["a typed card", "CARD", "VISA", "2211", { card }],
  ["a mobile wallet that isn't linked", "MFS", "NAGAD", "2321", {}],
] as const)("money from %s arrives once or not at all, and the customer is told which", { timeout: 60_000 }, async (_, kind, keyword, id, from) => {
  await services.reset();
  await services.signIn(nusratsWallet);
  let gateways = 0;
  await roadUnderFaults({
    services,
    pin: nusratsWallet.pin,
    wallet: nusratsWallet.msisdn,
    changes: 95,
    receipt: AddMoneySuccessScreen,
    visits: 12,
    begin(context) {
      const visit = new AddMoneyBaseController(context);
      visit.choice = { kind, source: {}, way: { id, featureGateway: { keyword } } };
      Object.assign(visit, from);
      visit.amount.type("100");
      return visit.road;
    },
    async atGateway(page) {
      gateways++;
      if (gateways % 6 === 0) return undefined;
      if (gateways % 4 === 0) return services.answerGateway(page, "no");
      if (gateways % 3 || kind === "BANK") return services.answerGateway(page);
      void wait(20).then(() => services.control("settle"));
      return services.answerGateway(page, "late");
    },
  });
});

const checkout = "https://pay.example/addmapi/v1/mfsapi/add-money/mfs/nagad";
test.each([
  ["cardinapi/add-money?trxid=T1", { from: "middleware", result: { trxid: "T1" } }],
  ["cardinapi/add-money?state=1", undefined],
  ["mfsinapi/add-money?a=1&b=x%20y?c=2", { from: "mfs", result: { a: "1", b: "x y" } }],
  ["bankinapi/pay", undefined],
  [`${checkout}?status=Success&addMoneyStatus=success&trxid=T1`, { from: "middleware" }],
  [`${checkout}?status=success&addMoneyStatus=success&trxid=T1`, { from: "declined" }],
  [checkout, { from: "declined" }],
])("the page %s ends with %o", (address, end) => {
  if (end) expect(readGatewayEnd(address)).toMatchObject(end);
  else expect(readGatewayEnd(address)).toBeUndefined();
});
