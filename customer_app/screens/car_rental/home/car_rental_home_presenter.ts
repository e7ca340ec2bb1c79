/*
 * Fetches what the car rental home page needs and reports it through CarRentalHomeInterface:
 * settings, a suggested pick-up, the area of each chosen point, and the days and times of a
 * category. Requests can overlap, which two pieces of shared state keep in order. A count of
 * running work decides when the loader shows, and a number per point lets only the newest search
 * reach the page.
 */
import { soon } from "toolkit/ask_again.ts";
import { toast } from "toolkit/messages.tsx";
import { aPoint, type LocationGeo } from "../../../models/car_rental_service_model.ts";
import type { LocationModel } from "../../../models/location_model.ts";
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

/**
 * The address is null when only coordinates are known. When isRough is set, the place's own
 * address is combined with what the map finds.
 */
type Here = Pick<LocationModel, "latitude" | "longitude" | "address"> & { isRough: boolean };

export class CarRentalHomePresenter {
  private readonly view: CarRentalHomeInterface;
  private readonly repository = new CarRentalRepository();
  /**
   * How many pieces of work are under way, not whether one is, because they can be nested and
   * overlap.
   */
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
      const position = await LocationUtil.getCurrentLocation();
      // The phone's position has no address yet, so null makes the map supply it. The fallback is
      // the place kept by the app, which counts as rough.
      const here = position ? { ...position, address: null } : { ...(await LocationUtil.checkLocation()), isRough: true };
      // Started but not awaited, so the page gets its settings without waiting for the map. It is
      // awaited afterwards, within the same loading.
      const pickup = this.suggestPickup(here);
      this.view.onSuccessCarRentalHomeSettings(reply.data.settings);
      await pickup;
    });
  }

  /**
   * Where the phone is, else the place that the customer has chosen for the app: its own address will do when the map takes
   * too long. Without any, only its area is known: what the map says later still counts, unless the customer was first.
   */
  private async suggestPickup({ latitude, longitude, address, isRough }: Here): Promise<void> {
    if (latitude === null || longitude === null) return;
    // Kept as a promise because it is used twice: first with a time limit, then perhaps once more
    // when the answer comes late.
    const asked = new AddressRepository().getGeoAddress({ latitude, longitude }).then((reply) => {
      const found = reply.ok ? reply.data.location : undefined;
      return found && (isRough ? foundAround({ address }, found) : found).address;
    });
    const suggest = (text: string) => void this.findPickup({ latitude, longitude, address: text });
    // With || an empty text from the map also gives way to the place's own address, which ?? would
    // not allow.
    const known = (await soon(asked)) || address;
    suggest(known ?? "");
    // Read after suggest, which has already raised the number. If the suggestion was search 1 and
    // the customer then chooses a place, the number is 2, and the late answer for 1 is dropped.
    const { pickup } = this.newest;
    if (!known) void asked.then((late) => late && pickup === this.newest.pickup && suggest(late));
  }

  /** The drop-off follows only when the pick-up is known. */
  async findPoints({ pickup, dropOff }: { pickup?: AddressInfo; dropOff?: AddressInfo }): Promise<void> {
    if (pickup && !(await this.findPickup(pickup))) return;
    if (dropOff) await this.findDropOff(dropOff);
  }

  private async findPickup(place: AddressInfo): Promise<boolean> {
    // Raised before the first await, so that a search started earlier finds itself outdated
    // however late its answer is.
    const search = ++this.newest.pickup;
    const point = await this.getThana(place);
    if (point && search === this.newest.pickup) this.view.updatePickupAddress(point);
    // True even when a newer search has overtaken this one: it tells whether the area was found,
    // not whether the page was updated.
    return point !== undefined;
  }

  private async findDropOff(place: AddressInfo): Promise<void> {
    // Counted apart from the pick-up, or a search for one point would discard the answer for the
    // other.
    const search = ++this.newest.dropOff;
    const point = await this.getThana(place);
    if (point && search === this.newest.dropOff) this.view.updateDestinationAddress(point);
  }

  private async getThana({ address, latitude, longitude }: AddressInfo): Promise<TripPoint | undefined> {
    if (!(await Network.instance.checkNetworkWithToast())) return undefined;
    return this.whileLoading(async () => {
      const reply = await this.repository.getThana({ latitude, longitude });
      // The reply adds only the area; address and coordinates are those that were asked with. An
      // area without a name becomes "", and the point still counts as found.
      if (reply.ok) return { address, geo: aPoint(latitude, longitude), thanaName: reply.data.thana?.name ?? "" };
      toast.show(reply.message);
      return undefined;
    });
  }

  async getTimes(categoryId: number): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const reply = await this.whileLoading(() => readTripDays(categoryId));
    // The category that was asked for is handed back with the days, so they aren't put under a
    // route selected meanwhile.
    if (reply.ok) this.view.updateDate(categoryId, reply.data);
    else toast.show(reply.message);
  }

  /** Quietly. Without an answer, what is known stays. */
  async getTimesAnew(categoryId: number): Promise<void> {
    const reply = await readTripDays(categoryId);
    if (reply.ok) this.view.updateDate(categoryId, reply.data);
  }

  private async whileLoading<T>(work: () => Promise<T>): Promise<T> {
    // Only the step from 0 to 1 shows the loader and only the step from 1 to 0 hides it. With two
    // overlapping requests the count goes 1, 2, 1, 0, and the loader stays on without a flicker.
    if (++this.running === 1) this.view.showLoader(true);
    try {
      return await work();
    } finally {
      // In finally, so that work that throws is counted down too; otherwise the loader would never
      // go away.
      if (--this.running === 0) this.view.showLoader(false);
    }
  }
}
