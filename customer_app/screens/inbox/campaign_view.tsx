/*
 * Shows the campaigns as a scrolling list of cards and opens what a tapped card points to. The
 * state class gives the presenter's load to a CustomerContent and starts it in initState, and
 * CustomerContentView draws the cards or the empty picture from it. A tap comes back to open,
 * which looks up the category of a service first and then leaves the navigation to
 * HomeSettingsRouting.
 */
import { isUnknown } from "toolkit/answer.ts";
import { toast } from "toolkit/messages.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPicture from "../../assets/images/empty_campaign.svg";
import type { Campaign } from "../../models/campaign_response.ts";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { HomeSettingsRouting } from "../home/home_settings_routing.tsx";
import { CampaignPresenter } from "./campaign_presenter.ts";

class CampaignViewState implements ViewState {
  readonly content: CustomerContent<Campaign[]>;
  private readonly context: ViewContext;
  private readonly presenter = new CampaignPresenter();

  constructor(context: ViewContext) {
    this.context = context;
    this.content = new CustomerContent(context, () => this.presenter.getCampaigns(), { isForGuests: true });
  }

  initState(): void {
    this.content.start();
  }

  async open({ type, typeId, targetLink }: Campaign): Promise<void> {
    // Nulls become undefined and the id becomes text: a typeId of 42 gives "42", and 0 gives "0"
    // rather than being taken for absent.
    const item = { target_type: type ?? undefined, target_id: typeId?.toString(), link: targetLink ?? undefined };
    // Only a service with an id needs the category request. Everything else is routed at once.
    if (type !== "service" || typeId === null) return HomeSettingsRouting.onHomeSettingsItemClick(item);
    const reply = await this.context.whileReading("Please wait...", () => this.presenter.getCategoryId(typeId));
    // A failure that isUnknown accepts ends here with its message, and the customer can tap again.
    // Other failures go on with category_id undefined, the same as a service without a category.
    // With category 7, service 42 is routed with target_id "42" and category_id "7".
    if (!reply.ok && isUnknown(reply)) return toast.show(reply.message);
    // Without a category it isn't to be had any more, which its screen says.
    await HomeSettingsRouting.onHomeSettingsItemClick({ ...item, category_id: reply.ok ? reply.data?.toString() : undefined });
  }
}

export function CampaignView() {
  const state = useViewState((context) => new CampaignViewState(context));
  // A card is keyed by the campaign's id, or by its position when it has none.
  return (
    <CustomerContentView
      content={state.content}
      empty={
        <CommonNoDataFoundView
          title="Look out for exciting campaigns here!"
          subtitle="Currently there are no available campaigns for you."
          image={emptyPicture}
        />
      }
    >
      {(campaigns) => (
        <div className="h-full space-y-4 overflow-y-auto p-4 pb-6">
          {campaigns.map((campaign, at) => (
            <CampaignCard key={campaign.id ?? at} campaign={campaign} onOpen={() => void state.open(campaign)} />
          ))}
        </div>
      )}
    </CustomerContentView>
  );
}

function CampaignCard({ campaign, onOpen }: { campaign: Campaign; onOpen: () => void }) {
  const { type, title, shortDescription, appBanner } = campaign;
  // A campaign of type "none" leads nowhere, so its card has no button. A missing type isn't
  // "none" and still gets one.
  return (
    <article className="overflow-hidden rounded-2xl border border-line">
      <div className="aspect-[2/1]">{ImageViewerUtil.showNetworkImage(appBanner, "100%", "100%")}</div>
      <div className="p-4">
        <h2 className="font-semibold text-ink">{title}</h2>
        <p className="mt-1 text-sm/[1.5] text-ink-soft">{shortDescription}</p>
        {type !== "none" && (
          <Button className="mt-4" onTap={onOpen}>
            View Details
          </Button>
        )}
      </div>
    </article>
  );
}
