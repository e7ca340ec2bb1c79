/*
 * Lays out the texts of `priceTexts` in two lines: lead and struck price above, payable price and
 * unit below.
 */
import type { PriceModel } from "../../../orderjourney/datamodel/price_model.ts";
import { priceTexts, startPriceOf } from "./price_texts.ts";

/** The two-line price of a service's own page. */
export function ServiceDetailPriceView({ priceModel, startPrice }: { priceModel?: PriceModel; startPrice?: number }) {
  // With an upsell the lead still says "Next one", but the figures stay those of the minimum
  // quantity. The start price counts only while `cartQty` is zero or missing.
  const { lead, struck, payable, unit } = priceTexts(priceModel, {
    startPrice: startPriceOf(priceModel, startPrice),
    showsUpSell: false,
  });
  return (
    <div className="flex min-w-0 flex-col gap-0.5">
      <p className="flex flex-wrap gap-1 text-sm empty:hidden">
        {lead && <span className="font-light text-ink">{lead}</span>}
        {struck && <s>{struck}</s>}
      </p>
      <p className="flex flex-wrap items-baseline gap-x-1">
        <span className="text-xl font-semibold tracking-[-0.33px] text-success">{payable}</span>
        <span className="text-sm whitespace-pre-wrap text-ink-muted">{unit}</span>
      </p>
    </div>
  );
}
