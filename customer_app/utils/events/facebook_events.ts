/*
 * Sends the app's events to the Facebook client, reshaped into its parameter names. Views of a
 * service or a category go through viewContent; cart, checkout and purchase go through
 * logArticles; the operations ending in FB, apart from the registration one, go through
 * logWithCustomer, which reads the stored customer first. The file keeps no state, so events may
 * come in any order.
 */
import { facebookClient } from "toolkit/analytics.ts";
import { SharedPreference } from "../shared_preference/shared_preference.ts";
import type { Checkout, EventsSink } from "./events_interface.ts";
import { type Contents, toJsonString } from "./service_content.ts";

const articles = { fb_content_type: "product", fb_currency: "BDT" };

/** The service takes no value of 0. */
const above0 = (value: number) => value || 0.01;

/**
 * A single id goes out bare, several as a JSON array: one article gives 12, two give ["12","15"],
 * and an empty list gives [].
 */
function toList(contents: Contents): string {
  const ids = contents.map(({ id }) => id);
  return ids.length === 1 ? ids[0]! : toJsonString(ids);
}

/**
 * The callers have already raised a 0 to 0.01. The value travels twice, among the parameters and
 * as the client's own sum.
 */
function viewContent(contentId: string, quantity: number, value: number): void {
  const content = {
    fb_content_id: contentId,
    fb_content: toJsonString([{ id: contentId, quantity: String(quantity) }]),
    ...articles,
    _valueToSum: value,
  };
  facebookClient.log("fb_mobile_content_view", content, value);
}

function logArticles(event: string, { contents, item_count }: Checkout, value: number): void {
  const parameters = {
    fb_content_id: toList(contents),
    fb_content: toJsonString(contents),
    ...articles,
    fb_num_items: item_count,
    fb_payment_info_available: 0,
    value,
  };
  facebookClient.log(event, parameters, value);
}

/** Names the customer: the stored values of the sign-in. */
async function logWithCustomer(event: string, event_name: string | undefined, valueToSum?: number, withPhone = false): Promise<void> {
  // The reads run one after the other and the event is logged after the last one, so a caller that
  // drops the promise returns before anything is sent.
  const customer = {
    customer_name: await SharedPreference.getValue("user_name"),
    customer_id: await SharedPreference.getValue("user_id"),
    mobile: withPhone ? await SharedPreference.getValue("phone") : undefined,
    email: await SharedPreference.getValue("email"),
    location: await SharedPreference.getValue("recent_location"),
  };
  facebookClient.log(event, { ...customer, event_name }, valueToSum);
}

/**
 * EventsTracker collects its operations from the keys of this object, so a new entry here is
 * published without further wiring.
 */
export const FacebookEvents = {
  setLogForUserLandsOnServiceDetail: ({ content_id, quantity, value }) => viewContent(content_id, quantity, above0(value)),
  // The prefix keeps a category apart from a service with the same number: category 12 is viewed
  // as sc-12.
  setLogForUserLandsOnSecondaryCategoryDetail: ({ category_id, value }) =>
    viewContent(`sc-${category_id ?? ""}`, 0, above0(value)),
  setLogForUserAddsToCart: (added) => logArticles("fb_mobile_add_to_cart", added, above0(added.value)),
  setLogForUserLandsOnCheckout: (checkout) =>
    logArticles("fb_mobile_initiated_checkout", checkout, above0(checkout.value)),
  setLogForUserPlaceOrder: (order) => logArticles("fb_mobile_purchase", order, above0(order.value)),
  setLogForPayNow({ success, value }) {
    facebookClient.log("fb_mobile_add_payment_info", { fb_success: success, value: above0(value) }, above0(value));
  },
  setLogForUserRegistrationSuccess({ registration_method, customer_id }) {
    const registration = {
      fb_registration_method: registration_method,
      zelvo_customer_id: customer_id,
      fb_currency: "BDT",
      value: 0,
    };
    facebookClient.log("fb_mobile_complete_registration", registration, 0.01);
  },
  logForPlaceOrderFB: ({ event_name, value }) => void logWithCustomer("place_order", event_name, value),
  logForCheckOutFB: ({ event_name, value }) => void logWithCustomer("check_out", event_name, value),
  // The undefined holds the place of the sum, so that the flag for the phone number can follow.
  logForMasterCategoryFB: ({ event_name }) => void logWithCustomer("master_category", event_name, undefined, true),
  logForSecondaryCategoryFB: ({ event_name }) => void logWithCustomer("secondary_category", event_name),
  logForAddToCardFB: ({ event_name, price }) => void logWithCustomer("add_to_cart", event_name, price),
  // Name and email come from the caller and not from the stored values, so this one logs at once.
  logForNewRegistrationNewInfoFB({ customer_name, email }) {
    const event_name = "New Registration Information";
    facebookClient.log("new_registration_information", { customer_name, email, event_name });
  },
} satisfies EventsSink;
