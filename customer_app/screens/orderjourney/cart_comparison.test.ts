/*
 * Checks the comparison of cart lines with the items of the cart service, without any network. The
 * first table gives `judge` one line and varies the evidence about it. The second runs `link` and
 * then `differences` on whole carts and compares what was found as short texts. Both build their
 * data with the same two helpers, so lines and items agree unless a case says otherwise.
 */
import { expect, test } from "vitest";
import { aSlot } from "../../models/schedule_response.ts";
import { differences, type Evidence, judge, keyOf, link, type Verdict } from "./cart_comparison.ts";
import { CartInfo } from "./datamodel/model_classes_for_oder.ts";

const slot = aSlot({ key: "09:00:00-11:00:00" });
/**
 * `known` is spread last and so overrides the defaults. Without answers the key ends in a slash,
 * as in "7/12/".
 */
const line = (serviceId: number, known: Partial<CartInfo> = {}) =>
  new CartInfo({ categoryId: 7, serviceId, quantity: 2, scheduleDate: "2024-05-02", slot, ...known });
/**
 * Items are made from lines, so both sides have the same defaults and a case differs only in what
 * it names.
 */
const item = (id: string, serviceId: number, known: Partial<CartInfo> = {}) => line(serviceId, { cartItemId: id, ...known }).toCartItem();

/**
 * The next four share id and service; the other three each differ from `two` in one property.
 */
const two = item("a", 12);
const three = item("a", 12, { quantity: 3 });
const deselected = item("a", 12, { isSelected: false });
const later = item("a", 12, { scheduleDate: "2024-05-03" });

/** The phone has two, selected. */
test.each<[what: string, before: typeof two | undefined, now: typeof two | undefined, more: Partial<Evidence>, verdict: Verdict]>([
  ["nothing has changed", two, two, {}, "phone is right"],
  ["another phone has changed the quantity", two, three, {}, "service is right"],
  ["another phone has deselected it", two, deselected, {}, "service is right"],
  ["another phone has chosen another day", two, later, {}, "service is right"],
  ["it was changed here", three, three, {}, "phone is right"],
  ["it was changed here and elsewhere", three, later, {}, "phone is right"],
  ["an earlier change here may still arrive", two, three, { isInDoubt: true }, "phone is right"],
  ["the first reading finds more of it", undefined, three, { isFirstReading: true }, "was there already"],
  ["the first reading finds less of it", undefined, item("a", 12, { quantity: 1 }), { isFirstReading: true }, "phone is right"],
  ["it was just added", undefined, undefined, {}, "is missing"],
  ["it has left the service", two, undefined, {}, "has left"],
  ["it has left, and was only selected here since", deselected, undefined, {}, "has left"],
  ["it has left, but was changed here since", three, undefined, {}, "has left unnoticed"],
  ["it has left, but a change here is in doubt", three, undefined, { isInDoubt: true }, "is missing"],
  ["its creation may be what failed", two, undefined, { isInDoubt: true }, "is missing"],
  ["it was ordered while a call was in doubt", two, undefined, { isInDoubt: true, isBeingOrdered: true }, "has left and may return"],
  ["it was ordered here, but changed since", three, undefined, { isBeingOrdered: true }, "is missing"],
  ["the same while a call was in doubt", three, undefined, { isInDoubt: true, isBeingOrdered: true }, "is missing"],
])("%s", (_, before, now, more, verdict) => {
  // The line judged is always `line(12)`, with a quantity of 2, so "changed here" is expressed
  // through `before`. With `before` and `now` both at 3, the line differs from what was known, and
  // the phone is right. On a first reading 3 > 2 gives "was there already", while 1 > 2 fails and
  // the phone wins.
  const evidence = { before, now, isFirstReading: false, isInDoubt: false, isBeingOrdered: false, ...more };
  expect(judge(line(12), evidence)).toBe(verdict);
});

// The expected texts are in order: differences of items come before those of lines, and each group
// keeps the order of its input.
test.each<[what: string, lines: CartInfo[], removed: CartInfo[], items: ReturnType<typeof item>[], expected: string[]]>([
  ["the same on both sides", [line(12)], [], [two], []],
  ["added and changed here", [line(12), line(300)], [], [three], ["changed line 7/12/", "new line 7/300/"]],
  ["other answers are another line", [line(205, { option: [0, 1] })], [], [item("a", 205, { option: [0, 1] }), item("b", 205, { option: [1, 1] })], ["unseen item 7/205/1,1"]],
  ["taken out here", [], [line(12)], [two], ["surplus item 7/12/"]],
  ["made twice: the one that the line knows stays", [line(12, { cartItemId: "b" })], [], [three, item("b", 12)], ["surplus item 7/12/"]],
  ["unknown here, and not to be ordered", [], [], [deselected], []],
])("%s", (_, lines, removed, items, expected) => {
  // `link` must get the very same objects as `differences`, because its map finds lines by
  // identity. In the case made twice, the line takes item "b" by its id before keys are compared.
  // Item "a" is left over with the same key, and so it is surplus.
  const found = differences(lines, new Set(removed.map(keyOf)), items, link(lines, items));
  expect(found.map(({ kind, key }) => `${kind} ${key}`)).toEqual(expected);
});
