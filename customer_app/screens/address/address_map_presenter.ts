/*
 * Answers the questions of a view that finds places: where the phone is, what lies at a point,
 * which places match a text and where a chosen one lies. Results go back through the view's
 * callbacks, not as return values. Position, point and search have a counter each: a method raises
 * its own before it waits, and drops the answer if the counter has moved on meanwhile. A place
 * that is looked up has no counter, and there the caller says whether it is still wanted.
 */
import { isUnknown } from "toolkit/answer.ts";
import type { MapController } from "toolkit/map.tsx";
import type { PlacesClient } from "toolkit/places.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Address } from "../../models/address_list_response.ts";
import { aLocation } from "../../models/location_model.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { refusal } from "../../repository/reply.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import type { LocationMap } from "../location/location_map.ts";
import { detailsOf, lookUpPlace } from "../location/look_up_place.ts";
import { ServiceAndLocationChecker } from "../location/service_location_checker.tsx";
import type { AddressMapInterface } from "./address_map_interface.ts";
import type { KnownPlace } from "./address_text.ts";

export class AddressMapPresenter {
  private readonly view: AddressMapInterface;
  private readonly fromScreen: string;
  private readonly repository = new AddressRepository();
  /** Answers may overtake each other: only the one to the last question counts. */
  private lastPosition = 0;
  /**
   * Apart from the other two, so that a new search doesn't throw away the address of a point that
   * is still on its way.
   */
  private lastPoint = 0;
  private lastSearch = 0;

  constructor(view: AddressMapInterface, fromScreen = "") {
    this.view = view;
    this.fromScreen = fromScreen;
  }

  /** Starts from the address, or from where the phone is. */
  async checkLocation(address?: Address & KnownPlace): Promise<void> {
    // The defaults stand in for undefined only, and null passes through, so both end as null. The
    // comparison is with null because 0 is a valid coordinate.
    const { lat = null, lng = null } = address?.geoInformations ?? {};
    if (lat === null || lng === null) await this.getCurrentLocationData();
    else this.view.onInitialLocationGetSuccess?.(aLocation({ latitude: lat, longitude: lng }), address);
  }

  /**
   * Turns loading on but not off: the view first moves to the position, and `getAddress` ends the
   * loading once it is known what lies there.
   */
  async getCurrentLocationData(): Promise<void> {
    const asked = ++this.lastPosition;
    this.view.isLoading(true);
    const position = await LocationUtil.getCurrentLocation();
    if (asked !== this.lastPosition) return;
    if (position) {
      // An exact position goes without a place, which tells the view that the phone really is
      // there. A rough one brings `{ isRough: true }` and counts as a guess.
      const { latitude, longitude, isRough } = position;
      return this.view.onInitialLocationGetSuccess?.(aLocation({ latitude, longitude }), isRough ? { isRough } : undefined);
    }
    const location = await LocationUtil.checkLocation();
    this.view.onInitialLocationGetSuccess?.(location, { address: location.address, isRough: location.isRough });
  }

  /** Asks what lies at a point. Loading ends with the answer for the last point. */
  async getAddress(lat: number, lng: number): Promise<void> {
    const point = ++this.lastPoint;
    this.view.isLoading(true);
    const reply = await this.repository.getGeoAddress({ latitude: lat, longitude: lng });
    // With point 1 asked and then point 2, the answer for 1 finds `lastPoint` at 2 and leaves both
    // the text and the loading alone.
    if (point !== this.lastPoint) return;
    // A good reply without a location also means that nothing is known there; `isUnknown` tells a
    // lost answer from that.
    if (reply.ok && reply.data.location) this.view.onAddressLoadSuccess?.(reply.data.location);
    else this.view.onAddressUnknown?.({ isLost: isUnknown(reply) });
    // Comes after the callback, so that the view has its new text before it stops loading.
    this.view.isLoading(false);
  }

  /** The map is on its way elsewhere: an answer for the last point stays away, and doesn't end the loading. */
  forgetPoint(): void {
    this.lastPoint++;
  }

  getCenter(map: MapController): void {
    const { lat, lng } = map.centre();
    this.view.onGetCenterLocation?.({ lat: clampLatitude(lat), lng: wrapLongitude(lng) });
  }

  async autoCompleteSearch(places: PlacesClient, text: string): Promise<void> {
    const search = ++this.lastSearch;
    this.view.onAddressListLoading(true);
    const predictions = await places.autocomplete(text, "bd");
    if (search !== this.lastSearch) return;
    if (predictions?.length) return this.view.onAddressSearchSuccess(predictions);
    this.view.onAddressLoadError();
    // An empty array is an answer, so `isLost` is false; without any array it is true.
    this.view.onNothingFound?.({ isLost: !predictions });
  }

  /** Predictions that are still on their way stay away. */
  forgetSearch(): void {
    this.lastSearch++;
  }

  /** Once the place isn't wanted any more, the view hears nothing of it. */
  async getPlaceDetails(places: PlacesClient, placeId: string, { fromScreen = "", isWanted = (): boolean => true } = {}): Promise<void> {
    // Asks `isWanted` at each call, so a look-up that was given up can't end the loading of
    // whatever took its place.
    const showLoader = (isLoading: boolean) => void (isWanted() && this.view.isLoading(isLoading));
    const reply = await lookUpPlace(showLoader, async () => {
      const details = await detailsOf(places, placeId);
      // Nor is the customer asked for another try.
      return isWanted() ? details : refusal();
    });
    // Asked again, because the place may have been given up since the look-up was answered.
    if (!isWanted()) return;
    if (reply.ok) this.view.onAddressDetailsSuccess(reply.data, fromScreen);
    else this.view.onAddressLoadError();
  }

  async selectLocation(context: ViewContext, place: LocationMap): Promise<void> {
    // The name for the log is the first that isn't null or undefined: `address_name`,
    // `location_name`, then "Address".
    const checker = new ServiceAndLocationChecker(this.repository, context, ({ address_name, location_name }) =>
      EventsTracker.setLogForSelectAddressFromMap({
        address_name: address_name ?? location_name ?? "Address",
        medium: this.fromScreen,
      }),
    );
    await checker.checkServiceAvailability(place, (isLoading) => this.view.isLoading(isLoading));
  }
}

export const clampLatitude = (lat: number) => Math.min(90, Math.max(-90, lat));
/**
 * Brings any longitude into the range from -180 up to, but not including, 180: 190 becomes -170,
 * and 180 becomes -180. The second `% 360` is there because the remainder of a negative number is
 * negative in JavaScript: -190 gives -10, then 350, then 170.
 */
export const wrapLongitude = (lng: number) => ((((lng + 180) % 360) + 360) % 360) - 180;
