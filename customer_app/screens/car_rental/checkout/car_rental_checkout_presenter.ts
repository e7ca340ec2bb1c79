import { toast } from "toolkit/messages.tsx";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import { CarRentalRepository } from "../../../repository/car_rental_repository.ts";
import { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { CarRentalDataManager } from "../order_journey_manager/car_rental_data_manager.ts";
import { carRentalOrder } from "../order_journey_manager/car_rental_journey_manager.tsx";

/** What the marketplace knows the order by. */
export interface PlacedCarRental {
  jobId: number | undefined;
  orderCode: string | undefined;
  orderId: number | undefined;
}

export class CarRentalCheckoutPresenter {
  private readonly repository = new OrderJourneyRepository();
  /** The last order got no answer: it may have been placed all the same. */
  isUnanswered = false;

  /** Has the code accepted, then asks what applies now. Gives the promotion of that code, if it is among them. */
  async applyPromo(code: string): Promise<ValidPromotions | undefined> {
    const order = carRentalOrder(await LocationUtil.checkLocation());
    const applied = await this.repository.applyPromo({ ...order, code });
    if (!applied.ok) return void toast.show(applied.message);
    OrderDataManager.instance.validPromotions = applied.data.valid_promotions ?? [];
    const offered = await this.repository.getOrderPromoList(order);
    if (!offered.ok) return void toast.show(offered.message);
    OrderDataManager.instance.validPromotions = offered.data.valid_promotions ?? [];
    return OrderDataManager.instance.validPromotions.find((promotion) => promotion.code?.toLowerCase() === code.toLowerCase());
  }

  async placeOrder(): Promise<PlacedCarRental | undefined> {
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    const name = await SharedPreference.getValue("user_name");
    const mobile = await SharedPreference.getValue("phone");
    if (!name || !mobile) return void toast.show("Please complete your name and mobile number in your profile");
    const location = await LocationUtil.checkLocation();
    const { services, date, time } = carRentalOrder(location);
    const reply = await new CarRentalRepository().placeOrder({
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
      voucher: OrderDataManager.instance.selectedPromotion?.id ?? 0,
    });
    this.isUnanswered = !reply.ok && reply.kind !== "refused";
    if (!reply.ok) return void (this.isUnanswered || toast.show(reply.message));
    const { jobId, orderCode, order } = reply.data;
    return { jobId: jobId ?? order?.job?.id, orderCode, orderId: order?.id };
  }

  get categoryId(): number | undefined {
    return CarRentalDataManager.instance.serviceModel?.categoryId;
  }
}
