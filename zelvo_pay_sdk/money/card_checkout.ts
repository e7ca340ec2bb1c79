/*
 * Takes the customer through the gateway's checkout to choose a card. It first reads the
 * integration data for the gateway, then starts the payment kit with the token from that answer,
 * and returns the chosen card together with the data it was chosen under. Each way to end without
 * a card gives undefined, and a refusal or a failed checkout has been shown to the customer by
 * then, so callers only need to stop.
 */
import { FlavourConfig } from "toolkit/flavour.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import type { GetIntegrationWalletData } from "../global_model/money.ts";
import { GlobalRepository } from "../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { type CheckoutRequest, type CreditCardPaymentSSLSuccess, SSLPaymentSdk } from "../utils/ssl_payment_sdk.ts";
import { readUntilKnown } from "./read_again.tsx";

export type Settlement = NonNullable<GetIntegrationWalletData["data"]>;

interface CardChoice {
  /** Of the gateway as the feature uses it. */
  gatewayId: string | undefined;
  transferChannel?: string;
  cardType: CheckoutRequest["cardType"];
}

interface ChosenCard {
  card: CreditCardPaymentSSLSuccess;
  /** The wallet on the gateway's side. */
  settlement: Settlement;
}

/** Has the customer choose a card at the gateway's checkout. Gives nothing when none is chosen. */
export async function chooseCardAtCheckout(context: ViewContext, choice: CardChoice): Promise<ChosenCard | undefined> {
  const read = async () => {
    const reply = await GlobalRepository.getAmlIntegrationData(choice.gatewayId ?? "", choice.transferChannel);
    // Only a reply that isn't ok becomes undefined. A refusal with `issuccess` false is an answer
    // as well and is dealt with below.
    return reply.ok ? reply.data : undefined;
  };
  const answer = await readUntilKnown(context, read, "The card's checkout couldn't be opened.");
  if (!answer) return undefined;
  const { issuccess, data: settlement = {}, message } = answer;
  // `void` turns the alert's result into undefined, so showing it and giving up fit into one line.
  if (!issuccess) return void CustomAlertPopUp.errorAlert(message || "An error occurred.");
  const card = await SSLPaymentSdk.startPayment({
    cardType: choice.cardType,
    clientToken: settlement.clientToken ?? "",
    environment: FlavourConfig.name === "production" ? "LIVE" : "TESTBOX",
    userToken: await SharedPrefsHelper.getMsisdn(),
  });
  // The customer may have left the page while the checkout was open. Then neither a card nor a
  // toast is of use.
  if (!context.mounted) return undefined;
  // Failure and success come as one union; only a failure has a `message`, and that tells them
  // apart.
  if ("message" in card) return void ZPayToastHelper.showError(`Payment Failed: ${card.status}`);
  return { card, settlement };
}
