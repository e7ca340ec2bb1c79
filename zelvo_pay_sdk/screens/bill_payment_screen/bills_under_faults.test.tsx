import { afterAll, beforeEach, test, vi } from "vitest";
import type { ViewContext } from "toolkit/view_state.ts";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { find } from "../../global_binding/shared.ts";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { answered } from "../../testing/answered.ts";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { BillNewMiddlewareRepository, BillPaymentRepository } from "./bill_repository.ts";
import { CreditCardBill } from "./credit_card_bill.tsx";
import { CreditCardBillPaymentSuccess } from "./credit_card_screens.tsx";
import { LegacyBill } from "./legacy_bill.tsx";
import { PrepaidBillSuccess } from "./middleware_bill_receipt.tsx";
import { PostpaidBill } from "./postpaid_bill.tsx";
import { PostPaidBillSuccessScreen } from "./postpaid_bill_screens.tsx";
import { PrepaidBill } from "./prepaid_bill.tsx";

// The older gateway is given seconds to hear from the biller.
vi.mock("toolkit/clock.ts", async (load) => {
  const real = await load<typeof import("toolkit/clock.ts")>();
  return { ...real, wait: (milliseconds: number) => real.wait(Math.min(milliseconds, 100)) };
});

const services = await WalletServices.start();
afterAll(() => services.close());
beforeEach(async () => {
  await services.reset();
  await services.signIn(nusratsWallet);
  await find(BalanceController).getBalance();
});

const { pin, msisdn: wallet } = nusratsWallet;
const timeout = 60_000;
const to = { billerType: "BREB", destinationMsisdn: "8801900000301" };

test("a meter is charged once or not at all, and the customer is told which", { timeout }, async () => {
  const inputs = { ...to, keyword: "BREB_PREPAID", billType: "PREPAID", meterNo: "01234", amount: "50" };
  const begin = (context: ViewContext) => new PrepaidBill(context, inputs).road;
  await roadUnderFaults({ services, pin, wallet, changes: -55, receipt: PrepaidBillSuccess, begin });
});

test("a postpaid bill is paid once or not at all, and the customer is told which", { timeout }, async () => {
  // Account and month that make a small bill. Each visit has a bill of its own.
  let account = 10000;
  const begin = async (context: ViewContext) => {
    const inputs = { ...to, keyword: "BREB_POSTPAID", billType: "POSTPAID", billNo: `${++account}0000`, bll_period: "2024-01" };
    const { data: bill } = answered(await BillNewMiddlewareRepository.getPostPaidBillDetails(inputs));
    return new PostpaidBill({ context }, inputs, bill!).road;
  };
  await roadUnderFaults({ services, pin, wallet, changes: -295, receipt: PostPaidBillSuccessScreen, begin, visits: 15 });
});

test("a bill of the older gateway is paid once or not at all, and the customer is told which", { timeout }, async () => {
  const inputs = { keyword: "DESCO_PREPAID", meter_no: "01234", amount: "50", destinationMsisdn: "8801900000304" };
  const begin = async (context: ViewContext) => {
    const { payload: bill } = answered(await BillPaymentRepository.getBill(inputs));
    return new LegacyBill(context, inputs, bill!).road;
  };
  await roadUnderFaults({ services, pin, wallet, changes: -55, receipt: TransactionSuccessPage, begin });
});

test("the bill of a credit card is paid once or not at all, and the customer is told which", { timeout }, async () => {
  const begin = (context: ViewContext) => {
    const visit = new CreditCardBill(context, { id: "75341", featureGateway: { keyword: "VISA" } });
    visit.card = { cardToken: "token-1111", maskedCardNumber: "411111******1111" };
    visit.setAmount("40");
    return visit.road;
  };
  await roadUnderFaults({ services, pin, wallet, changes: -50, receipt: CreditCardBillPaymentSuccess, begin });
});
