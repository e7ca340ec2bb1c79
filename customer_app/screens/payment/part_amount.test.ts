/*
 * Checks how typed text is cut down to an amount, and which amount the page's state then hands to
 * `clearBill`. The second test drives the state class directly, without drawing the page.
 */
import { expect, test, vi } from "vitest";
import type { ViewContext } from "toolkit/view_state.ts";
import type { OrderPayment } from "./order_payment.ts";
import { typedAmount } from "./part_amount.ts";
import { PartialPaymentViewState } from "./partial_payment_view.tsx";
import { clearBill } from "./why_not_now.ts";

// The undefined reply makes `proceed` return right after this call, so no gateway is opened.
vi.mock("./why_not_now.ts", () => ({ clearBill: vi.fn(async () => undefined) }));

test.each([
  ["more than is due", "৳2000", "৳200", "৳1500.0"],
  ["two decimals", "৳250.75", "৳250.7", "৳250.75"],
  ["a third decimal", "৳250.759", "৳250.75", "৳250.75"],
  ["a letter", "৳25a", "৳25", "৳25"],
  ["a pasted amount", "1,250", "৳1500.0", "৳1250"],
  ["Bangla digits", "৳২৫0", "৳20", "৳250"],
  ["the sign deleted", "1500.0", "৳1500.0", "৳"],
  ["everything deleted", "", "৳5", "৳"],
])("%s", (_, typed, before, text) => {
  expect(typedAmount(typed, before, 1500)).toBe(text);
});

// 2512.50 leaves nothing, so no amount is sent; 2512.25 would leave 0.25, so it is cut to 2512.
test.each([
  ["all that is due", "৳2512.50", undefined],
  ["a part", "৳2512.25", 2512],
])("%s is paid, paisa included where nothing may be left", async (_, text, amount) => {
  const context = { whileLoading: (_text: string, work: () => unknown) => work() } as unknown as ViewContext;
  // `confirm` returns undefined here, which is the second argument expected below.
  const payment = { due: 2512.5, confirm: vi.fn() } as unknown as OrderPayment;
  const page = new PartialPaymentViewState(context, payment, {});
  page.onTyped(text);
  await page.proceed();
  expect(clearBill).toHaveBeenLastCalledWith(payment, undefined, { amount });
});
