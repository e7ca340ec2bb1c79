/*
 * Sends customers down the card payment's road again and again while faults are thrown in, and
 * checks that the wallet pays the fee once. The balance after each reset is the measure for the
 * visits that follow it.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { nusratsWallet } from "local_services/wallet/wallets.ts";
import { roadUnderFaults } from "../../testing/road_under_faults.tsx";
import { WalletServices } from "../../testing/wallet_services.ts";
import { ZelvoPayCardOtpVerificationScreen } from "./otp_verification_screen.tsx";
import { filledApplication } from "./testing/filled_application.ts";
import { ZelvoPayCardPaymentProvider } from "./zelvo_pay_card_payment_provider.tsx";

const { msisdn, pin } = nusratsWallet;
let services: WalletServices;
beforeAll(async () => void (services = await WalletServices.start()));
afterAll(() => services.close());

test("the yearly fee is taken once, however often a customer has to try", { timeout: 60_000 }, async () => {
  const balance = async () => (await services.balances())[msisdn]!;
  let full = 0;
  let visits = 0;
  let accepted = 0;
  await roadUnderFaults({
    services,
    pin,
    wallet: msisdn,
    // What an earlier visit has paid is not paid again.
    changes: async () => ((await balance()) < full ? 0 : -505),
    receipt: ZelvoPayCardOtpVerificationScreen,
    visits: 40,
    isWantedOnce: true,
    async begin(context) {
      // The first visit and every fifth after it (0, 5, 10) start with a new customer; those
      // between take up what the earlier ones left.
      let card = visits++ % 5 ? await filledApplication(context, msisdn) : undefined;
      if (card?.applicationStatus) accepted++;
      if (!card || card.applicationStatus) {
        // The next customer.
        await services.reset();
        await services.signIn(nusratsWallet);
        // Read before anything is paid: a lower balance later means that the fee is gone, and
        // `changes` then expects 0 instead of -505.
        full = await balance();
        card = await filledApplication(context, msisdn);
      }
      return new ZelvoPayCardPaymentProvider(context, card).road;
    },
  });
  // Without this the test could pass though no application ever got through.
  expect(accepted).toBeGreaterThan(0);
});
