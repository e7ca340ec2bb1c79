/*
 * Runs the last step of renting a car: it shows the trip, contact, promotion and bill, and turns
 * one tap into a booking followed by the payment page. CarRentalCheckoutState does the work and
 * the view draws it. Trip, schedule, promotion and bill live in the shared CarRentalDataManager,
 * so what a sheet or an earlier page changes there is what this page reads. Placing an order is a
 * loop: settle what an earlier attempt may have left, agree on the present price, send the order,
 * and go round again when the answer is lost or a refusal comes back. That order of steps must
 * stay, because it prevents a second booking and an unseen price.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { taka } from "toolkit/amounts.ts";
import { soon } from "toolkit/ask_again.ts";
import { clock } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { realText } from "toolkit/model.ts";
import { undisturbed } from "toolkit/unfinished.ts";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { PencilIcon } from "toolkit/ui/icons.tsx";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import contactIcon from "../../../assets/images/checkout_order_for_name.svg";
import { settleEarlier } from "../../../deeds/earlier_orders.tsx";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import type { Orders } from "../../../models/order_response.ts";
import { whyRefused } from "../../../repository/reply.ts";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { goToTerms } from "../../../utils/legal_pages.tsx";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { carRentalBill } from "../../../widgets/bills_data.ts";
import { BillsView } from "../../../widgets/bills_view.tsx";
import { takesNewPrice } from "../../../widgets/new_price.tsx";
import { EndMark } from "../../../widgets/end_mark.tsx";
import { PromoCodeSheet } from "../../../widgets/promo_code_sheet.tsx";
import { ScheduleCard } from "../../../widgets/schedule_card.tsx";
import { PromoCard } from "../../checkout/custom_painter/promo_card.tsx";
import { CarSelectView, OrderPaymentView } from "../../screens.tsx";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";
import { chooseTripTime, isTripMissed } from "../order_journey_manager/trip_time.tsx";
import { leavesCity, TripSummary } from "../widgets/trip_summary.tsx";
import { TripStops } from "../widgets/trip_stops.tsx";
import { CarRentalCheckoutPresenter, type PlacedCarRental, type Trip } from "./car_rental_checkout_presenter.ts";
import { TripPromoSheet } from "./trip_promo_sheet.tsx";

export class CarRentalCheckoutState implements ViewState {
  contactName = "";
  contactMobile = "";
  /**
   * Fixed when the state is created; logOrder subtracts it to tell how long the customer stayed on
   * the page.
   */
  private readonly landedAt = clock.nowMs();
  private readonly context: ViewContext;
  private readonly presenter = new CarRentalCheckoutPresenter();

  constructor(context: ViewContext) {
    this.context = context;
    // Handlers such as apply and changeAddress are handed over without an arrow function, so they
    // count on staying bound to this object.
    observeState(this);
    const selection = CarRentalDataManager.instance;
    // Promotions left in the shared selection by another trip would otherwise still be there when
    // this one takes none. Both fields go together: the list, and the choice made from it.
    if (!selection.takesPromotions) Object.assign(selection, { validPromotions: [], selectedPromotion: undefined });
  }

  async initState(): Promise<void> {
    // The orders that exist already are asked for at landing, ahead of any tap on the order
    // button. Landing is logged before the first await too, so it doesn't depend on how long the
    // stored contact takes to read.
    this.presenter.readOrdersBefore();
    this.logLanding();
    // Name and phone come from what the device has stored. Where nothing is stored the text stays
    // empty, and the page still works.
    this.contactName = (await SharedPreference.getValue("user_name")) ?? "";
    this.contactMobile = (await SharedPreference.getValue("phone")) ?? "";
  }

  get schedule() {
    // Looked up by category at each read, so a time chosen in the sheet shows here without being
    // copied.
    return CarRentalDataManager.instance.scheduleOf(this.presenter.categoryId);
  }

  changeSchedule(): Promise<void> {
    return chooseTripTime(this.context);
  }

  changeAddress(): void {
    // The address isn't edited here: the pages above the home page are dropped, and the customer
    // chooses again where the trip began.
    NavigationUtil.popUntil("CarRentalHomeView");
  }

  async choosePromo(): Promise<void> {
    const chosen = await this.context.show("sheet", <TripPromoSheet />);
    // The sheet closes with "new", a promotion, or nothing when it is dismissed. "new" has to be
    // tested first: it is truthy as well, and the cast below would store the text as if it were a
    // promotion.
    if (chosen === "new") await this.enterCode();
    else if (chosen) this.selectPromotion(chosen as ValidPromotions);
  }

  private async enterCode(): Promise<void> {
    // What the sheet closes with isn't needed, since apply has already selected the promotion by
    // then.
    await this.context.show("sheet", <PromoCodeSheet title="Add new promo" onApply={this.apply} />);
  }

  /** Gives what is wrong with the code, if anything is: an empty text when the customer turns back before anybody knows. */
  private async apply(code: string): Promise<string | undefined> {
    // The three results differ for the sheet: undefined means the code was taken, "" means the
    // customer left before the answer, and any other text is the message to show.
    const reply = await this.unlessLeft(this.presenter.applyPromo(code));
    if (!reply) return "";
    if (!reply.ok) return reply.message;
    if (reply.data) this.selectPromotion(reply.data);
    return undefined;
  }

  selectPromotion(promotion?: ValidPromotions): void {
    // Called without an argument it removes the choice, which is how the promo card's remove
    // button uses it.
    CarRentalDataManager.instance.selectedPromotion = promotion;
  }

  /** However often the button is tapped, and whatever answer gets lost, there is one order. */
  async placeOrder(): Promise<void> {
    const { context } = this;
    // Read at the tap, before anything is awaited: its total is the price that later offers are
    // compared with.
    const trip = this.presenter.confirmed;
    // Comes before the loader and before any request, so a missed trip time costs neither a price
    // check nor a booking.
    if (isTripMissed(context)) return;
    // Whoever left now wouldn't see the order arrive, and would place another.
    const placed = await undisturbed(() => context.navigator.whileLoading("Please wait...", () => this.book(trip)), context);
    // Nothing came of it when this is undefined, and the customer stays on this page.
    if (placed) this.navigateToPaymentPage(placed);
  }

  /** Nothing when the car isn't booked, or the customer doesn't want to wait until somebody knows. */
  private async book(confirmed: Trip): Promise<PlacedCarRental | undefined> {
    let refusal: string | undefined;
    // The loop has no condition because it ends only by a return. Say 2500 was shown and the order
    // is refused. The next round asks for the price again: at 2700 the customer is asked, and a
    // yes sends the order with 2700; at 2500 nothing has changed, so the refusal is shown and the
    // loop ends.
    for (let trip = confirmed; ; ) {
      // Belongs at the top of every round, not just the first. After a lost answer the booking may
      // exist, and it must be found before another is sent.
      const earlier = await settleEarlier(this.context, trip.ordering);
      // Anything but "none" ends the attempt: orders that were found count as the result, and an
      // empty answer is passed on as nothing booked.
      if (earlier !== "none") return earlier && asPlaced(earlier);
      const agreed = await this.agreeOnOffer(trip, refusal);
      if (!agreed) return undefined;
      // From here on the agreed trip replaces the confirmed one, so a later round compares with
      // the price that was accepted last, not with the first one.
      trip = agreed;
      // Logged once per attempt, and only after the price is agreed; giving up earlier leaves no
      // trace in the order events.
      this.logOrder();
      const placed = await this.presenter.placeOrder(trip);
      // Only a lost answer or a refusal leads to another round. A booking is returned, and so is
      // undefined.
      if (placed !== "lost" && !(placed && "refusal" in placed)) return placed;
      // A lost answer clears the refusal of the round before. Otherwise the next price check would
      // treat an unchanged price as a reason to stop, though this time nobody refused anything.
      refusal = placed === "lost" ? undefined : placed.refusal;
    }
  }

  /**
   * What is shown as the price is what will be paid. Gives the trip as it can be booked, if the customer wants it so. After a
   * refusal something must have changed, or the same would be refused again.
   */
  private async agreeOnOffer(trip: Trip, refusal?: string): Promise<Trip | undefined> {
    // Whoever was refused waits to hear so.
    const now = await this.presenter.offerNow(trip, refusal === undefined ? this.unlessLeft : soon);
    // No answer about the price means no booking. A refusal from the round before is still told,
    // since it is the real reason why the order failed.
    if (!now) return void (refusal && toast.show(refusal));
    // The refusal takes precedence over the failed price check, for the same reason.
    if (!now.ok) return void toast.show(refusal ?? whyRefused(now, "Your car isn’t booked: we couldn’t check its price. Please try again."));
    // An answer that succeeded but holds no trip means that the car is no longer offered for it.
    if (!now.data) return void this.offerOtherCars();
    const { total, promotion } = now.data;
    // With an equal total the present offer is returned rather than the old trip, so whatever else
    // is new in it gets booked. After a refusal the same total ends the attempt with the message
    // instead.
    if (total === trip.total) return refusal === undefined ? now.data : void toast.show(refusal);
    // Given only when the trip had a promotion and the offer has none; for any other change of
    // price the question comes without a reason.
    const reason = trip.promotion && !promotion ? `Promo ${trip.promotion.code} no longer applies.` : undefined;
    // Both a higher and a lower total are put to the customer. Turning it down gives undefined,
    // which ends the booking in book.
    return (await takesNewPrice(this.context, { shown: trip.total, now: total, reason })) ? now.data : undefined;
  }

  /** For a mere question while everything is covered: a way back gives up waiting for it. */
  private unlessLeft<T>(answer: Promise<T>): Promise<T | undefined> {
    // Gives undefined when the customer goes back first, so callers have to treat a missing answer
    // as having left.
    return this.context.navigator.unlessLeft(() => answer);
  }

  private async offerOtherCars(): Promise<void> {
    const sheet = (
      <MessageSheet
        title="This car can’t be had any more"
        message="It isn’t offered for your trip now, and isn’t booked."
        buttonText="Choose another car"
        action={(close) => close(true)}
      />
    );
    // Only the button closes the sheet with true. Dismissing it leaves the customer on the
    // checkout, with nothing booked.
    if (!(await this.context.show("sheet", sheet))) return;
    // The pages down to the home page go first, so that back from the new car list leads there and
    // not to a checkout for a car that can't be had.
    NavigationUtil.popUntil("CarRentalHomeView");
    void NavigationUtil.goToNextScreen(<CarSelectView />);
  }

  private navigateToPaymentPage({ jobId, orderCode, orderId }: PlacedCarRental): void {
    // The payment page takes lists, so the single rental is wrapped in lists of one, with null in
    // place of a code that is missing.
    const screen = (
      <OrderPaymentView
        from="car-rental"
        jobIds={[jobId ?? null]}
        orderCodes={[orderCode ?? null]}
        orderIds={[orderId ?? null]}
        categoryIds={[this.presenter.categoryId ?? null]}
        shownTotal={this.presenter.confirmed.total}
      />
    );
    void NavigationUtil.goToNextScreen(screen, { routeName: "OrderPaymentView" });
  }

  private get itemPrice(): number {
    // 0 until there is a bill, so the events carry a number in any case.
    return CarRentalDataManager.instance.billData?.itemPrice ?? 0;
  }

  private get cartContent() {
    // The rental is told to the trackers as a cart with one item. The "0" stands in only for
    // undefined, as defaults in destructuring do, while the name also falls back on null.
    const { serviceIds = "0", serviceModel } = CarRentalDataManager.instance;
    return [{ id: serviceIds, name: serviceModel?.name ?? "Car Rental", item_price: realText(this.itemPrice), quantity: "1" }];
  }

  private logLanding(): void {
    const { serviceModel: trip, chosenCar } = CarRentalDataManager.instance;
    const told = [trip?.categoryName, trip?.name, chosenCar?.name, trip?.pickUpAddress, trip?.destinationAddress];
    // Missing parts become empty texts and aren't left out, so each part keeps its position.
    // Without a destination, "Inside City", "Half Day", "Sedan" and "Gulshan" give "Inside City -
    // Half Day - Sedan - Gulshan - ".
    EventsTracker.logForCheckOutFB({ event_name: told.map((text) => text ?? "").join(" - "), value: this.itemPrice });
    EventsTracker.setLogForUserLandsOnCheckout({ contents: this.cartContent, item_count: 1, value: this.itemPrice });
  }

  private logOrder(): void {
    // Both are getters, read once here so that the two events below tell of the same cart and
    // price.
    const { cartContent: contents, itemPrice } = this;
    const { serviceModel } = CarRentalDataManager.instance;
    EventsTracker.setLogForUserPlaceOrder({ contents, item_count: 1, value: itemPrice });
    EventsTracker.setLogForPlaceOrder({
      source: "_CarRentalCheckoutState",
      medium: "CarRentalOrderJourney",
      secondary_category_id: serviceModel?.categoryId,
      secondary_category_name: serviceModel?.categoryName,
      cart_amount: itemPrice,
      cart_quantity: 1,
      cart_items: contents,
      // The trip has its own points; a delivery address is the cart's.
      address_name: "",
      schedule_time: this.schedule.selectedSlot?.value,
      location_id: undefined,
      location_name: "Address",
      time_spent: (clock.nowMs() - this.landedAt) / 1000,
    });
  }
}

