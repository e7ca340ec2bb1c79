import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { CloseIcon, PlusIcon } from "toolkit/ui/icons.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { SubmitButtonWithDebounce } from "../../../widgets/submitbutton.tsx";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { SuggestedPromoCard } from "./suggested_promo_card.tsx";

interface ApplyPromoSheetProps {
  state: { fieldText: string };
  title?: string;
  text?: string;
}

/** Takes a code. Closes with it. */
export const ApplyPromoSheet = observer(function ApplyPromoSheet(props: ApplyPromoSheetProps) {
  const { state, title = "Add promo & offer", text = "Add new promo" } = props;
  const { navigator, entry } = useEntry();
  const code = state.fieldText.trim();
  return (
    <SheetFrame>
      <form
        className="px-4 pb-4"
        onSubmit={(event) => {
          event.preventDefault();
          if (code) navigator.close(entry, code);
        }}
      >
        <h2 className="text-lg font-semibold text-ink">{title}</h2>
        <p className="mt-1 mb-3 text-sm text-ink-muted">{text}</p>
        <div className="relative mb-6">
          <input
            // oxlint-disable-next-line jsx-a11y/no-autofocus -- the sheet is opened to type
            autoFocus
            aria-label="Promo code"
            placeholder="Type promo code here"
            autoCapitalize="characters"
            autoComplete="off"
            spellCheck={false}
            className="h-12 w-full rounded-lg border border-line-strong px-4 pr-12 outline-none focus:border-primary"
            value={state.fieldText}
            onChange={(event) => (state.fieldText = event.target.value)}
          />
          {state.fieldText && (
            <button
              type="button"
              aria-label="Clear"
              className="absolute inset-y-0 right-1 flex w-10 items-center justify-center text-ink-muted"
              onClick={() => (state.fieldText = "")}
            >
              <CloseIcon size={16} />
            </button>
          )}
        </div>
        <SubmitButtonWithDebounce text="Apply" disabled={!code} onTap={() => navigator.close(entry, code)} />
      </form>
    </SheetFrame>
  );
});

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
