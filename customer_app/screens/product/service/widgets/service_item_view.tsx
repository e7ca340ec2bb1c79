/*
 * Renders one service of a list as a card with its price, its schedule and a control that adds it
 * to the cart. Each mounted card keeps one `ServiceItemViewState`, which holds the tap handlers,
 * the stepping and the time the card began. Adding and asking for a quotation both pass through
 * `whenScheduled`, so terms and schedule come before any change of the cart. Once the price model
 * has a cart quantity, `AddControl` swaps the button for a stepper.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { clock } from "toolkit/clock.ts";
import { follow } from "toolkit/follow.ts";
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import type { Service } from "../../../../models/service_list_response.ts";
import { CommonCalculation } from "../../../../utils/common_calculation.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { AddButton } from "../../../../widgets/add_button.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { changeQuantity, minQuantityOf, QuantityStepping } from "../../../orderjourney/change_quantity.ts";
import { OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";
import { isOptionsService } from "../../../orderjourney/price_calculation.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { OptionListView, ServiceDetailView } from "../../../screens.tsx";
import { logAddToCart, logLandingOnService, logUserAddsToCart } from "./cart_events.ts";
import { DiscountedPicture } from "./discounted_picture.tsx";
import { SelectedScheduleView } from "./selected_schedule_view.tsx";
import { ServiceStepper } from "./service_stepper.tsx";
import { ServicePriceView } from "./servie_price_view.tsx";

export interface ServiceItemViewProps {
  /** Where the list was opened from. */
  source: string;
  service: Service;
  /** A service without a price yet is in the cart now: the order goes on at once. */
  onQuotationAdded: () => void;
  onLoading: (isLoading: boolean) => void;
}

/**
 * Names this screen to the stepping, to `changeQuantity` and to the add-to-cart event. In that
 * event it is the source, while the `source` prop goes out as the medium.
 */
const screenName = "ServiceItemViewState";

/** The discount as the badges say it; empty while it takes nothing off. */
export function discountTextOf(service: Service): string {
  // A missing price model gives the empty text too.
  return service.priceModel?.discountPricesWithMinQty?.hasDiscount ? CommonCalculation.getDiscountText(service) : "";
}

/** The service's own page. */
export const detailOf = (service: Service, source: string) => (
  <ServiceDetailView
    source={source}
    categoryId={service.category_id!}
    serviceId={service.id!}
    serviceName={service.name}
    discountText={discountTextOf(service)}
    priceModel={service.priceModel}
    serviceWithPriceModel={service.serviceWithPriceModel}
  />
);

/**
 * Holds what must outlive a render: the start time, the stepping and handlers with a fixed
 * identity.
 */
class ServiceItemViewState {
  private readonly props: ServiceItemViewProps;
  /**
   * Taken when the card is first rendered, not at the tap, and used for the seconds spent before
   * adding.
   */
  private readonly startedAt = clock.nowMs();
  readonly stepping: QuantityStepping;

  constructor(props: ServiceItemViewProps) {
    // These stay the props of the first render. Handlers read them from here, so an instance
    // belongs to the service it was made with.
    this.props = props;
    this.stepping = new QuantityStepping(props.service, [], screenName);
  }

  openDetail = (): void => {
    const { source, service } = this.props;
    void NavigationUtil.goToNextScreen(detailOf(service, source), { routeName: "service-detail" });
  };

  /**
   * Adds nothing to the cart; the landing is logged before the screen changes.
   */
  openQuestions = (): void => {
    const { service } = this.props;
    logLandingOnService(service);
    void NavigationUtil.goToNextScreen(<OptionListView categoryId={service.category_id!} serviceId={service.id!} />, {
      routeName: "OptionListView",
    });
  };

  /**
   * Runs from the ADD button. Nothing is added or logged if no day and time gets chosen.
   */
  add = (): Promise<void> =>
    this.whenScheduled((service) => {
      // First: the events tell of the cart with the service in it.
      void this.addLeast();
      // The addition above isn't awaited, so the events see just what `changeQuantity` has done
      // before its first wait.
      EventsTracker.logForAddToCardFB({ event_name: `${service.category_name ?? ""} - ${service.name ?? ""}` });
      logLandingOnService(service);
      void logUserAddsToCart(service);
      const { source } = this.props;
      const { currentCategory } = ServiceDataManager.instance;
      // Milliseconds to seconds: a tap 12,500 ms after the first render gives 12.5.
      const secondsSpent = (clock.nowMs() - this.startedAt) / 1000;
      logAddToCart(service, { source: screenName, medium: source, secondsSpent, master: currentCategory });
    });