/** A booking that was found in the list, as its lost answer would have told of it. */
const asPlaced = ([order]: readonly Orders[]): PlacedCarRental => ({ jobId: order?.job_id, orderCode: order?.order_code, orderId: order?.id });

/** The last look at a rented car before it is ordered. */
export const CarRentalCheckoutView = observer(function CarRentalCheckoutView() {
  const state = useViewState((context) => new CarRentalCheckoutState(context));
  const { serviceModel: trip, pickupThanaName, destinationThanaName, booking, takesPromotions } = CarRentalDataManager.instance;
  // Either may be undefined, hence the optional chaining where the card is filled.
  const { selectedDate, selectedSlot } = state.schedule;
  // Decides whether a drop-off is shown: a trip that stays in the city has only a pick-up.
  const isOutside = leavesCity(trip?.categoryName);
  return (
    <Page
      appBar={<AppBar title="Checkout" />}
      className="bg-surface"
      bottom={
        <div className="shrink-0 bg-white shadow-[0_-2px_16px_rgb(20_26_51/0.08)]">
          {booking && (
            <p className="flex items-center justify-between gap-4 px-4 pt-3">
              <span className="text-sm text-ink-muted">Total</span>
              <strong className="whitespace-nowrap">{taka(carRentalBill(booking).total)}</strong>
            </p>
          )}
          <CommonBottomButton final text="Place Order" onTap={() => void state.placeOrder()} />
        </div>
      }
    >
      <div className="flex flex-col gap-3 p-4">
        <TripSummary />
        <Section title="Schedule" onChange={() => void state.changeSchedule()}>
          <ScheduleCard date={selectedDate?.value} time={selectedSlot?.value} />
        </Section>
        {trip?.categoryName && (
          <Section title="Pick & Drop Address" onChange={state.changeAddress}>
            <TripStops
              pickup={{ name: pickupThanaName, address: trip.pickUpAddress }}
              dropOff={isOutside ? { name: destinationThanaName, address: trip.destinationAddress } : undefined}
            />
          </Section>
        )}
        <Section title="Contact Information">
          <div className="flex items-center gap-3">
            <img src={contactIcon} alt="" width={40} height={40} />
            <div className="min-w-0">
              <p className="font-medium break-words">{state.contactName}</p>
              <p className="text-sm text-ink-muted">{state.contactMobile}</p>
            </div>
          </div>
        </Section>
        {takesPromotions && <PromoSection state={state} />}
        {booking && (
          <section aria-label="Bill" className="rounded-2xl bg-white p-4">
            {BillsView.carRentalCheckout(booking)}
          </section>
        )}
        <p className="px-4 py-2 text-center text-xs text-ink-muted">
          By placing order, I agree to{" "}
          <TextLink onTap={goToTerms}>
            terms & conditions
          </TextLink>
        </p>
      </div>
      <EndMark onReached={logScrolledToBottom} />
    </Page>
  );
});

