/*
 * Shows the balance card of the home: a masked balance, and below it the services that stand out.
 * A tap on the eye asks the shared BalanceController for a new balance and uncovers it only if the
 * answer comes; a timer covers it again. The services come from FeatureManagerProvider, and those
 * that don't fit in the row are reached through a sheet.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { somethingChanged } from "toolkit/moments.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import { find } from "../../global_binding/shared.ts";
import { EyeIcon, EyeOffIcon, MoreIcon } from "../../global_widget/icons.tsx";
import { NotLoadedLine } from "../../global_widget/not_loaded.tsx";
import { useOwnEntry } from "../../utils/navigation_util.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { FeatureCell } from "./feature_cell.tsx";

/**
 * Multiplied by 1000 for setTimeout, so 5 gives 5000 milliseconds.
 */
const secondsShown = 5;

/** The balance, which shows itself for a moment when asked, and the services that stand out. */
export const BalanceWithFeaturedView = observer(function BalanceWithFeaturedView() {
  const { navigator } = useEntry();
  const { featured } = find(FeatureManagerProvider);
  // The grid has three columns and this keeps the services to one row. Three services are all
  // shown; of four, two are shown and "See others" takes the third place.
  const direct = featured.length > 3 ? featured.slice(0, 2) : featured;
  return (
    <section className="rounded-3xl bg-white p-4 shadow-[0_2px_12px_rgb(0_0_0/6%)]">
      <Balance />
      <div className="mt-4 grid grid-cols-3 gap-3">
        {direct.map((feature) => (
          <FeatureCell key={feature.id} feature={feature} />
        ))}
        {featured.length > 3 && (
          <button
            type="button"
            className="flex flex-col items-center gap-1.5 text-xs active:opacity-60"
            onClick={() => void navigator.show("sheet", <AllFeatured />)}
          >
            <span className="flex size-14 items-center justify-center rounded-full bg-surface-strong text-ink-muted">
              <MoreIcon />
            </span>
            See others
          </button>
        )}
      </div>
    </section>
  );
});

const Balance = observer(function Balance() {
  const [isShown, setIsShown] = useState(false);
  // Tells how the last question went, apart from whether the figure is visible. It starts as
  // "known" although nothing has been asked, so that no failure line appears before the first
  // attempt.
  const [state, setState] = useState<"known" | "asking" | "not known">("known");
  const balance = find(BalanceController);
  // The timer starts anew with each showing. The cleanup stops it when the customer hides the
  // balance early or leaves; otherwise an old timer could cut the next showing short.
  useEffect(() => {
    if (!isShown) return;
    const hide = setTimeout(() => setIsShown(false), secondsShown * 1000);
    return () => clearTimeout(hide);
  }, [isShown]);
  const toggle = async () => {
    // Hiding needs no request, so it comes before everything else.
    if (isShown) return setIsShown(false);
    // Taps during a running request are ignored, so this card has one question open at a time.
    if (state === "asking") return;
    setState("asking");
    // Must be read before the await, because getBalance overwrites it. From "100" to "80" the
    // other screens are told; so they are from "" to "80", the first time it is known.
    const { balance: before } = balance;
    // A balance that can't be asked for stays hidden: an old one would mislead.
    const isKnown = await balance.getBalance();
    // Money has moved elsewhere, and the transactions further down don't tell of it.
    if (isKnown && balance.balance !== before) somethingChanged();
    // After a failure the figure stays masked and the line with the retry appears. The retry calls
    // toggle again, which asks anew because the balance is hidden and the state is no longer
    // "asking".
    setState(isKnown ? "known" : "not known");
    setIsShown(isKnown);
  };
  return (
    <>
      <div className="flex items-center justify-between text-sm text-ink-muted">
        <h2>Available balance</h2>
        <IconButton label={isShown ? "Hide balance" : "Show balance"} className="-my-2 -mr-2 text-primary" onTap={() => void toggle()}>
          {isShown ? <EyeOffIcon /> : <EyeIcon />}
        </IconButton>
      </div>
      <p className="text-[32px]/[40px] font-bold" data-testid="balance">
        ৳{isShown ? balance.balance : state === "asking" ? "…" : "*******"}
      </p>
      {state === "not known" && <NotLoadedLine what="balance" onRetry={() => void toggle()} />}
    </>
  );
});

/**
 * Reads the list from the provider itself and not from the card, so an open sheet follows changes.
 * It lists the whole set, including the two already on the card.
 */
const AllFeatured = observer(function AllFeatured() {
  useOwnEntry();
  return (
    <SheetFrame title="Services">
      <div className="grid grid-cols-3 gap-3 p-4">
        {find(FeatureManagerProvider).featured.map((feature) => (
          <FeatureCell key={feature.id} feature={feature} />
        ))}
      </div>
    </SheetFrame>
  );
});