  /**
   * Unlike `add`, this logs before the cart changes and then waits for the addition.
   */
  getQuotation = (): Promise<void> =>
    this.whenScheduled(async (service) => {
      logLandingOnService(service);
      void logUserAddsToCart(service);
      await this.addLeast();
      // Has to follow the awaited addition, because the order goes on at once and needs the
      // service in the cart. If the addition fails, this isn't reached.
      this.props.onQuotationAdded();
    });

  /** Shows the terms, lets a day and time be chosen, and goes on only when both is done. */
  private async whenScheduled(goOn: (service: Service) => unknown): Promise<void> {
    const { service, onLoading } = this.props;
    // Awaited before loading is reported: if the terms check rejects, no loading state is left on
    // and `goOn` never runs.
    await ServiceDataManager.instance.checkTermsAndConditions(service);
    onLoading(true);
    // The callback ends the loading state in either case, before `goOn` starts. As `goOn` isn't
    // awaited, the promise given back can settle while the addition is still under way.
    await new OrderJourneyManager(onLoading).scheduleCheckFromService((isChosen) => {
      onLoading(false);
      if (isChosen) void goOn(service);
    }, service);
  }

  /**
   * Starts with the smallest quantity that may be ordered rather than with one. The empty list
   * matches the one given to the stepping, so button and stepper speak of the same entry.
   */
  private addLeast(): Promise<void> {
    const { service } = this.props;
    return changeQuantity(service, [], minQuantityOf(service), { fallback: 0, source: screenName });
  }
}

/** One service of a list: what it costs, when it comes, and how many are in the cart. */
export const ServiceItemView = observer(function ServiceItemView(props: ServiceItemViewProps) {
  // The initializer runs once per mounted card, which keeps the start time and the stepping across
  // renders.
  const [state] = useState(() => new ServiceItemViewState(props));
  const { service, onLoading } = props;
  const { name, app_thumb, features, start_price, priceModel } = follow(service);
  // Any line puts the dot on the picture, and the first one lends its schedule to the view below.
  const lines = CartDataManager.instance.getCartListFromServiceId(service.id);
  const discount = discountTextOf(service);

  return (
    <article
      aria-label={name}
      className="mx-4 rounded-2xl border border-line bg-white px-3 [contain-intrinsic-size:auto_152px] [content-visibility:auto]"
    >
      <BaseInkWell className="w-full" onTap={state.openDetail}>
        <span className="flex gap-3 py-3">
          <span className="relative shrink-0">
            <DiscountedPicture address={app_thumb} discount={discount} />
            {lines.length > 0 && (
              <span className="absolute -top-1 -right-1 size-3 rounded-full border border-white bg-danger" role="img" aria-label="In the cart" />
            )}
          </span>
          <span className="min-w-0 flex-1">
            <span className="line-clamp-2 text-sm/[1.45] font-medium text-ink">{name}</span>
            {service.is_inspection_service !== 1 && (
              <span className="mt-0.5 block">
                <ServicePriceView priceModel={priceModel} startPrice={start_price} />
              </span>
            )}
            {features.slice(0, 2).map((feature) => (
              <Bullet key={feature} text={feature} />
            ))}
          </span>
          <span className="self-center text-ink-muted">
            <ChevronRightIcon size={16} />
          </span>
        </span>
      </BaseInkWell>
      <div className="flex items-center justify-between gap-3 border-t border-dashed border-line-strong py-2.5">
        <SelectedScheduleView service={service} cartInfo={lines[0]} placement="fromServiceList" onLoading={onLoading} />
        <AddControl state={state} service={service} />
      </div>
    </article>
  );
});

export function Bullet({ text }: { text: string }) {
  return (
    <span className="mt-1 flex items-start gap-1.5 text-xs/[1.35] text-ink-soft">
      <span className="mt-1.5 size-1 shrink-0 rounded-full bg-line-strong" />
      {text}
    </span>
  );
}

/**
 * The order of the cases matters: a quantity in the cart wins over everything, then open
 * questions, then a quotation, and ADD is what remains.
 */
function AddControl({ state, service }: { state: ServiceItemViewState; service: Service }) {
  const { priceModel } = service;
  // Zero and undefined both fall through to the buttons; a quantity of 2 shows the stepper, even
  // for a service with options.
  if (priceModel?.cartQty) return <ServiceStepper service={service} quantity={priceModel.cartQty} stepping={state.stepping} />;
  // A service with options that can already be added skips its questions here and gets one of the
  // buttons below.
  if (isOptionsService(service) && !priceModel?.canAdd) return <AddButton text="Next" onTap={state.openQuestions} />;
  // An inspection service shows no price on the card either, so it asks for a quotation.
  if (service.is_inspection_service === 1) return <AddButton text="Get Quotation" onTap={() => void state.getQuotation()} />;
  return <AddButton text="ADD" onTap={() => void state.add()} />;
}
