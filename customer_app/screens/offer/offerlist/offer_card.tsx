import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import type { Offers } from "../../../models/offer_list_response.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { CommonStyle } from "../../../utils/style/common_style.ts";
import { HourglassIcon } from "../offer_icons.tsx";
import { offerDate } from "../offer_texts.ts";

function colour(text: string | undefined): string {
  try {
    return text ? CommonStyle.hexToColor(text) : "transparent";
  } catch {
    return "transparent";
  }
}

export function OfferCard({ offer, onTap }: { offer: Offers; onTap: () => void }) {
  const { gradient, structured_title: lines = [], short_description, end_date } = offer;
  const icon = CacheClearUtils.isValidUrl(offer.icon);
  const last = colour(gradient?.at(-1));
  return (
    <div className="relative flex pb-2.5">
      <BaseInkWell radius={8} className="w-full border border-line bg-white" onTap={onTap}>
        <span className="relative block h-[115px]">
          <span
            className="flex h-[100px] flex-col justify-center px-4 text-white"
            style={{ background: `linear-gradient(90deg, ${colour(gradient?.[0])}, ${last})` }}
          >
            {lines.slice(0, 2).map(({ value, is_bold }, at) => (
              <span key={at} className={`line-clamp-2 text-base/[1.25] ${is_bold === 1 ? "font-semibold" : "font-medium"}`}>
                {value}
              </span>
            ))}
          </span>
          <span
            className="absolute right-2.5 bottom-0 flex size-[30px] items-center justify-center rounded-full border-2 border-white"
            style={{ background: last }}
          >
            {icon && <img src={icon} alt="" width={15} height={15} className="size-[15px]" />}
          </span>
        </span>
        <span className="mx-3 line-clamp-2 text-xs/[1.4] text-ink">{short_description}</span>
        <span className="mx-3 mt-2.5 mb-7 flex items-center justify-center gap-[2.5px] text-xs font-bold text-primary">
          <HourglassIcon />
          <span className="truncate">Valid till: {offerDate(end_date)}</span>
        </span>
      </BaseInkWell>
      {/* Part of the card: a tap goes through it. */}
      <span className="pointer-events-none absolute bottom-0 left-1/2 flex h-[30px] w-[100px] -translate-x-1/2 items-center justify-center rounded-[15px] bg-primary text-xs text-white">
        VIEW DETAIL
      </span>
    </div>
  );
}
