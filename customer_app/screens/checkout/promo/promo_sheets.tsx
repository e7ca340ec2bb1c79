import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { PlusIcon } from "toolkit/ui/icons.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { SuggestedPromoCard } from "./suggested_promo_card.tsx";

/** Closes with the chosen promotion, or with "new" to type a code. */
export function ChoosePromoSheet() {
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame>
      <div className="px-4 pb-4">
        <h2 className="text-lg font-semibold text-ink">Add promo & offer</h2>
        <Button kind="outlined" icon={<PlusIcon size={18} />} className="mt-4" onTap={() => navigator.close(entry, "new")}>
          Add New Promo
        </Button>
        <ul className="mt-4 flex flex-col gap-3">
          {OrderDataManager.instance.validPromotions.map((promotion) => (
            <li key={`${promotion.category_id} ${promotion.id}`}>
              <SuggestedPromoCard promotion={promotion} onTap={(chosen) => navigator.close(entry, chosen)} />
            </li>
          ))}
        </ul>
      </div>
    </SheetFrame>
  );
}
