/*
 * Checks both halves of a bill's way to the screen: placedBill and carRentalBill turn an order or
 * a booking into plain figures, and billRows chooses the rows that a given place shows. Answers
 * pass through the response models' fromJson first, as the figures are read from the parsed bill.
 */
import { expect, test } from "vitest";
import { BillForJobsResponse, BillsResponse } from "../models/bills_response.ts";
import { billRows, carRentalBill, type CustomBillsData, FromWhere, placedBill } from "./bills_data.ts";

const aBill = (known: Partial<CustomBillsData> = {}): CustomBillsData => ({
  serviceData: [],
  subTotal: 1000,
  totalDiscount: 0,
  total: 1000,
  ...known,
});
/**
 * Makes one string of each block, so labels, amounts and their order are compared, but not a row's
 * look or note.
 */
const shown = (...args: Parameters<typeof billRows>) =>
  billRows(...args).map((block) => block.map(({ label, amount }) => `${label} ${amount}`).join(", "));
const charges = "Subtotal 1000, Delivery Charge 0, Discount 0";

// The rows only display figures and add nothing up: a cash charge of 20 or a material price of 70
// leaves the total at 1000. When paying, the last amount is 0 because amountTobePaid isn't given.
// In order details that block needs both paid and due above 0. A surcharge of 20 percent is
// labelled 1.2x.
test.each([
  ["before ordering the total is what will be paid", FromWhere.NEW_CHECKOUT, { paid: 300, due: 200 }, {}, [charges, "Amount to be paid 1000"]],
  ["cash costs extra there", FromWhere.BEFORE_ORDER_PLACE, {}, { codCharge: 20 }, ["Subtotal 1000, Delivery Charge 0, Cash handling charge 20, Discount 0", "Amount to be paid 1000"]],
  ["when paying, paid and due show even at 0", FromWhere.PAYMNET, {}, {}, [charges, "Total 1000, Paid 0", "Amount to be paid 0"]],
  ["an unpaid order shows its total alone", FromWhere.NORMAL_ORDER_DETAIL, { paid: 0, due: 1000 }, {}, [charges, "Total 1000"]],
  ["a paid one what was paid", FromWhere.NORMAL_ORDER_DETAIL, { paid: 300, due: 0 }, {}, [charges, "Total 1000, Paid 300"]],
  ["a partly paid one also what is left", FromWhere.NORMAL_ORDER_DETAIL, { paid: 300, due: 200, amountTobePaid: 200 }, {}, [charges, "Total 1000, Paid 300", "Amount to be paid 200"]],
  ["a rented car is not delivered and may cost more at busy times", FromWhere.CAR_RENTAL_CHECKOUT, { isSurchargeApplied: 1, surchargeAmount: 500, surChargePercentage: 20 }, { isCarRental: true }, ["Subtotal 1000, Surcharge (1.2x) 500, Discount 0", "Total 1000"]],
  ["a surcharge that doesn't apply is hidden", FromWhere.CHECKOUT, { isSurchargeApplied: 0, surchargeAmount: 500, materialPrice: 70 }, {}, ["Subtotal 1000, Additional Cost 70, Delivery Charge 0, Discount 0", "Total 1000"]],
] as const)("%s", (_, fromWhere, known, options, rows) => {
  expect(shown(fromWhere, aBill(known), options)).toEqual(rows);
});

test("a service is at a fixed price when its groups are there and empty; others list what was answered", () => {
  // Wash has an empty group list and becomes "Fixed"; Other has none at all and becomes "Option"
  // without items. The quantity "2" is a text here and must come out as a number.
  const service_list = [
    { id: 1, name: "Wash", quantity: "2", price: 600, service_group: [] },
    { id: 2, name: "Repair", quantity: 1, price: 900, service_group: [{ quantity: 1, price: 900, variables: [{ answer: "1 ton" }, { answer: "Master" }] }] },
    { id: 3, name: "Other", quantity: 1, price: 5 },
  ];
  const { bill } = BillsResponse.fromJson({ code: 200, bill: { total: "1500", service_list } });
  const [wash, repair, other] = placedBill(bill!).serviceData;
  expect(wash).toMatchObject({ type: "Fixed", quantity: 2, price: 600 });
  expect(repair).toMatchObject({ type: "Option", cartItems: [{ answers: ["1 ton", "Master"], quantity: 1 }] });
  expect(other).toMatchObject({ type: "Option", cartItems: [] });
});

test("the bill of several jobs adds up: delivery stands only in the bills of the jobs", () => {
  const job = (delivery_charge: number) => ({ delivery_charge, material_price: 0 });
  // The combined bill has no delivery charge of its own, so those of jobs 71 and 72 are summed: 50
  // + 60 = 110, which with 1000 makes the total of 1110. The material prices sum to 0, so that row
  // is left out.
  const { bill } = BillForJobsResponse.fromJson({ code: 200, message: "", bill: { total: 1110, total_service_price: 1000, 71: job(50), 72: job(60) } });
  expect(shown(FromWhere.NORMAL_ORDER_DETAIL, placedBill(bill))).toEqual(["Subtotal 1000, Delivery Charge 110, Discount 0", "Total 1110"]);
});

test.each([
  [200, 200, 1800],
  [0, 100, 1700],
])("a car's own discount of %i and a promotion don't add up", (calculated_discount_amount, totalDiscount, total) => {
  // The item price of 1800 is the same in both cases. With an own discount of 200 the promotion is
  // ignored and 1800 stays the total; without one the promotion is taken off, 1800 - 100 = 1700.
  const booking = { car: { unit_price: 2000, calculated_discount_amount }, prices: { itemPrice: 1800 }, promotion: { amount: 100 } };
  expect(carRentalBill(booking)).toMatchObject({ totalDiscount, total, subTotal: 2000 });
});
