/*
 * Prices catalogue services through one shared `Sale` and collects the names of those that break a
 * pricing rule, so a failing run prints the culprits. What is compared is the price less the
 * discount.
 */
import { expect, test } from "vitest";
import { services } from "./catalogue.ts";
import { Sale } from "./sale.ts";

const sale = new Sale();
const payable = (id: number, quantity: number, option: number[] = []) => {
  const { price, discount } = sale.priced({ id, option, quantity });
  return price - discount;
};

// An equal total counts as odd too. Each service with a fixed price is tried at 40 quantities from
// its minimum up.
test("whoever orders more never pays less", () => {
  const odd = services
    .filter(({ fixed_price }) => fixed_price)
    .flatMap(({ id, name, min_quantity }) =>
      Array.from({ length: 40 }, (_, more) => min_quantity + more)
        .filter((quantity) => payable(id, quantity + 1) <= payable(id, quantity))
        .map((quantity) => `${name}, ${quantity + 1}`),
    );
  expect(odd).toEqual([]);
});

test("a service starts from what its smallest order costs", () => {
  const odd = services.filter(({ id, min_quantity, start_price, option_prices }) => {
    // Without `option_prices` a service is priced once, with no answers.
    const options = option_prices?.map(({ option }) => option) ?? [[]];
    return start_price !== Math.min(...options.map((option) => payable(id, min_quantity, option)));
  });
  expect(odd.map(({ name }) => name)).toEqual([]);
});
