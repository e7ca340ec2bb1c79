import { registerPlugin } from "@capacitor/core";
import { onPhone, phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** What the checkout ends with, without asking. */
    cardCheckout?: unknown;
  }
}

interface CardCheckoutPlugin {
  startPayment(request: Record<string, string>): Promise<unknown>;
}
// The card gateway's own kit answers to this name. It is not part of this project.
const plugin = registerPlugin<CardCheckoutPlugin>("SslPayment");

/** Opens the card gateway's checkout and gives what it ends with, whatever that is. */
export async function openCardCheckout(request: Record<string, string>): Promise<unknown> {
  if (onPhone) return plugin.startPayment(request);
  if ("cardCheckout" in phoneTwin) return phoneTwin.cardCheckout;
  const { chooseInBrowser } = await import("./browser_chooser.ts");
  const card = (last: string) => ({
    title: `VISA ending in ${last}`,
    value: { status: "success", scheme: "VISA", cardId: last, cardToken: `token-${last}`, maskedCardNumber: `411111******${last}` },
  });
  return chooseInBrowser("Choose a card", "These cards are made up. On a phone, the card gateway asks for one here.", [card("1111"), card("4242")]);
}
