/*
 * Draws one offer as a tappable card: a gradient header with up to two title lines, a round icon
 * on its lower edge, the short description and the end date. The colours arrive as text in the
 * offer's data, so each passes one guarded conversion before it reaches a style. The header takes
 * its text colour from both ends of the gradient together.
 */
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { readable, textOn } from "toolkit/ui/contrast.ts";
import type { Offers } from "../../../models/offer_list_response.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { CommonStyle } from "../../../utils/style/common_style.ts";
import { HourglassIcon } from "../offer_icons.tsx";
import { offerDate } from "../offer_texts.ts";

/**
 * A missing text and one that `hexToColor` throws on both give transparent, so a bad colour costs
 * the card its tint but doesn't stop it from being drawn.
 */
function colour(text: string | undefined): string {
  try {
    return text ? CommonStyle.hexToColor(text) : "transparent";
  } catch {
    return "transparent";
  }
}

/** White text, on colours dark enough for it, unless they are light from end to end. */
function headerLook(gradient: readonly string[] = []) {
  // A gradient of one colour serves as both ends and gives an even header.
  const ends = [colour(gradient[0]), colour(gradient.at(-1))];
  // One end that calls for white text is enough to make the header dark; then both ends go through
  // `readable`, the light one too.
  const isLight = ends.every((end) => textOn(end) !== "#ffffff");
  const [first, last] = isLight ? ends : ends.map(readable);
  return { color: isLight ? "var(--color-ink)" : "white", background: `linear-gradient(90deg, ${first}, ${last})` };
}

export function OfferCard({ offer, onTap }: { offer: Offers; onTap: () => void }) {
  const { gradient, structured_title: lines = [], short_description, end_date } = offer;
  // The result serves as the image's address, and a falsy one leaves the circle without a picture.
  const icon = CacheClearUtils.isValidUrl(offer.icon);
  // This is the colour before `readable`, so the circle can differ from the header's right end.
  const last = colour(gradient?.at(-1));
  return (
    <div className="relative flex pb-2.5">
      <BaseInkWell radius={8} className="w-full border border-line bg-white" onTap={onTap}>
        <span className="relative block pb-[15px]">
          <span
            className="flex min-h-[100px] flex-col justify-center px-4 py-2"
            style={headerLook(gradient)}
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
        <span className="mx-2 mt-2.5 mb-7 flex items-center justify-center gap-[2.5px] text-xs font-bold text-primary">
          <HourglassIcon />
          <span>
            Valid till: <span className="whitespace-nowrap">{offerDate(end_date)}</span>
          </span>
        </span>
      </BaseInkWell>
      {/* Part of the card: a tap goes through it. */}
      <span className="pointer-events-none absolute bottom-0 left-1/2 flex h-[30px] min-w-[100px] -translate-x-1/2 items-center justify-center rounded-[15px] bg-primary px-3 text-xs whitespace-nowrap text-white">
        VIEW DETAIL
      </span>
    </div>
  );
}
