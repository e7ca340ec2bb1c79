import type { AmplitudeOperations } from "./amplitude_events.ts";
import type { Contents } from "./service_content.ts";

type Maybe<T> = T | null | undefined;

export interface Checkout {
  contents: Contents;
  item_count: number;
  value: number;
}

/** What the customer's own events name: the category, the services, the trip. */
interface Named {
  event_name: string;
}

interface CommerceOperations {
  setLogForUserLandsOnServiceDetail(view: { content_id: string; name: Maybe<string>; quantity: number; value: number }): void;
  setLogForUserLandsOnSecondaryCategoryDetail(view: {
    category_id: Maybe<string>;
    category_name: Maybe<string>;
    value: number;
  }): void;
  setLogForUserAddsToCart(
    added: Checkout & {
      service_name: Maybe<string>;
      location_id: Maybe<string>;
    },
  ): void;
  setLogForUserLandsOnAllServicesList(list: { item_id: Maybe<string>; item_name: Maybe<string> }): void;
  setLogForUserLandsOnMasterCategoryList(): void;
  setLogForUserLandsOnCheckout(checkout: Checkout): void;
  setLogForUserPlaceOrder(checkout: Checkout): void;
  setLogForPayNow(payment: { contents: Contents; success: 0 | 1; value: number }): void;
  setLogForUserRegistrationSuccess(registration: { registration_method: string; customer_id: Maybe<string> }): void;

  // These carry the signed-in customer's name and how to reach them.
  logForPlaceOrderFB(order: Named & { value: number }): void;
  logForCheckOutFB(checkout: Named & { value: number }): void;
  logForMasterCategoryFB(category: Partial<Named>): void;
  logForSecondaryCategoryFB(category: Named): void;
  logForAddToCardFB(service: Named & { price?: number }): void;
  logForNewRegistrationNewInfoFB(customer: { customer_name: Maybe<string>; email: Maybe<string> }): void;
}

/** Every event of the app. A service does nothing for those it leaves out. */
export type AppEventsInterface = AmplitudeOperations & CommerceOperations;
export type EventsSink = Partial<AppEventsInterface>;
