import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../assets/images/empty_campaign.svg";
import type { Campaign } from "../../models/campaign_response.ts";
import { EventBusUtils, GuestLoginInfo } from "../../utils/event_bus_utils.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { HomeSettingsRouting } from "../home/home_settings_routing.tsx";
import { InboxView } from "../screens.tsx";
import type { CampaignInterface } from "./campaign_interface.ts";
import { CampaignPresenter } from "./campaign_presenter.ts";

class CampaignViewState implements CampaignInterface, ViewState {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  campaigns: Campaign[] = [];
  private readonly context: ViewContext;
  private readonly presenter = new CampaignPresenter(this);

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  initState(): void {
    this.context.whenGone(
      EventBusUtils.getInstance().on(GuestLoginInfo, ({ isTrue }) => {
        if (isTrue) void this.presenter.getCampaigns();
      }),
    );
    void this.presenter.getCampaigns();
  }

  noInternet(): void {
    this.screenState = ScreenStates.NO_INTERNET;
  }

  onCampaignError(): void {
    this.screenState = ScreenStates.ON_ERROR;
  }

  onCampaignSuccess(campaigns: Campaign[]): void {
    this.campaigns = campaigns;
    this.screenState = campaigns.length ? ScreenStates.HAS_DATA : ScreenStates.NO_DATA;
  }
}

export const CampaignView = observer(function CampaignView() {
  const state = useViewState((context) => new CampaignViewState(context));
  switch (state.screenState) {
    case ScreenStates.HAS_DATA:
      return (
        <div className="h-full space-y-4 overflow-y-auto p-4 pb-6">
          {state.campaigns.map((campaign, at) => (
            <CampaignCard key={campaign.id ?? at} campaign={campaign} />
          ))}
        </div>
      );
    case ScreenStates.NO_DATA:
    case ScreenStates.ON_ERROR:
      return (
        <CommonNoDataFoundView
          title="Look out for exciting campaigns here!"
          subtitle="Currently there are no available campaigns for you."
          image={emptyPicture}
          imageWidth={200}
          imageHeight={200}
        />
      );
    case ScreenStates.NO_INTERNET:
      return <NoInternetView screen={<InboxView />} />;
    default:
      return <LoadingView />;
  }
});

function CampaignCard({ campaign }: { campaign: Campaign }) {
  const { type, typeId, targetLink, title, shortDescription, appBanner } = campaign;
  const open = () =>
    void HomeSettingsRouting.onHomeSettingsItemClick({
      target_type: type ?? undefined,
      target_id: typeId === null ? undefined : String(typeId),
      link: targetLink ?? undefined,
    });
  return (
    <article className="overflow-hidden rounded-2xl border border-line">
      <div className="aspect-[2/1]">{ImageViewerUtil.showNetworkImage(appBanner, "100%", "100%")}</div>
      <div className="p-4">
        <h2 className="font-semibold text-ink">{title}</h2>
        <p className="mt-1 text-sm/[1.5] text-ink-soft">{shortDescription}</p>
        {type !== "none" && (
          <Button className="mt-4" onTap={open}>
            View Details
          </Button>
        )}
      </div>
    </article>
  );
}
