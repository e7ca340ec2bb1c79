import type { ViewContext } from "toolkit/view_state.ts";
import { withoutBlankOnes } from "../address/saved_addresses.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { LocationInterface } from "./location_interface.ts";
import type { LocationMap } from "./location_map.ts";
import { ServiceAndLocationChecker } from "./service_location_checker.tsx";

export class LocationPresenter {
  private readonly view: LocationInterface;
  private readonly addressRepository = new AddressRepository();

  constructor(view: LocationInterface) {
    this.view = view;
  }

  async getAddresses(): Promise<void> {
    if (!(await Network.instance.checkNetwork()) || !(await SharedPreference.isLoggedIn())) return;
    this.view.onShowLoading(true);
    const { data } = await this.addressRepository.getAddresses();
    this.view.onShowLoading(false);
    if (data?.addresses?.length) this.view.onAddressListSuccess?.(withoutBlankOnes(data.addresses));
    else this.view.onAddressListError?.();
  }

  async getRecentAddress(): Promise<void> {
    this.view.onRecentAddressFetch?.((await LocationUtil.getRecentSearchedLocation()) ?? []);
  }

  async getCurrentLocationData(): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.onShowLoading(true);
    const position = await LocationUtil.getCurrentLocation();
    if (position) return this.view.onCurrentLocationSuccess(position.latitude, position.longitude);
    this.view.onShowLoading(false);
    this.view.onCurrentLocationError("Current location cant fetch");
  }

  /** Names the place of the map and selects it. */
  async getGeoAddress(context: ViewContext, place: LocationMap): Promise<void> {
    this.view.onShowLoading(true);
    const { lat: latitude, lng: longitude } = place;
    const reply = latitude === null || longitude === null ? undefined : await this.addressRepository.getGeoAddress({ latitude, longitude });
    if (!reply?.ok) {
      this.view.onShowLoading(false);
      return this.view.onCurrentLocationError("Cant fetch address detail");
    }
    const { location } = reply.data;
    place.address = location?.address ?? "Address";
    place.road_no = location?.roadNo ?? "";
    place.house_no = location?.houseNo ?? "";
    place.area = location?.area ?? "";
    void this.selectLocation(context, place);
  }

  async selectLocation(context: ViewContext, place: LocationMap): Promise<void> {
    const checker = new ServiceAndLocationChecker(this.addressRepository, context, () => {});
    await checker.checkServiceAvailability(place, (isLoading) => this.view.onShowLoading(isLoading));
  }
}
