import { openCardCheckout } from "toolkit/card_checkout.ts";
import { maybe, type Model, model, text } from "toolkit/model.ts";

const CreditCardPaymentSSLSuccess = model({
  status: text,
  scheme: maybe(text),
  cardId: maybe(text),
  /** Stands for the card in later calls. */
  cardToken: maybe(text),
  maskedCardNumber: maybe(text),
  rememberMe: maybe(text),
});
export type CreditCardPaymentSSLSuccess = Model<typeof CreditCardPaymentSSLSuccess>;

export interface CheckoutRequest {
  cardType: "VISA" | "VISA_DEBIT";
  /** Issued by the middleware for this payment. */
  clientToken: string;
  environment: "LIVE" | "TESTBOX";
  /** The wallet's number. */
  userToken: string;
}

/** The card gateway's own checkout, where a card is entered and confirmed. */
export class SSLPaymentSdk {
  /** A chosen card has the status "success". Anything else, turning back included, is an "error" with a message. */
  static async startPayment(request: CheckoutRequest): Promise<CreditCardPaymentSSLSuccess | { status: "error"; message: string }> {
    const { clientToken, userToken, environment, cardType } = request;
    const asked = { client_token: clientToken, user_token: userToken, language: "EN", environment, card_type: cardType };
    try {
      const answer = await openCardCheckout(asked);
      if ((answer as { status?: unknown } | undefined)?.status === "success") return CreditCardPaymentSSLSuccess.fromJson(answer);
      return { status: "error", message: JSON.stringify(answer) ?? "null" };
    } catch (error) {
      return { status: "error", message: `Failed to start payment: '${(error as Error).message}'` };
    }
  }
}
