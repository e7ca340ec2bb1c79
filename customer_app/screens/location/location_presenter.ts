import type { ViewContext } from "toolkit/view_state.ts";
import { withoutBlankOnes } from "../address/saved_addresses.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { LocationInterface } from "./location_interface.ts";
import type { LocationMap } from "./location_map.ts";
import { ServiceAndLocationChecker } from "./service_location_checker.tsx";

export class LocationPresenter {
  private readonly view: LocationInterface;
  private readonly profileRepository = new ProfileRepository();
  private readonly addressRepository = new AddressRepository();

  constructor(view: LocationInterface) {
    this.view = view;
  }

  async getAddresses(): Promise<void> {
    if (!(await Network.instance.checkNetwork()) || !(await SharedPreference.isLoggedIn())) return;
    const userId = (await SharedPreference.getValue("user_id")) ?? "";
    const token = (await SharedPreference.getValue("remember")) ?? "";
    this.view.onShowLoading(true);
    await this.profileRepository.getAddresses(
      userId,
      token,
      () => {
        this.view.onShowLoading(false);
        this.view.onAddressListError?.();
      },
      ({ code, addresses }) => {
        this.view.onShowLoading(false);
        if (code === 200 && addresses?.length) this.view.onAddressListSuccess?.(withoutBlankOnes(addresses));
        else this.view.onAddressListError?.();
      },
    );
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
    const failed = () => {
      this.view.onShowLoading(false);
      this.view.onCurrentLocationError("Cant fetch address detail");
    };
    if (place.lat === null || place.lng === null) return failed();
    this.view.onShowLoading(true);
    await this.addressRepository.getGeoAddress(
      failed,
      ({ location }) => {
        place.address = location?.address ?? "Address";
        place.road_no = location?.roadNo ?? "";
        place.house_no = location?.houseNo ?? "";
        place.area = location?.area ?? "";
        void this.selectLocation(context, place);
      },
      place.lat,
      place.lng,
    );
  }

  async selectLocation(context: ViewContext, place: LocationMap): Promise<void> {
    const checker = new ServiceAndLocationChecker(this.addressRepository, context, () => {});
    await checker.checkServiceAvailability(place, (isLoading) => this.view.onShowLoading(isLoading));
  }
}
