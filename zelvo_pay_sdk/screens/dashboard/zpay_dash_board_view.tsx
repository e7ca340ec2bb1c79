/*
 * Holds the wallet's home and its history and switches between them. The view state first has the
 * global controller open the wallet, and a loading view stands until that has ended. Then the view
 * draws the chosen page, with the bar over it once there is wallet access and the features are
 * loaded. The state also guards the way back for the case that the dashboard is the lowest entry
 * of the navigator.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { leaveMessageBehind } from "toolkit/messages.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { HistoryIcon, HomeIcon, QrIcon } from "../../global_widget/icons.tsx";
import { goBackToServicePage } from "../../utils/navigation_util.tsx";
import { ZPayHomeSettingsRouting } from "../home/home_settings_routing.tsx";
import { ZpayHomeView } from "../home/zpay_home_view.tsx";
import { TransactionHistoryScreen } from "../transaction_history/transaction_history_screen.tsx";

type WalletPage = "home" | "history";

class ZpayDashBoardViewState implements ViewState {
  /**
   * Turns true once and is never set back, so a later loss of access shows the home and not this
   * loading view.
   */
  isReady = false;
  page: WalletPage = "home";
  readonly context: ViewContext;
  private readonly openedFrom: string | undefined;

  constructor(context: ViewContext, openedFrom: string | undefined) {
    this.context = context;
    this.openedFrom = openedFrom;
    observeState(this);
    // The arrow function keeps `this` for the handler. Its answer tells whether the step back has
    // been dealt with: true after leaving for the host, false to let the ordinary step happen.
    context.guardBack(() => this.leaveWhenAlone());
  }

  initState(): void {
    // finally runs after a failed opening as well, so the loading view can't stay forever on an
    // error. What is shown next depends on the controller's hasWalletAccess.
    void find(ZPayGlobalController)
      .open(this.context, this.openedFrom)
      .finally(() => (this.isReady = true));
  }

  /**
   * The view takes this method off the state and calls it without its object, so it must stay
   * bound to the state.
   */
  show(page: WalletPage): void {
    leaveMessageBehind();
    this.page = page;
  }

  /** Opened by a link, the wallet has nothing below it: the way back leads to the host's home, not out of the app. */
  private leaveWhenAlone(): boolean {
    // With another entry at the bottom there is somewhere to return to, and the ordinary step back
    // is enough.
    if (this.context.navigator.entries[0] !== this.context.entry) return false;
    goBackToServicePage();
    return true;
  }
}

interface ZpayDashBoardViewProps {
  /** "service_payment" or "OrderPaymentView" for the payment of an order: the way back leads there. */
  openedFrom?: string;
}

/** The wallet's first screen: its home and its history over one bar. */
export const ZpayDashBoardView = observer(function ZpayDashBoardView({ openedFrom }: ZpayDashBoardViewProps) {
  const { isReady, page, context, show } = useViewState((place) => new ZpayDashBoardViewState(place, openedFrom));
  if (!isReady) return <LoadingView />;
  // Read on each render, apart from the chosen page: if access is lost while the history is open,
  // the home takes its place although page is still "history".
  const { hasWalletAccess } = find(ZPayGlobalController);
  // features is undefined until they are loaded, and the bar waits for them. An empty set of
  // features would still bring the bar.
  const hasBar = hasWalletAccess && find(FeatureManagerProvider).features !== undefined;
  return (
    <div className="relative h-full">
      {page === "home" || !hasWalletAccess ? <ZpayHomeView place={context} onShowHistory={() => show("history")} /> : <TransactionHistoryScreen />}
      {hasBar && (
        <nav className="absolute inset-x-6 bottom-6 z-10 flex rounded-full bg-white py-2 shadow-[0_4px_24px_rgb(0_0_0/16%)]">
          <BottomNavBarItem label="Home" icon={<HomeIcon />} isSelected={page === "home"} onTap={() => show("home")} />
          <BottomNavBarItem label="Scan QR" icon={<QrIcon />} onTap={ZPayHomeSettingsRouting.goToMerchantPaymentThenQrScan} />
          <BottomNavBarItem label="History" icon={<HistoryIcon />} isSelected={page === "history"} onTap={() => show("history")} />
        </nav>
      )}
    </div>
  );
});

interface BottomNavBarItemProps {
  label: string;
  icon: ReactNode;
  /**
   * Left out for "Scan QR", which opens pages above the dashboard and so is never the current one.
   * It also sets aria-current for screen readers.
   */
  isSelected?: boolean;
  onTap: () => void;
}

function BottomNavBarItem({ label, icon, isSelected = false, onTap }: BottomNavBarItemProps) {
  return (
    <button
      type="button"
      aria-current={isSelected ? "page" : undefined}
      className={`flex flex-1 flex-col items-center gap-0.5 text-xs ${isSelected ? "font-medium text-primary" : "text-ink-muted"}`}
      onClick={onTap}
    >
      <span className={`flex h-8 w-14 items-center justify-center rounded-full ${isSelected ? "bg-primary/20" : ""}`}>{icon}</span>
      {label}
    </button>
  );
}
