import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { BackIcon } from "toolkit/ui/icons.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { PullToRefresh } from "toolkit/ui/pull_to_refresh.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { NotLoaded } from "../../global_widget/not_loaded.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { goBackToServicePage } from "../../utils/navigation_util.tsx";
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

class ZpayHomeViewState implements ViewState {
  isLoading = true;
  private readonly login = find(ZPayGlobalController);
  private readonly offer = find(FeatureManagerProvider);

  constructor(context: ViewContext) {
    // What the service offers may have changed while another screen lay over this one.
    context.watchTop((onTop) => {
      if (onTop && this.offer.features && this.login.hasWalletAccess) void this.offer.initializeFeatureManager();
    });
    observeState(this);
  }

  initState(): void {
    void this.fetchInitialData();
  }

  async fetchInitialData(): Promise<void> {
    await this.loadFeatures();
    if (!this.login.hasWalletAccess) return;
    void find(TransactionHistoryController).getAllTransactionHistory();
    void find(RequestHistoryProvider).getInitialData();
  }

  async loadFeatures(): Promise<void> {
    if (this.login.hasWalletAccess) {
      this.isLoading = true;
      await this.offer.initializeFeatureManager();
    }
    this.isLoading = false;
  }
}

interface ZpayHomeViewProps {
  /** The dashboard, over which the login runs. */
  place: ViewContext;
  onShowHistory: () => void;
}

export const ZpayHomeView = observer(function ZpayHomeView({ place, onShowHistory }: ZpayHomeViewProps) {
  const state = useViewState((context) => new ZpayHomeViewState(context));
  const { hasWalletAccess, isPageLoading } = find(ZPayGlobalController);
  const { features } = find(FeatureManagerProvider);
  let content: ReactNode = <HomeContent onRefresh={state.fetchInitialData} onShowHistory={onShowHistory} />;
  if (!hasWalletAccess) content = <HomeRegisterZelvoPay place={place} onRegistered={state.fetchInitialData} />;
  else if (!features) {
    content = <NotLoaded what="services" onRetry={() => void state.loadFeatures()} />;
  }
  const isBusy = isPageLoading || (state.isLoading && !features);
  return (
    <div className="pt-safe flex h-full flex-col bg-linear-to-b from-primary/15 to-surface-strong to-40%">
      <HomeBar />
      <main className="relative min-h-0 flex-1">{isBusy ? <LoadingView /> : content}</main>
    </div>
  );
});

const HomeBar = observer(function HomeBar() {
  const { isWalletLoggedIn, userAppConfig } = find(ZPayGlobalController);
  return (
    <header className="flex h-14 shrink-0 items-center gap-1 px-2">
      <IconButton label="Back" onTap={goBackToServicePage}>
        <BackIcon />
      </IconButton>
      <h1 className="flex-1 text-xl font-bold text-primary">Zelvo Pay</h1>
      {isWalletLoggedIn && (
        <IconButton label="Account & Settings" onTap={ZPayHomeSettingsRouting.goToSettingsPage}>
          <UserProfileImage picture={userAppConfig.Selfi_Image} />
        </IconButton>
      )}
    </header>
  );
});

interface HomeContentProps {
  onRefresh: () => Promise<void>;
  onShowHistory: () => void;
}

const HomeContent = observer(function HomeContent({ onRefresh, onShowHistory }: HomeContentProps) {
  return (
    <PullToRefresh onRefresh={onRefresh} className="space-y-5 px-4 pb-28">
      <BalanceWithFeaturedView />
      <OpenMovesNote />
      <PendingMoneyRequestSection />
      <section className="grid grid-cols-3 gap-3">
        {find(FeatureManagerProvider).general.map((feature) => (
          <FeatureCell key={feature.id} feature={feature} onCard />
        ))}
      </section>
      <HomeZelvoPaySlider banners={find(ZPayGlobalController).bannerList} />
      <RecentTransactionWidget onShowAll={onShowHistory} />
    </PullToRefresh>
  );
});
