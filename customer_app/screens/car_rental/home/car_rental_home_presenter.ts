import { toast } from "toolkit/messages.tsx";
import { aPoint, type LocationGeo } from "../../../models/car_rental_service_model.ts";
import { AddressRepository } from "../../../repository/address_repository.ts";
import { CarRentalRepository } from "../../../repository/car_rental_repository.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { Network } from "../../../utils/networking/network.ts";
import { foundAround } from "../../address/address_text.ts";
import type { AddressInfo } from "../car_rental_search/car_rental_search_view.tsx";
import type { CarRentalHomeInterface } from "./car_rental_home_interface.ts";
import { readTripDays } from "./car_rental_schedule.ts";

/** Where a trip begins or ends, with the name of the area. */
export interface TripPoint {
  geo: LocationGeo;
  address: string;
  thanaName: string;
}

export class CarRentalHomePresenter {
  private readonly view: CarRentalHomeInterface;
  private readonly repository = new CarRentalRepository();
  private running = 0;
  /** A point that was chosen meanwhile must not give way to the answer for the one before. */
  private newest = { pickup: 0, dropOff: 0 };

  constructor(view: CarRentalHomeInterface) {
    this.view = view;
  }

  async getCarRentalHomeSettings(): Promise<void> {
    await this.whileLoading(async () => {
      const reply = await this.repository.getCarRentalHomeSettings();
      if (!reply.ok || !reply.data.settings) return this.view.onFailureCarRentalHomeSettings();
      const here = await this.whereTheCustomerIs();
      if (here) void this.findPickup(here);
      this.view.onSuccessCarRentalHomeSettings(reply.data.settings);
    });
  }

  /**
   * Where the phone is, else the place that the customer has chosen for the app. Nothing when its address isn't
   * known: no driver would find it.
   */
  private async whereTheCustomerIs(): Promise<AddressInfo | undefined> {
    const position = await LocationUtil.getCurrentLocation();
    const { latitude, longitude, address } = position ? { ...position, address: null } : await LocationUtil.checkLocation();
    if (latitude === null || longitude === null) return undefined;
    const reply = await new AddressRepository().getGeoAddress({ latitude, longitude });
    const found = reply.ok ? reply.data.location : undefined;
    const isExact = position && !position.isRough;
    const text = (found && (isExact ? found : foundAround({ address }, found)).address) || address;
    return text ? { latitude, longitude, address: text } : undefined;
  }

  /** The drop-off follows only when the pick-up is known. */
  async findPoints({ pickup, dropOff }: { pickup?: AddressInfo; dropOff?: AddressInfo }): Promise<void> {
    if (pickup && !(await this.findPickup(pickup))) return;
    if (dropOff) await this.findDropOff(dropOff);
  }

  private async findPickup(place: AddressInfo): Promise<boolean> {
    const search = ++this.newest.pickup;
    const point = await this.getThana(place);
    if (point && search === this.newest.pickup) this.view.updatePickupAddress(point);
    return point !== undefined;
  }

  private async findDropOff(place: AddressInfo): Promise<void> {
    const search = ++this.newest.dropOff;
    const point = await this.getThana(place);
    if (point && search === this.newest.dropOff) this.view.updateDestinationAddress(point);
  }

  private async getThana({ address, latitude, longitude }: AddressInfo): Promise<TripPoint | undefined> {
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    return this.whileLoading(async () => {
      const reply = await this.repository.getThana({ latitude, longitude });
      if (reply.ok) return { address, geo: aPoint(latitude, longitude), thanaName: reply.data.thana?.name ?? "" };
      toast.show(reply.message);
      return undefined;
    });
  }

  async getTimes(categoryId: number): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const reply = await this.whileLoading(() => readTripDays(categoryId));
    if (reply.ok) this.view.updateDate(categoryId, reply.data);
    else toast.show(reply.message);
  }

  /** Quietly. Without an answer, what is known stays. */
  async getTimesAnew(categoryId: number): Promise<void> {
    const reply = await readTripDays(categoryId);
    if (reply.ok) this.view.updateDate(categoryId, reply.data);
  }

  private async whileLoading<T>(work: () => Promise<T>): Promise<T> {
    if (++this.running === 1) this.view.showLoader(true);
    try {
      return await work();
    } finally {
      if (--this.running === 0) this.view.showLoader(false);
    }
  }
}
