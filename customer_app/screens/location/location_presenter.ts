/*
 * Fetches saved, recent and current places for a screen and reports to it through
 * LocationInterface. A position found by getCurrentLocationData goes to the screen, which can pass
 * it back to getGeoAddress; that fills in the address parts and ends in selectLocation, where
 * ServiceAndLocationChecker takes over. The place object is changed along the way, not copied.
 */
import { isUnknown } from "toolkit/answer.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { foundAround } from "../address/address_text.ts";
import { withoutBlankOnes } from "../address/saved_addresses.ts";
import type { Address } from "../../models/address_list_response.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { listOf, loaded, picked, refusal } from "../../repository/reply.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import type { LocationInterface } from "./location_interface.ts";
import type { LocationMap } from "./location_map.ts";
import { lookUpPlace } from "./look_up_place.ts";
import { ServiceAndLocationChecker } from "./service_location_checker.tsx";

export class LocationPresenter {
  private readonly view: LocationInterface;
  private readonly addressRepository = new AddressRepository();

  constructor(view: LocationInterface) {
    this.view = view;
  }

  /** The customer's saved addresses. */
  async getAddresses(): Promise<Address[] | Error> {
    const saved = listOf(await this.addressRepository.getAddresses(), ({ addresses }) => addresses);
    return loaded(picked(saved, withoutBlankOnes));
  }

  async getRecentAddress(): Promise<void> {
    this.view.onRecentAddressFetch?.((await LocationUtil.getRecentSearchedLocation()) ?? []);
  }

  async getCurrentLocationData(): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onShowLoading(true);
    const position = await LocationUtil.getCurrentLocation();
    // The loader stays on here: the look-up that the screen starts next shows it again and turns
    // it off.
    if (position) return this.view.onCurrentLocationSuccess(position);
    this.view.onShowLoading(false);
    this.view.onCurrentLocationError("Current location cant fetch");
  }

  /**
   * Looks up what lies at the place, and selects it. One that was chosen by its name keeps its own address. Only of where the
   * phone exactly is the house there is the customer's.
   */
  async getGeoAddress(context: ViewContext, place: LocationMap): Promise<void> {
    const { lat: latitude, lng: longitude } = place;
    // onShowLoading is handed over without its object, so the view must have bound it. Missing
    // coordinates become a refusal without a request and end in the error message below.
    const reply =
      latitude === null || longitude === null
        ? refusal("")
        : await lookUpPlace(this.view.onShowLoading, () => this.addressRepository.getGeoAddress({ latitude, longitude }));
    if (isUnknown(reply) || !context.mounted) return;
    if (!reply.ok) return this.view.onCurrentLocationError("Cant fetch address detail");
    const found = reply.data.location;
    // Undefined means that the place came from a position. An address of null doesn't count as
    // that.
    const isPhoneThere = place.address === undefined && !place.isRough;
    const location = found && !isPhoneThere ? foundAround(place, found) : found;
    // An empty address gives way to the found one, too, hence the ||. When neither exists,
    // pinAddress stays null while address gets a stock word.
    place.pinAddress = place.address || (location?.address ?? null);
    place.address = place.pinAddress ?? "Address";
    place.road_no = location?.roadNo ?? "";
    place.house_no = location?.houseNo ?? "";
    place.area = location?.area ?? "";
    void this.selectLocation(context, place);
  }

  async selectLocation(context: ViewContext, place: LocationMap): Promise<void> {
    // The checker does the navigation itself, so nothing is left for the callback.
    const checker = new ServiceAndLocationChecker(this.addressRepository, context, () => {});
    await checker.checkServiceAvailability(place, (isLoading) => this.view.onShowLoading(isLoading));
  }
}
