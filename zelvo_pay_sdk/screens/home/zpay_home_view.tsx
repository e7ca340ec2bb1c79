/*
 * Builds the wallet's home: a bar at the top and below it a loading view, the registration step or
 * the real content, depending on the global controller. The content loads its parts into shared
 * controllers, from which the sections read on their own. Pulling down loads them again and also
 * looks after unfinished payments.
 */
import { observer } from "mobx-react-lite";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { BackIcon } from "toolkit/ui/icons.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { PullToRefresh } from "toolkit/ui/pull_to_refresh.tsx";
import { carryOn } from "toolkit/unfinished.ts";
import { useFresh, type ViewContext } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { NotLoaded } from "../../global_widget/not_loaded.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { goBackToServicePage } from "../../utils/navigation_util.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { RequestHistoryProvider } from "../request_money/request_history_provider.tsx";
import { TransactionHistoryController } from "../transaction_history/transaction_history_controller.ts";
import { BalanceWithFeaturedView } from "./balance_card.tsx";
import { FeatureCell } from "./feature_cell.tsx";
import { HomeRegisterZelvoPay } from "./home_register_zelvo_pay.tsx";
import { ZPayHomeSettingsRouting } from "./home_settings_routing.tsx";
import { OpenMovesNote } from "./open_moves_note.tsx";
import { PendingMoneyRequestSection } from "./pending_money_request_section.tsx";
import { RecentTransactionWidget } from "./recent_transaction_widget.tsx";
import { HomeZelvoPaySlider } from "./zelvo_pay_slider.tsx";

/**
 * place is needed only by the registration step, while onShowHistory goes down to the "view all"
 * of the recent transactions.
 */
interface ZpayHomeViewProps {
  /** The dashboard, over which the login runs. */
  place: ViewContext;
  onShowHistory: () => void;
}

export const ZpayHomeView = observer(function ZpayHomeView({ place, onShowHistory }: ZpayHomeViewProps) {
  const { hasWalletAccess, isPageLoading } = find(ZPayGlobalController);
  // Without access HomeContent is never mounted, so none of its requests are sent for a customer
  // who is still registering.
  let content = hasWalletAccess ? <HomeContent onShowHistory={onShowHistory} /> : <HomeRegisterZelvoPay place={place} />;
  // Comes last so that loading wins over both. The content is unmounted meanwhile, while the bar
  // with its way back stays.
  if (isPageLoading) content = <LoadingView />;
  return (
    <div className="pt-safe flex h-full flex-col bg-linear-to-b from-primary/15 to-surface-strong to-40%">
      <HomeBar />
      <main className="relative min-h-0 flex-1">{content}</main>
    </div>
  );
});

const HomeBar = observer(function HomeBar() {
  // The settings need both the login and the verified PIN; with just one of them the button is
  // missing.
  const { isWalletLoggedIn, isPinVerified, userAppConfig } = find(ZPayGlobalController);
  return (
    <header className="flex h-14 shrink-0 items-center gap-1 px-2">
      <IconButton label="Back" onTap={goBackToServicePage}>
        <BackIcon />
      </IconButton>
      <h1 className="flex-1 text-xl font-bold text-primary">Zelvo Pay</h1>
      {isWalletLoggedIn && isPinVerified && (
        <IconButton label="Account & Settings" onTap={ZPayHomeSettingsRouting.goToSettingsPage}>
          <UserProfileImage picture={userAppConfig.Selfi_Image} />
        </IconButton>
      )}
    </header>
  );
});

/** All that the home shows, in one reading. */
async function fetchInitialData(): Promise<void> {
  // The four run side by side, and the promise fulfils when the slowest is done. If one rejects,
  // the whole rejects at once, though the others still run on.
  await Promise.all([
    find(FeatureManagerProvider).initializeFeatureManager(),
    find(BalanceController).getBalance(),
    find(RequestHistoryProvider).getInitialData(),
    find(TransactionHistoryController).getAllTransactionHistory(),
  ]);
}

const HomeContent = observer(function HomeContent({ onShowHistory }: { onShowHistory: () => void }) {
  // Stands before the early return below, as a hook must, and starts the loading that the return
  // waits for.
  useFresh(fetchInitialData);
  const { features, general, hasFailed, tryAgain } = find(FeatureManagerProvider);
  const refresh = () => {
    // What is said of earlier payments must not be older than the list below.
    void carryOn();
    // The promise is handed back so that PullToRefresh can tell when the reading ends. carryOn is
    // not waited for and may end later.
    return fetchInitialData();
  };
  // Only the missing features hold back the page. Once they are there, a later failure leaves it
  // standing, and balance, requests and transactions tell of their own failures in their sections.
  if (!features) return hasFailed ? <NotLoaded what="services" onRetry={tryAgain} /> : <LoadingView />;
  // The wide padding at the bottom lets the last section scroll clear of the dashboard's bar,
  // which floats over the page.
  return (
    <PullToRefresh onRefresh={refresh} className="space-y-5 px-4 pb-28">
      <BalanceWithFeaturedView />
      <OpenMovesNote />
      <PendingMoneyRequestSection />
      <section className="grid grid-cols-3 gap-3">
        {general.map((feature) => (
          <FeatureCell key={feature.id} feature={feature} onCard />
        ))}
      </section>
      <HomeZelvoPaySlider banners={find(ZPayGlobalController).bannerList} />
      <RecentTransactionWidget onShowAll={onShowHistory} />
    </PullToRefresh>
  );
});
