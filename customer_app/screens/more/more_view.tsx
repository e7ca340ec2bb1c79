import { observer } from "mobx-react-lite";
import { toNonNullDouble } from "toolkit/model.ts";
import { Button } from "toolkit/ui/button.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import addressIcon from "../../assets/images/more_address.svg";
import creditIcon from "../../assets/images/more_credit.svg";
import documentIcon from "../../assets/images/more_document.svg";
import helpIcon from "../../assets/images/more_help.svg";
import offerIcon from "../../assets/images/more_offer.svg";
import privacyIcon from "../../assets/images/more_privacy.svg";
import profileIcon from "../../assets/images/more_profile.svg";
import promoIcon from "../../assets/images/more_promo.svg";
import referIcon from "../../assets/images/more_refer.svg";
import requestIcon from "../../assets/images/more_request.svg";
import termsIcon from "../../assets/images/more_terms.svg";
import star from "../../assets/images/review_star_new.svg";
import type { Profile } from "../../models/profile_response.ts";
import { EventBusUtils, GuestLoginInfo, HomeRefresh } from "../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { GuestUserLoginManager } from "../../utils/guest_user_login_manager.tsx";
import { NumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { logout, storeProfile } from "../../utils/sign_in.ts";
import { ColorUtils } from "../../utils/style/color_utils.tsx";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { InitView } from "../init_view.tsx";
import type { MoreInterface } from "./more_interface.ts";
import { MorePresenter } from "./more_presenter.tsx";

class MoreViewState implements MoreInterface, ViewState {
  picture = "";
  userName = "";
  phone = "";
  /** As stored; empty when the customer has none. */
  rating = "";
  version = "";
  isLoading = false;
  /** Until the store has been read the menu looks as it does for a customer. */
  isLoggedIn = true;
  readonly presenter: MorePresenter;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    this.presenter = new MorePresenter(this, () => void this.readProfileData());
    observeState(this);
  }

  initState(): void {
    this.context.whenGone(EventBusUtils.getInstance().on(GuestLoginInfo, this.onGuestLogin));
    EventsTracker.setLogForMoreLanding();
    void this.readProfileData();
    void this.presenter.getVersion();
  }

  private onGuestLogin({ isTrue }: GuestLoginInfo): void {
    void this.readProfileData();
    if (!isTrue) return;
    void this.presenter.getProfile();
    EventBusUtils.getInstance().fire(new HomeRefresh(true));
  }

  private async readProfileData(): Promise<void> {
    const isLoggedIn = await SharedPreference.isLoggedIn();
    const read = async (key: string) => (await SharedPreference.getValue(key)) ?? "";
    const picture = await read("profile_picture");
    const userName = await read("user_name");
    const phone = await read("phone");
    const rating = await read("user_rating");
    Object.assign(this, { isLoggedIn, picture, userName, phone, rating });
  }

  /** A customer without a rating yet counts as a good one. */
  get ratingText(): string {
    return this.rating && NumberFormatterUtil.currencyFormatterWithDecimal(toNonNullDouble(this.rating) || 5);
  }

  async onProfileSuccess(profile: Profile): Promise<void> {
    await storeProfile(profile);
    await this.readProfileData();
  }

  onVersionSuccess(version: string): void {
    this.version = `V. ${version}`;
  }

  logIn(): void {
    const onLoading = (isLoading: boolean) => {
      this.isLoading = isLoading;
      void this.readProfileData();
    };
    void GuestUserLoginManager.instance.showDialog({ onLoading });
  }

  logOut(): void {
    void CommonModalBottomSheetUtils.showDialogue({
      title: "Confirm logout",
      message: "Are you sure you want to logout?",
      buttonText: "Logout",
      bottomButtonText: "Not Now",
      onTapBottomButton: (close) => close(),
      action: async () => {
        await logout();
        this.context.navigator.replaceAll(<InitView />);
      },
    });
  }
}

