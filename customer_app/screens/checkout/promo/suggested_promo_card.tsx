import { Button } from "toolkit/ui/button.tsx";
import infoIcon from "../../../assets/svgs/ic_Information_circle.svg";
import ring from "../../../assets/icons/zpay_ring.svg";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import { DashedLineWithCaps } from "../custom_painter/dashed_line_with_caps.tsx";

interface SuggestedPromoCardProps {
  promotion: ValidPromotions;
  onTap: (promotion: ValidPromotions) => void;
}

/** An offered promotion that can be applied. */
export function SuggestedPromoCard({ promotion, onTap }: SuggestedPromoCardProps) {
  return (
    <article className="rounded-xl border border-line bg-white" aria-label={promotion.code}>
      <div className="flex items-start justify-between gap-3 px-4 pt-3">
        <div className="min-w-0">
          <span className="inline-block max-w-full truncate rounded bg-surface-strong px-2 py-0.5 text-xs text-ink-soft">
            {promotion.category_name}
          </span>
          <h3 className="mt-1.5 truncate text-xl font-bold text-ink">{promotion.code}</h3>
          <p className="mt-0.5 text-sm text-ink-muted">{promotion.title}</p>
        </div>
        <span className="flex size-11 shrink-0 items-center justify-center rounded-full bg-surface-strong p-1">
          <span className="flex size-full items-center justify-center rounded-full bg-white">
            <img src={ring} alt="" width={24} height={24} />
          </span>
        </span>
      </div>
      <DashedLineWithCaps />
      <div className="flex items-center justify-between pr-2 pb-1 pl-4">
        <span className="flex items-center gap-1 text-xs text-ink-muted">
          T&C Applies
          <img src={infoIcon} alt="" width={14} height={14} />
        </span>
        <Button kind="plain" size="medium" onTap={() => onTap(promotion)}>
          Apply
        </Button>
      </div>
    </article>
  );
}
