/*
 * Sends the app's events to the Firebase client under its own event names. Checkout, purchase and
 * payment turn their articles into items with convertToAnalyticsEventItem, while the cart sends
 * only the ids, joined by toList. Each operation logs one event before it returns, and nothing is
 * kept between calls.
 */
import { firebaseClient } from "toolkit/analytics.ts";
import { toNonNullDouble } from "toolkit/model.ts";
import type { EventsSink } from "./events_interface.ts";
import type { Contents, ServiceContent } from "./service_content.ts";

const currency = "BDT";

/** The name travels as the article's category. */
function convertToAnalyticsEventItem({ id, name, item_price, quantity = "0" }: ServiceContent) {
  // A quantity has to be a whole number in text: "2" becomes 2, "1.5" becomes undefined, and an
  // absent one counts as 0.
  return {
    item_id: id,
    item_category: name,
    quantity: /^\s*[+-]?\d+\s*$/.test(quantity) ? Number(quantity) : undefined,
    price: toNonNullDouble(item_price ?? "0"),
  };
}

function toList(contents: Contents): string {
  const ids = contents.map(({ id }) => id);
  // Several ids are joined without quotes, so 12 and 15 give [12, 15]; a single id stands without
  // brackets.
  return ids.length === 1 ? ids[0]! : `[${ids.join(", ")}]`;
}

export const FirebaseEvents = {
  setLogForUserLandsOnServiceDetail({ content_id, name, quantity, value }) {
    const items = [{ item_id: content_id, item_category: name ?? undefined, price: value, quantity }];
    firebaseClient.log("view_item", { currency, value, items });
  },
  setLogForUserLandsOnSecondaryCategoryDetail({ category_id, category_name }) {
    firebaseClient.log("view_item_list", { item_id: category_id ?? "", item_name: category_name ?? "" });
  },
  setLogForUserAddsToCart({ contents, service_name, location_id }) {
    firebaseClient.log("view_item_list", {
      item_id: toList(contents),
      item_name: service_name,
      item_location_id: location_id ?? "",
    });
  },
  setLogForUserLandsOnAllServicesList({ item_id, item_name }) {
    firebaseClient.log("view_secondary_category_list", { item_id: item_id ?? "", item_name });
  },
  setLogForUserLandsOnMasterCategoryList() {
    firebaseClient.log("view_all_categories", {});
  },
  setLogForUserLandsOnCheckout({ contents, value }) {
    firebaseClient.log("begin_checkout", { value, currency, items: contents.map(convertToAnalyticsEventItem) });
  },
  setLogForUserPlaceOrder({ contents, value }) {
    const items = contents.map(convertToAnalyticsEventItem);
    firebaseClient.log("purchase", { currency, value, items, transaction_id: "" });
  },
  setLogForPayNow({ contents, value }) {
    const items = contents.map(convertToAnalyticsEventItem);
    // A value of 0 goes out as 0.01 here, whereas begin_checkout and purchase pass it on
    // unchanged.
    firebaseClient.log("add_payment_info", { currency, payment_type: "Credit Card", value: value || 0.01, items });
  },
  setLogForUserRegistrationSuccess({ registration_method }) {
    firebaseClient.log("sign_up", { method: registration_method });
  },
  // Absent fields become empty text, or 0 for the amount, so each key has a value. An id of 0 is
  // kept as "0", because only null and undefined are replaced.
  setLogForInitiatePayment({ secondary_category_id, secondary_category_name, order_id, payment_method, cart_amount }) {
    firebaseClient.log("initiate_payment", {
      item_id: String(secondary_category_id ?? ""),
      item_name: secondary_category_name ?? "",
      order_id: order_id ?? "",
      payment_method: payment_method ?? "",
      cart_amount: cart_amount ?? 0,
    });
  },
} satisfies EventsSink;
