import { makeAutoObservable, observableRef } from "mobx";
import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyOffers from "../../../assets/images/empty_offers.png";
import type { Offers } from "../../../models/offer_list_response.ts";
import { EventBusUtils, GuestLoginInfo } from "../../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../../widgets/customer_content.tsx";
import { CommonNoDataFoundView } from "../../../widgets/common_no_data_found_view.tsx";
import { LandingView } from "../../screens.tsx";
import { OfferCard } from "./offer_card.tsx";
import type { OfferListInterface } from "./offer_list_interface.ts";
import { OfferListPresenter } from "./offer_list_presenter.tsx";

const offersTab = 1;

export interface OfferListViewProps {
  /** Who opened it. From the home it has no bar of its own. */
  from?: string;
}

class OfferListViewState implements ViewState, OfferListInterface {
  readonly content = new CustomerContent();
  readonly showLoader = this.content.showLoader;
  readonly noInternet = this.content.noInternet;
  readonly onGuestUser = this.content.onGuestUser;
  offers: Offers[] = [];
  readonly presenter = new OfferListPresenter(this);
  private readonly context: ViewContext;
  private readonly from: string | undefined;

  constructor(context: ViewContext, { from }: OfferListViewProps) {
    this.context = context;
    this.from = from;
    makeAutoObservable<this, "context" | "from">(
      this,
      { context: false, from: false, presenter: false, offers: observableRef },
      { autoBind: true },
    );
  }

  initState(): void {
    const load = () => void this.presenter.getOffers();
    this.context.whenGone(EventBusUtils.getInstance().on(GuestLoginInfo, ({ isTrue }) => isTrue && load()));
    EventsTracker.setLogForOfferListLanding({ medium: this.from });
    load();
  }

  onOfferListSuccess(offers: Offers[]): void {
    this.offers = offers;
    this.content.onSuccess(offers.length > 0);
  }

  onOfferListError(): void {
    this.content.onError();
  }
}

/** What the marketplace offers the customer here. */
export const OfferListView = observer(function OfferListView(props: OfferListViewProps) {
  const { entry } = useEntry();
  const state = useViewState((context) => new OfferListViewState(context, props));
  const isFromHome = props.from === "from Home";
  const isTab = isFromHome && entry.name !== "offer-list";
  const body = <Body state={state} isTab={isTab} />;
  if (isTab) return <div className="h-full overflow-y-auto">{body}</div>;
  return <Page appBar={!isFromHome && CommonAppBar.getAppBar("Offers For You")}>{body}</Page>;
});

const Body = observer(function Body({ state, isTab }: { state: OfferListViewState; isTab: boolean }) {
  return (
    <CustomerContentView
      content={state.content}
      again={isTab ? <LandingView initialIndex={offersTab} /> : <OfferListView />}
      empty={
        <CommonNoDataFoundView
          image={emptyOffers}
          imageWidth={200}
          imageHeight={200}
          title="No offers available "
          subtitle="Currently you don’t have any offers. Come back later for exciting offers."
        />
      }
    >
      {() => (
        <div className="grid grid-cols-2 gap-4 p-4">
          {state.offers.map((offer, at) => (
            <OfferCard key={offer.id ?? at} offer={offer} onTap={() => state.presenter.goToDetails(offer.id)} />
          ))}
        </div>
      )}
    </CustomerContentView>
  );
});
