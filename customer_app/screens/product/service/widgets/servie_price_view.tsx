/*
 * Lays out the texts of `priceTexts` in one wrapping line, for places where space is short.
 */
import type { PriceModel } from "../../../orderjourney/datamodel/price_model.ts";
import { priceTexts, startPriceOf } from "./price_texts.ts";

/** The one-line price of a service card. */
export function ServicePriceView({ priceModel, startPrice }: { priceModel?: PriceModel; startPrice?: number }) {
  // With an upsell the card shows the next unit's price and strikes the current one, for example
  // 600 struck and 550 payable.
  const { lead, struck, payable, unit } = priceTexts(priceModel, {
    startPrice: startPriceOf(priceModel, startPrice),
    showsUpSell: true,
  });
  return (
    <span className="flex flex-wrap items-baseline gap-x-1 text-ink">
      {lead && <span className="text-[10px]">{lead}</span>}
      {struck && <s className="text-[11px] font-medium">{struck}</s>}
      <span className="text-sm font-semibold tracking-[-0.33px] text-success">{payable}</span>
      <span className="text-xs whitespace-pre-wrap text-ink-muted">{unit}</span>
    </span>
  );
}
