/*
 * Lays out the texts that priceTexts makes of a price model: the lead and the struck price above,
 * the payable price and its unit below. The upper line disappears when it has neither text, so the
 * payable price moves up.
 */
import type { PriceModel } from "../../../orderjourney/datamodel/price_model.ts";
import { priceTexts } from "./price_texts.ts";

/** The two-line price of one answer. */
export function OptionPriceView({ priceModel }: { priceModel?: PriceModel }) {
  const { lead, struck, payable, unit } = priceTexts(priceModel, { showsUpSell: true });
  return (
    <div className="flex min-w-0 flex-col">
      <p className="flex items-baseline gap-1 text-ink empty:hidden">
        {lead && <span className="text-[10px]">{lead}</span>}
        {struck && <s className="text-[11px] font-medium">{struck}</s>}
      </p>
      <p className="flex flex-wrap items-baseline gap-x-1">
        <span className="text-sm font-semibold tracking-[-0.33px] text-success">{payable}</span>
        <span className="text-xs whitespace-pre-wrap text-ink-muted">{unit}</span>
      </p>
    </div>
  );
}
