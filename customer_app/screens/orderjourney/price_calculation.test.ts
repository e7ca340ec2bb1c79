/*
 * Checks the price models that PriceCalculation builds, using plain objects without cart or
 * marketplace. A table takes a fixed service through tiers, discounts and quantities, and the
 * tests after it cover the smallest quantity and services priced by answers. For the latter, the
 * price found for a combination is handed back in to get the full model.
 */
import { describe, expect, test } from "vitest";
import type { Discount, OptionPrices } from "../../models/option_prices.ts";
import type { ServiceDataForPriceModel } from "./datamodel/model_classes_for_oder.ts";
import { PriceCalculation } from "./price_calculation.ts";

/**
 * Both ends belong to a tier: 9 still costs 450 each, while 10 is in no tier and falls back to
 * fixed_price.
 */
const tiers = [
  { min: 1, max: 4, price: 500 },
  { min: 5, max: 9, price: 450 },
];
const tiered: ServiceDataForPriceModel = { fixed_price: 500, fixed_upsell_price: tiers };
const percent = (value: number, cap?: number): Discount => ({ value, is_percentage: 1, cap });
const perUnit = (value: number): Discount => ({ value });

describe("a fixed service", () => {
  // The last two numbers are for the whole quantity: 10 % of 2 times 200 is 40, so a cap of 50
  // leaves 360 and a cap of 30 leaves 370.
  test.each<[what: string, service: ServiceDataForPriceModel, quantity: number, expected: [unit: number, next: number | false, left: number, before: number]]>([
    ["not in the cart: nothing is announced", tiered, 0, [500, false, 0, 0]],
    ["one before the cheaper tier", tiered, 4, [500, 450, 2000, 2000]],
    ["in the cheaper tier", tiered, 5, [450, false, 2250, 2250]],
    ["the last of a tier: the way back to the plain price is no offer", tiered, 9, [450, false, 4050, 4050]],
    ["beyond all tiers", tiered, 12, [500, false, 6000, 6000]],
    ["where tiers overlap the later one counts", { fixed_price: 500, fixed_upsell_price: [...tiers, { min: 2, max: 9, price: 400 }] }, 3, [400, false, 1200, 1200]],
    ["priced at its smallest quantity before it is chosen", { ...tiered, min_quantity: 5 }, 0, [450, false, 0, 0]],
    ["10 % within the cap", { fixed_price: 200, discount: percent(10, 50) }, 2, [200, false, 360, 400]],
    ["10 % above the cap", { fixed_price: 200, discount: percent(10, 30) }, 2, [200, false, 370, 400]],
    ["a percentage without a cap takes nothing off", { fixed_price: 200, discount: percent(10) }, 2, [200, false, 400, 400]],
    ["an amount for each unit", { fixed_price: 200, discount: perUnit(50) }, 2, [200, false, 300, 400]],
    ["never below nothing", { fixed_price: 200, discount: perUnit(250) }, 2, [200, false, 0, 400]],
  ])("%s", (_, service, cartQuantity, [unit, next, left, before]) => {
    // The copy keeps tiered as it is for the other rows, since a missing min_quantity is written
    // into the object that is priced.
    const model = PriceCalculation.updateServicePriceModel({ ...service }, { cartQuantity });
    expect(model).toMatchObject({
      cartQty: cartQuantity,
      currentUnitPrice: unit,
      hasUpSell: next !== false,
      canAdd: true,
      discountPrices: { discountedPrice: left, originalPrice: before, hasDiscount: before > left },
    });
    // The next price is worked out even where it isn't announced: at 9 it is 500, with hasUpSell
    // false. So it is compared only where a row expects an offer.
    if (next !== false) expect(model.upSellPrice).toBe(next);
  });
});

test("a smallest quantity of 0 counts as 1, and of 2 or more is told", () => {
  const none = { fixed_price: 100, min_quantity: 0 };
  expect(PriceCalculation.updateServicePriceModel(none)).toMatchObject({ minQty: false, hasMinPrice: false, unitPriceWithMinQty: 100 });
  expect(none.min_quantity).toBe(1);
  const three = PriceCalculation.updateServicePriceModel({ fixed_price: 100, min_quantity: 3, discount: perUnit(10) });
  expect(three).toMatchObject({ minQty: true, hasMinPrice: true, unitPriceWithMinQty: 300 });
  expect(three.discountPricesWithMinQty).toMatchObject({ discountedPrice: 270, unitPriceFromDiscount: 90 });
  // Nothing divided by nothing would be shown as "NaN".
  expect(three.discountPrices?.unitPriceFromDiscount).toBe(100);
});

describe("a service priced by answers", () => {
  // A new list for each use: looking for the cheapest entry sorts the service's own list in place.
  const prices = (): OptionPrices[] => [
    { option: [0, 0], price: 500 },
    { option: [0, 1], price: 900, upsell_price: [{ min: 2, max: 9, price: 800 }] },
    { option: [1, 0], price: 700 },
  ];
  const service = () => ({ variable_type: "Options", option_prices: prices() });

  test("starts from its cheapest combination and can't be added yet", () => {
    expect(PriceCalculation.updateServicePriceModel(service())).toMatchObject({ currentUnitPrice: 500, hasMinPrice: true, canAdd: false });
  });

  test("is priced by the whole combination once every question is answered", () => {
    const optionPrice = PriceCalculation.getOptionPrices([0, 1], prices());
    // At 1 no tier applies and 900 counts; one more reaches the tier from 2, hence the offer of
    // 800.
    const answered = { fromService: false, isLatOption: true, optionPrice, cartQuantity: 1 };
    expect(PriceCalculation.updateServicePriceModel(service(), answered)).toMatchObject({
      currentUnitPrice: 900,
      upSellPrice: 800,
      hasUpSell: true,
      hasMinPrice: false,
      canAdd: true,
    });
  });

  // Only entries that begin with the answers count: [0] leaves 500 and 900, [1] leaves 700, and
  // [1, 1] leaves none, which gives 0.
  test.each([
    [[0], 500],
    [[1], 700],
    [[1, 1], 0],
  ])("after the answers %j it costs at least %d", (answers, price) => {
    expect(PriceCalculation.getOptionPricesFromTempAns(answers, prices()).price).toBe(price);
  });
});