/** The Menu tab. */
export const MoreView = observer(function MoreView() {
  const state = useViewState((context) => new MoreViewState(context));
  const { presenter } = state;
  return (
    <div className="pt-safe relative h-full bg-white">
      <main className="h-full space-y-4 overflow-y-auto px-4 pt-5 pb-6">
        <ProfileHeader state={state} />
        <Section title="Account">
          <Row icon={profileIcon} text="Your Profile" onTap={presenter.goToProfile} />
          <Row icon={creditIcon} text="Zelvo Credit" onTap={presenter.goToCreditSummary} />
          <Row icon={addressIcon} text="Saved Addresses" onTap={presenter.goToAddresses} />
        </Section>
        <Section title="Orders">
          <Row icon={requestIcon} text="Service Requests" onTap={presenter.goToRequestList} />
          <Row icon={documentIcon} text="Orders" onTap={presenter.goToOrderList} />
        </Section>
        <Section title="Offers">
          <Row icon={promoIcon} text="Promo Codes" onTap={presenter.goToPromos} />
          <Row icon={referIcon} text="Refer & Get Discount" onTap={presenter.goToReferral} />
          <Row icon={offerIcon} text="Offers" onTap={presenter.goToOffers} />
        </Section>
        <Section title="Help & Settings">
          <Row icon={helpIcon} text="Help" onTap={presenter.goToHelp} />
          <Row icon={termsIcon} text="Terms & Conditions" onTap={presenter.goToTerms} />
          <Row icon={privacyIcon} text="Privacy Policy" onTap={presenter.goToPolicy} />
        </Section>
        {state.isLoggedIn && (
          <Button kind="outlined" onTap={state.logOut}>
            Log out
          </Button>
        )}
        <p className="h-4 text-center text-xs text-ink-muted">{state.version}</p>
      </main>
      {state.isLoading && <LoadingViewTransparent isVisible />}
    </div>
  );
});

const ring = { background: `conic-gradient(${ColorUtils.mixProfileGradient.join()})` };

const ProfileHeader = observer(function ProfileHeader({ state }: { state: MoreViewState }) {
  const avatar = (
    <span className="flex size-[78.5px] shrink-0 items-center justify-center rounded-full" style={ring}>
      <span className="overflow-hidden rounded-full bg-white">
        {ImageViewerUtil.showNetworkImage(state.picture, 75, 75, { isUser: true })}
      </span>
    </span>
  );
  const name = "line-clamp-2 text-lg/6 font-semibold text-ink";
  if (!state.isLoggedIn) {
    return (
      <header className="flex items-center gap-4">
        {avatar}
        <div>
          <p className={name}>Guest User</p>
          <TextLink className="text-sm" onTap={state.logIn}>
            Login Here
          </TextLink>
        </div>
      </header>
    );
  }
  return (
    <button
      type="button"
      aria-label={`${state.userName}, open your profile`}
      className="flex w-full items-center gap-4 text-left active:opacity-70"
      onClick={state.presenter.goToProfile}
    >
      {avatar}
      <span className="min-w-0">
        <span className={name}>{state.userName}</span>
        {state.phone.trim() && <span className="mt-1 block text-sm text-ink-soft">{state.phone}</span>}
        {state.ratingText && (
          <span className="mt-1 flex items-center gap-1 text-sm font-medium text-ink">
            <img src={star} alt="Rating" className="size-4" />
            {state.ratingText}
          </span>
        )}
      </span>
    </button>
  );
});

function Section({ title, children }: { title: string; children: React.ReactNode }) {
  return (
    <section className="overflow-hidden rounded-2xl border border-line">
      <h2 className="px-4 pt-4 pb-1.5 font-semibold text-ink">{title}</h2>
      <div className="divide-y divide-line">{children}</div>
    </section>
  );
}

function Row({ icon, text, onTap }: { icon: string; text: string; onTap: () => void }) {
  return (
    <button type="button" className="flex h-13 w-full items-center gap-3 px-4 text-left text-sm active:bg-surface" onClick={onTap}>
      <img src={icon} alt="" width={20} height={20} />
      <span className="flex-1 text-ink-soft">{text}</span>
      <RowArrow />
    </button>
  );
}