/**
 * Needs nothing from the state, so it stands outside the component and stays the same function on
 * each render.
 */
function logScrolledToBottom(): void {
  EventsTracker.setLogForScrollToBottom({ medium: "Car Rental Order Journey", source: "checkout" });
}

interface SectionProps {
  title: string;
  /**
   * The word on the button, also the start of its label: "Add" with the title "Promo Code" is read
   * out as "Add Promo Code".
   */
  change?: string;
  /**
   * Without it the section has no button, as with the contact information.
   */
  onChange?: () => void;
  children?: ReactNode;
}

/**
 * The body and its margin are left out when there are no children, so the promo section without a
 * promotion is just its heading and button.
 */
function Section({ title, change = "Change", onChange, children }: SectionProps) {
  return (
    <section aria-label={title} className="rounded-2xl bg-white p-4">
      <div className="flex min-h-8 items-center justify-between">
        <h2 className="font-semibold">{title}</h2>
        {onChange && (
          <Button kind="plain" size="small" label={`${change} ${title}`} icon={<PencilIcon size={16} />} className="-mr-2" onTap={onChange}>
            {change}
          </Button>
        )}
      </div>
      {children && <div className="mt-3">{children}</div>}
    </section>
  );
}

/**
 * An observer of its own: it reads the selected promotion itself, so choosing or removing one
 * redraws this section.
 */
const PromoSection = observer(function PromoSection({ state }: { state: CarRentalCheckoutState }) {
  const { selectedPromotion } = CarRentalDataManager.instance;
  return (
    <Section title="Promo Code" change={selectedPromotion ? "Change" : "Add"} onChange={() => void state.choosePromo()}>
      {selectedPromotion && (
        <PromoCard code={selectedPromotion.code ?? ""} description={selectedPromotion.title ?? ""} onRemove={() => state.selectPromotion()} />
      )}
    </Section>
  );
});
