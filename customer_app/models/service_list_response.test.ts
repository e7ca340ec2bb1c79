/*
 * Pins down how tolerant the service models are when they read a reply, and what they write back.
 * Most cases put one service into a whole reply, so it passes through the category and its list
 * just as real data does. The tables separate the faults that are smoothed over from those that
 * reject the reply.
 */
import { expect, test } from "vitest";
import { CategoryRatingReviewResponse } from "./category_rating_review_response.ts";
import { Category, Service, ServiceListResponse } from "./service_list_response.ts";

const inReply = (service: object) => ServiceListResponse.fromJson({ code: 200, category: { services: [service] } });

// Unreadable quantities become 0 instead of failing: "2.5" isn't a whole number, so it gives 0,
// not 2. Missing text lists become empty, while other missing lists stay undefined.
test.each([
  [{ min_quantity: 2 }, { min_quantity: 2 }],
  [{ min_quantity: " 2 " }, { min_quantity: 2 }],
  [{ min_quantity: "2.5" }, { min_quantity: 0 }],
  [{ min_quantity: "two" }, { min_quantity: 0 }],
  [{ features: "none" }, { features: [] }],
  [{}, { usp: [], terms_and_conditions: [], features: [], faqs: undefined, option_prices: undefined }],
  [{ option_prices: [{ option: [0, 1] }, { price: "free" }] }, { option_prices: [{ option: [0, 1], price: 0 }, { price: 0 }] }],
  [{ discount: {} }, { discount: { value: 0 } }],
  [{ discount: { value: "12.5", cap: "300" } }, { discount: { value: 12.5, cap: 300 } }],
])("a service with %o", (json, expected) => {
  expect(inReply(json).category!.services![0]).toMatchObject(expected);
});

// One bad value rejects the entire reply, not just its service. `faqs` is a plain list, so a null
// entry fails here, unlike in `services`.
test.each([
  [{ id: "12" }],
  [{ usp: "safe" }],
  [{ faqs: [null] }],
  [{ discount: { value: "much" } }],
  [{ option_prices: [{ option: ["0"] }] }],
])("a reply with the service %o can't be read", (json) => {
  expect(() => inReply(json)).toThrow();
});

test("gaps in a category's services and a question's contents are closed", () => {
  // Nulls are dropped before the items are read, so positions shift: the service with id 1 is
  // second in the reply but ends up at index 0.
  const { category } = ServiceListResponse.fromJson({ category: { services: [null, { id: 1, questions: [{ contents: [null, {}] }] }] } });
  expect(category!.services).toHaveLength(1);
  expect(category!.services![0]!.questions![0]!.contents).toHaveLength(1);
});

test("a category copied through its JSON form is the same, but for the chosen schedule", () => {
  const category = Category.fromJson({
    id: 7,
    terms_and_conditions: ["Be at home"],
    max_order_amount: "5000",
    cross_sale: { service_id: "9" },
    delivery_discount: { value: 10, cap: 50 },
    subscriptions: [{ id: 3, is_weekly: "1" }],
    services: [{ id: 12, category: { id: 7 }, priceModel: { cartQty: 2, canAdd: true, discountPrices: { originalPrice: 10 } } }],
  });
  // Going through real JSON text shows that nothing depends on shared objects or undefined values,
  // including the category nested in its own service.
  const copy = Category.fromJson(JSON.parse(JSON.stringify(Category.toJson(category))));
  expect(copy).toEqual(category);

  // The schedule is set on the object after reading. The record behind Service has no such field,
  // so writing leaves it out.
  Object.assign(category.services![0]!, { scheduleDate: "2024-05-02" });
  const written = Service.toJson(category.services![0]!);
  expect(written).not.toHaveProperty("scheduleDate");
  // Absent plain fields are written as null, but an absent nested list such as `faqs` loses its
  // key altogether.
  expect(written).toMatchObject({ name: null, usp: [] });
  expect(written).not.toHaveProperty("faqs");
});

test("ratings: the average is read leniently, the stars are not", () => {
  expect(CategoryRatingReviewResponse.fromJson({ info: { avg_rating: " 4.5 " } })).toMatchObject({ reviews: undefined, info: { avg_rating: 4.5 } });
  expect(() => CategoryRatingReviewResponse.fromJson({ reviews: [{ rating: "5" }] })).toThrow();
});
