import background from "../../../../assets/images/offer_bottom_badge.svg";
import offerIcon from "../../../../assets/images/offer_title.svg";
import type { Offers } from "../../../../models/offer_list_response.ts";
import { SvgHelper } from "../../../../utils/helpers/svg_helper.tsx";

/** The category's promo code, applied with one tap. */
export function VoucherStrip({ voucher, isOfUse, onApply }: { voucher: Offers; isOfUse: boolean; onApply: () => void }) {
  const isApplied = voucher.is_applied === 1;
  const code = voucher.promo_code ?? "";
  const applied = isOfUse ? `Promo Applied. Promo ${code}` : `Promo ${code} isn’t for discounted services`;
  return (
    <div className="relative z-10 shrink-0 bg-white px-4 pt-2">
      <div
        role="group"
        aria-label="Voucher"
        className="mb-2 flex h-10 items-center gap-2 px-3 text-xs text-warning"
        style={{ background: `url("${background}") center / 100% 100% no-repeat` }}
      >
        {SvgHelper.fromAssets(offerIcon, { color: "var(--color-warning)", width: 18, height: 18 })}
        <span className="min-w-0 flex-1 truncate font-medium">
          {isApplied ? applied : code}
        </span>
        {!isApplied && (
          <>
            <span className="h-6 border-l border-dashed border-star" />
            <button
              type="button"
              className="reach relative h-7 rounded-full bg-star px-3 font-semibold text-ink active:brightness-95"
              onClick={onApply}
            >
              Apply Now
            </button>
          </>
        )}
      </div>
    </div>
  );
}
