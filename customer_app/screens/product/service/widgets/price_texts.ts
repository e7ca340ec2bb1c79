import { taka } from "toolkit/amounts.ts";
import type { PriceModel } from "../../../orderjourney/datamodel/price_model.ts";

export interface PriceTexts {
  /** "Next one", "Starts from" or nothing. */
  lead: string;
  /** The price before, struck through. */
  struck?: string;
  payable: string;
  /** Always ends in a blank. */
  unit: string;
}

interface How {
  /** Shown in place of the price while the service isn't in the cart. */
  startPrice?: number;
  /** Show what the next unit costs once that changes; otherwise only the lead text tells it. */
  showsUpSell: boolean;
}

const amount = (value: number | undefined) => taka(value ?? 0);

/** What a price says in words and figures. */
export function priceTexts(price: PriceModel | undefined, { startPrice, showsUpSell }: How): PriceTexts {
  const hasUpSell = price?.hasUpSell === true;
  const showsNext = hasUpSell && showsUpSell;
  const atMinimum = price?.discountPricesWithMinQty;
  const unitName = price?.unit ?? "unit";

  let unit = "";
  if (price?.canAdd) {
    unit = price.minQty && !showsNext ? `(${amount(atMinimum?.unitPriceFromDiscount)}/${unitName})` : `/${unitName}`;
  }
  const payable = startPrice ?? (showsNext ? price?.upSellPrice : atMinimum?.discountedPrice);
  return {
    lead: hasUpSell ? "Next one" : price?.hasMinPrice ? "Starts from" : "",
    struck:
      hasUpSell || atMinimum?.hasDiscount
        ? amount(showsNext ? price?.currentUnitPrice : atMinimum?.originalPrice)
        : undefined,
    payable: payable === undefined ? "" : taka(payable),
    unit: `${unit} `,
  };
}

/** A service that isn't in the cart shows its start price. */
export function startPriceOf(price: PriceModel | undefined, startPrice: number | undefined): number | undefined {
  return price?.cartQty ? undefined : startPrice;
}
