/*
 * Shows the offers as a two-column grid, or a placeholder when there are none. The view state owns
 * both the presenter and the content: starting the content asks the presenter for offers, and a
 * tap on a card goes back through the same presenter to the details. The frame around the grid
 * depends on who opened the view and on the navigator entry it stands in.
 */
import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyOffers from "../../../assets/images/empty_offers.svg";
import type { Offers } from "../../../models/offer_list_response.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../../widgets/customer_content.tsx";
import { CommonNoDataFoundView } from "../../../widgets/common_no_data_found_view.tsx";
import { OfferCard } from "./offer_card.tsx";
import { OfferListPresenter } from "./offer_list_presenter.tsx";

export interface OfferListViewProps {
  /** Who opened it. From the home it has no bar of its own. */
  from?: string;
}

class OfferListViewState implements ViewState {
  readonly presenter = new OfferListPresenter();
  readonly content: CustomerContent<Offers[]>;
  private readonly from: string | undefined;

  constructor(context: ViewContext, { from }: OfferListViewProps) {
    this.from = from;
    // Handed over as a function, so the request waits until the content calls it.
    this.content = new CustomerContent(context, () => this.presenter.getOffers());
  }

  initState(): void {
    // The landing is logged before loading starts, so it counts even when the offers fail to
    // arrive.
    EventsTracker.setLogForOfferListLanding({ medium: this.from });
    this.content.start();
  }
}

/** What the marketplace offers the customer here. */
export const OfferListView = observer(function OfferListView(props: OfferListViewProps) {
  const { entry } = useEntry();
  const state = useViewState((context) => new OfferListViewState(context, props));
  const isFromHome = props.from === "from Home";
  // Opened from the home but in an entry named `offer-list`, the list still gets a page, without a
  // bar. In another entry it is embedded and brings only its own scrolling box.
  const isTab = isFromHome && entry.name !== "offer-list";
  const body = <Body state={state} />;
  if (isTab) return <div className="h-full overflow-y-auto">{body}</div>;
  return <Page appBar={!isFromHome && CommonAppBar.getAppBar("Offers For You")}>{body}</Page>;
});

/**
 * Cards are keyed by the offer's id, or by their position where the id is missing.
 */
function Body({ state }: { state: OfferListViewState }) {
  return (
    <CustomerContentView
      content={state.content}
      empty={
        <CommonNoDataFoundView
          image={emptyOffers}
          title="No offers available "
          subtitle="Currently you don’t have any offers. Come back later for exciting offers."
        />
      }
    >
      {(offers) => (
        <div className="grid grid-cols-2 gap-4 p-4">
          {offers.map((offer, at) => (
            <OfferCard key={offer.id ?? at} offer={offer} onTap={() => state.presenter.goToDetails(offer.id)} />
          ))}
        </div>
      )}
    </CustomerContentView>
  );
}
