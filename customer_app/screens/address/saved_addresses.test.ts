import { expect, test } from "vitest";
import { anAddress } from "../../models/address_list_response.ts";
import { homeAndOfficeFirst, withoutBlankOnes } from "./saved_addresses.ts";

const named = (...names: (string | null)[]) => names.map((name, id) => anAddress({ id, name }));

test.each([
  [["A", "Home", "B", "Office"], ["Home", "Office", "A", "B"]],
  [["A", " Office ", " Home "], [" Office ", "A", " Home "]],
  [["A", null, "B"], ["A", null, "B"]],
])("%j becomes %j", (before, after) => {
  const addresses = named(...before);
  homeAndOfficeFirst(addresses);
  expect(addresses.map(({ name }) => name)).toEqual(after);
});

test("of two homes the later one counts, as long as no office was seen", () => {
  const addresses = named("Home", "Home", "Office", "Home");
  homeAndOfficeFirst(addresses);
  expect(addresses.map(({ id }) => id)).toEqual([1, 2, 0, 3]);
});

test("blank names and addresses go, missing ones stay", () => {
  const addresses = [...named(" ", null, "Home"), anAddress({ id: 9, address: "" })];
  expect(withoutBlankOnes(addresses)).toBe(addresses);
  expect(addresses.map(({ id }) => id)).toEqual([1, 2]);
});
