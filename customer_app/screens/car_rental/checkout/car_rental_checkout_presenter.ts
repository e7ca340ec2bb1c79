import { mayBeDone } from "toolkit/answer.ts";
import { toast } from "toolkit/messages.tsx";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import type { CarRentalOrderResponse } from "../../../models/car_rental_responses/car_rental_order.ts";
import { CarRentalRepository } from "../../../repository/car_rental_repository.ts";
import { jobsSoFar, type Ordering, placeOnce, readJobsAhead } from "../../../deeds/orders.ts";
import { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { patientAnswerOf } from "../../../repository/answer_of.ts";
import { listOf, type Reply, success } from "../../../repository/reply.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { carRentalBill } from "../../../widgets/bills_data.ts";
import { CarRentalDataManager, placeOf } from "../order_journey_manager/car_rental_data_manager.ts";
import { carRentalOrder, chosenTrip } from "../order_journey_manager/car_rental_journey_manager.tsx";

/** What the marketplace knows the order by. */
export interface PlacedCarRental {
  jobId: number | undefined;
  orderCode: string | undefined;
  orderId: number | undefined;
}

export type Trip = CarRentalCheckoutPresenter["confirmed"];

type WaitFor = <T>(answer: Promise<T>) => Promise<T | undefined>;

export class CarRentalCheckoutPresenter {
  private readonly repository = new OrderJourneyRepository();
  private jobsBefore = jobsSoFar;

  /** Has the code accepted, then asks what applies now. Gives the promotion of that code, if it is among them. */
  async applyPromo(code: string): Promise<Reply<ValidPromotions | undefined>> {
    const order = carRentalOrder(await LocationUtil.checkLocation());
    const applied = await this.repository.applyPromo({ ...order, code });
    if (!applied.ok) return applied;
    CarRentalDataManager.instance.validPromotions = applied.data.valid_promotions ?? [];
    const offered = await this.repository.getOrderPromoList(order);
    if (!offered.ok) return offered;
    CarRentalDataManager.instance.validPromotions = offered.data.valid_promotions ?? [];
    return success(CarRentalDataManager.instance.validPromotions.find((promotion) => promotion.code?.toLowerCase() === code.toLowerCase()));
  }

  /** For a booking whose answer gets lost. It is read while the customer still looks at the trip, and anew beside its price. */
  readOrdersBefore(): void {
    this.jobsBefore = readJobsAhead(this.jobsBefore);
  }

  /** What is confirmed by a tap, whatever is chosen or cleared before it is sent. */
  get confirmed() {
    const trip = chosenTrip();
    const { booking = {}, chosenCar, selectedPromotion } = CarRentalDataManager.instance;
    const { total } = carRentalBill(booking);
    return { ...trip, car: chosenCar, promotion: selectedPromotion, total, ordering: { ...orderingOf(trip), total } };
  }

  /**
   * The trip as it can be had now, which is shown from then on. Nothing when its car isn't offered any more, and no reply when
   * `waitFor` has given up waiting for it.
   */
  async offerNow(trip: Trip, waitFor: WaitFor): Promise<Reply<Trip | undefined> | undefined> {
    // Somebody else with the same login may have ordered while the page lay open.
    this.readOrdersBefore();
    const selection = CarRentalDataManager.instance;
    const { lat: latitude = null, lng: longitude = null } = selection.serviceModel?.pickUpGeo ?? {};
    const location = await LocationUtil.checkLocation();
    const asked = Promise.all([
      patientAnswerOf(() => new CarRentalRepository().getSelectedCars({ services: trip.services, latitude, longitude })),
      trip.promotion ? patientAnswerOf(() => this.repository.getOrderPromoList(carRentalOrder(location))) : success({ valid_promotions: [] }),
    ]);
    const answers = await waitFor(asked);
    if (!answers) return undefined;
    const [cars, promotions] = answers;
    const offered = listOf(cars, (data) => (data.code === 200 ? data.cars : []));
    const valid = listOf(promotions, (data) => data.valid_promotions);
    if (!offered.ok) return offered;
    if (!valid.ok) return valid;
    selection.carList.splice(0, Infinity, ...offered.data);
    const [before = -1] = selection.serviceModel?.option ?? [];
    const at = placeOf(trip.car, before, offered.data);
    if (at < 0) return success(undefined);
    selection.updateCarPriceData(offered.data[at]!, at);
    if (trip.promotion) selection.validPromotions = valid.data;
    selection.selectedPromotion = selection.takesPromotions ? valid.data.find(({ id }) => id === trip.promotion?.id) : undefined;
    return success(this.confirmed);
  }

  /** Nothing when the order can't be sent, which the customer is told. */
  async placeOrder({ services, date, time, promotion, ordering }: Trip): Promise<PlacedCarRental | "lost" | { refusal: string } | undefined> {
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    const name = await SharedPreference.getValue("user_name");
    const mobile = await SharedPreference.getValue("phone");
    if (!name || !mobile) return void toast.show("Please complete your name and mobile number in your profile");
    const location = await LocationUtil.checkLocation();
    const order = {
      services,
      location: location.locationId ?? undefined,
      // The customer's own place: the trip names its points.
      address: location.address ?? undefined,
      name,
      mobile,
      date: date || undefined,
      time: time || undefined,
      partner: 0,
      salesChannel: "App",
      paymentMethod: "cod",
      voucher: promotion?.id ?? 0,
    };
    const booking = { ...ordering, before: await this.jobsBefore() };
    const jobOf = ({ jobId, order: placed }: CarRentalOrderResponse) => jobId ?? placed?.job?.id;
    const reply = await placeOnce(booking, () => new CarRentalRepository().placeOrder(order), (data) => [jobOf(data)]);
    if (mayBeDone(reply)) return "lost";
    if (!reply.ok) return { refusal: reply.message };
    return { jobId: jobOf(reply.data), orderCode: reply.data.orderCode, orderId: reply.data.order?.id };
  }

  get categoryId(): number | undefined {
    return CarRentalDataManager.instance.serviceModel?.categoryId;
  }
}

function orderingOf({ categoryName, date, time }: ReturnType<typeof chosenTrip>): Omit<Ordering, "total"> {
  const { chosenCar, serviceModel: trip } = CarRentalDataManager.instance;
  const day = date && DateTimeUtils.getMonthYearFromDate(date);
  const stops = [trip?.pickUpAddress, trip?.destinationAddress].filter(Boolean).join(" to ");
  const kind = `${categoryName} - ${trip?.name}`;
  const whenAndWhere = [`${day}, ${DateTimeUtils.to12HourRange(time)}`, `from ${stops}`];
  const words = [`${chosenCar?.name}, ${kind}`, ...whenAndWhere];
  return { wanted: [{ categoryName, date }], words, trip: String([kind, ...whenAndWhere]) };
}
