/*
 * Checks the words and figures that `priceTexts` makes of a price together with `startPriceOf`.
 * One table row is run twice, once with the upsell shown, as on a service card, and once without
 * it, as on the service's own page. The four texts are joined with bars, so one string compares
 * them all.
 */
import { expect, test } from "vitest";
import type { PriceModel } from "../../../orderjourney/datamodel/price_model.ts";
import { priceTexts, startPriceOf } from "./price_texts.ts";

/**
 * The unit price belongs to a minimum of two: 1080 / 2 = 540.
 */
const discounted = { hasDiscount: true, originalPrice: 1200, discountedPrice: 1080, unitPriceFromDiscount: 540 };
const plain = { hasDiscount: false, originalPrice: 1250, discountedPrice: 1250, unitPriceFromDiscount: 12.5 };

/**
 * In the third row the card strikes 600 and asks 550 for the next unit, while the page stays with
 * 1,200 and 1,080 for the minimum quantity. In the last row the start price of 1 must not appear,
 * because `cartQty` is 1.
 */
const cases: [what: string, price: PriceModel | undefined, start: number | undefined, onCard: string, onPage: string][] = [
  ["no price at all", undefined, 400, "|-|৳400| ", "|-|৳400| "],
  [
    "not in the cart, with a discount",
    { cartQty: 0, hasMinPrice: true, minQty: true, canAdd: true, unit: "unit", discountPricesWithMinQty: discounted },
    600,
    "Starts from|৳1,200|৳600|(৳540/unit) ",
    "Starts from|৳1,200|৳600|(৳540/unit) ",
  ],
  [
    "in the cart, the next unit has another price",
    {
      cartQty: 3,
      hasMinPrice: true,
      hasUpSell: true,
      minQty: true,
      canAdd: true,
      unit: "unit",
      currentUnitPrice: 600,
      upSellPrice: 550,
      discountPricesWithMinQty: discounted,
    },
    600,
    "Next one|৳600|৳550|/unit ",
    "Next one|৳1,200|৳1,080|(৳540/unit) ",
  ],
  ["sold one by one, without a unit", { cartQty: 1, canAdd: true, discountPricesWithMinQty: plain }, 1, "|-|৳1,250|/unit ", "|-|৳1,250|/unit "],
];

test.each(cases)("%s", (_, price, start, onCard, onPage) => {
  const texts = (showsUpSell: boolean) => {
    // A dash stands for a missing struck price, which tells it apart from an empty text.
    const { lead, struck = "-", payable, unit } = priceTexts(price, { startPrice: startPriceOf(price, start), showsUpSell });
    return [lead, struck, payable, unit].join("|");
  };
  expect(texts(true)).toBe(onCard);
  expect(texts(false)).toBe(onPage);
});
