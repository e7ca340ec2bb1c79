import { makeAutoObservable } from "mobx";
import { realText } from "toolkit/model.ts";
import { ofSession } from "toolkit/session.ts";
import type { StructureDetail } from "../../../models/car_rental_responses/car_home_settings_response.ts";
import type { Cars } from "../../../models/car_rental_responses/car_select_response.ts";
import { CarRentalServiceModel } from "../../../models/car_rental_service_model.ts";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import type { CarRentalBooking } from "../../../widgets/bills_data.ts";
import { type CategoryWiseOrderData, scheduleIn } from "../../orderjourney/order_data_manager.ts";

/** The price figures of the chosen car. */
export interface CarRentalBillData {
  surchargeAmount: number;
  /** 1: there is one. */
  isSurchargeApplied?: number;
  surchargePercentage: number;
  itemPrice: number;
}

/** Where a car stands in a list that was read anew; -1 when it isn't offered any more. Of two that look alike, the one at its old place. */
export function placeOf(car: Cars | undefined, before: number, offered: readonly Cars[]): number {
  const isSame = (one: Cars | undefined) => one?.name === car?.name && one?.number_of_seats === car?.number_of_seats;
  return isSame(offered[before]) ? before : offered.findIndex(isSame);
}

/** A price raised by 20 % is 1.2 times the price. */
const factorText = (percentage: number) => realText(percentage / 100 + 1);

/** What the customer has chosen so far of a car with a driver, apart from the order of the cart. All its screens read and write it here. */
export class CarRentalDataManager {
  static get instance(): CarRentalDataManager {
    return ofSession(CarRentalDataManager);
  }

  pickupThanaName: string | undefined = undefined;
  /** None inside the city. */
  destinationThanaName: string | undefined = undefined;
  structureDetail: StructureDetail | undefined = undefined;
  /** Whether the marketplace chooses the partner for the trip's category. */
  isAutoPartnerEnabled: number | undefined = undefined;
  serviceModel: CarRentalServiceModel | undefined = undefined;
  /** The trip as the marketplace takes it, and its id alone: lists of one, as JSON texts. */
  services: string | undefined = undefined;
  serviceIds: string | undefined = undefined;
  /** Those that are offered for the trip. */
  readonly carList: Cars[] = [];
  chosenCar: Cars | undefined = undefined;
  /** In the list that it was chosen from. */
  private chosenAt = -1;
  billData: CarRentalBillData | undefined = undefined;
  validPromotions: ValidPromotions[] = [];
  selectedPromotion: ValidPromotions | undefined = undefined;
  private readonly schedules = new Map<number | undefined, CategoryWiseOrderData>();

  constructor() {
    makeAutoObservable<this, "schedules">(this, { schedules: false, scheduleOf: false }, { deep: false });
  }

  /** Each route, by its category, has days and times of its own. */
  scheduleOf(categoryId: number | undefined): CategoryWiseOrderData {
    return scheduleIn(this.schedules, categoryId);
  }

  /** As its bill is worked out. Nothing before a car is chosen. */
  get booking(): CarRentalBooking | undefined {
    const { chosenCar: car, serviceModel: service, billData: prices, selectedPromotion: promotion } = this;
    return prices && { car, service, prices, promotion };
  }

  /** A car with a discount of its own takes none. */
  get takesPromotions(): boolean {
    return this.chosenCar?.calculated_discount_amount === 0;
  }

  /** Where the customer's car stands among those offered now, be it for another trip; -1 when it is gone. Before any choice it is the first. */
  placeOfChosen(): number {
    return this.chosenCar ? placeOf(this.chosenCar, this.chosenAt, this.carList) : 0;
  }

  clearOrderData(): void {
    this.carList.length = 0;
    Object.assign(this, { ...new CarRentalDataManager(), carList: this.carList });
  }

  /** The trip becomes the chosen one. */
  generateService(trip: CarRentalServiceModel): void {
    this.serviceModel = trip;
    this.serviceIds = JSON.stringify([trip.id ?? null]);
    this.services = CarRentalServiceModel.toServicesText(trip);
  }

  /** The car at this place of the list becomes the chosen one. */
  updateCarPriceData(car: Cars, index: number): void {
    if (!this.serviceModel) return;
    this.serviceModel.option = [index];
    this.generateService(this.serviceModel);
    this.chosenCar = car;
    this.chosenAt = index;
    this.billData = {
      surchargeAmount: car.surcharge_amount ?? 0,
      isSurchargeApplied: car.is_surcharge_applied,
      surchargePercentage: car.surcharge_percentage ?? 0,
      itemPrice: car.discounted_price ?? 0,
    };
  }

  static getSurchargeNoteForCar(percentage: number): string {
    return `${factorText(percentage)}x the normal price due to high demand`;
  }

  static getSurchargeNoteForBill(percentage = 0): string {
    return `${factorText(percentage)}x`;
  }
}
