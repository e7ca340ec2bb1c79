import { realText } from "toolkit/model.ts";
import { CommonResponse } from "../models/common_response.ts";
import { GeoAddressResponse } from "../models/geo_address_response.ts";
import { ServiceAvailabilityCheckResponse } from "../models/service_availity_check_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { generalError } from "../utils/networking/hand_over.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";

type Text = string | null | undefined;
type OnFailure = (message: string) => void;

export class AddressRepository {
  /** What lies at a point. */
  async getGeoAddress(
    onFailure: OnFailure,
    onSuccess: (reply: GeoAddressResponse) => void,
    latitude: number,
    longitude: number,
  ): Promise<void> {
    try {
      const url = UrlUtils.geocoding(latitude, longitude);
      const reply = GeoAddressResponse.fromJson(await ApiClient.get(url, undefined, false, { isGeoCoding: true }));
      if (reply.code === 200) onSuccess(reply);
      else onFailure(reply.message ?? generalError);
    } catch (error) {
      onFailure(error instanceof Error ? error.message : String(error));
    }
  }

  async updateAddress(
    customerId: string,
    addressId: number,
    name: Text,
    address: Text,
    flatNo: Text,
    latitude: number | null,
    longitude: number | null,
    houseNo: Text,
    roadNo: Text,
    area: Text,
    landmark: Text,
    onFailure: OnFailure,
    onSuccess: (reply: CommonResponse) => void,
  ): Promise<void> {
    try {
      const body = {
        remember_token: await SharedPreference.getValue("remember"),
        name: name ?? null,
        address: address ?? null,
        flat_no: flatNo ?? null,
        lat: latitude,
        lng: longitude,
        house_no: houseNo ?? null,
        road_no: roadNo ?? null,
        area: area ?? null,
        landmark: landmark ?? null,
      };
      onSuccess(CommonResponse.fromJson(await ApiClient.post(UrlUtils.updateAddress(customerId, addressId), undefined, body)));
    } catch {
      onFailure(generalError);
    }
  }

  async deleteAddress(
    customerId: string,
    addressId: number,
    onFailure: OnFailure,
    onSuccess: (reply: CommonResponse) => void,
  ): Promise<void> {
    try {
      const body = { remember_token: await SharedPreference.getValue("remember") };
      onSuccess(CommonResponse.fromJson(await ApiClient.delete(UrlUtils.updateAddress(customerId, addressId), undefined, body)));
    } catch {
      onFailure(generalError);
    }
  }

  /**
   * Asks whether a point is served and, when both id texts are given, whether the cart's services are
   * available there. A failure inside a callback counts as one of the call.
   */
  async checkServiceAvailability(
    serviceIds: string,
    categoryIds: string,
    onFailure: OnFailure,
    onNotJudged: (message: string, reply: ServiceAvailabilityCheckResponse) => void,
    onRejected: (message: string) => void,
    latitude: number,
    longitude: number,
    onAvailable: (reply: ServiceAvailabilityCheckResponse) => void,
    onUnavailable: (message: string, reply: ServiceAvailabilityCheckResponse) => void,
  ): Promise<void> {
    try {
      const query = {
        lat: realText(latitude),
        lng: realText(longitude),
        service: serviceIds || undefined,
        category: categoryIds || undefined,
      };
      const reply = ServiceAvailabilityCheckResponse.fromJson(await ApiClient.get(UrlUtils.serviceAvailabilityCheck, query));
      if (reply.code !== 200) onRejected(reply.message ?? generalError);
      else if (!serviceIds || !categoryIds) onNotJudged(present(reply.message), reply);
      else if (this._checkServiceAvailability(reply)) onAvailable(reply);
      else onUnavailable("service not available", reply);
    } catch {
      onFailure(generalError);
    }
  }

  private _checkServiceAvailability(reply: ServiceAvailabilityCheckResponse): boolean {
    const categories = present(reply.category);
    if (!categories.length) return true;
    if (categories.some((category) => category.isAvailable === 0)) return false;
    return present(reply.service).every((service) => service.isAvailable !== 0);
  }
}

function present<T>(value: T | null | undefined): T {
  if (value === null || value === undefined) throw new Error("The reply is incomplete");
  return value;
}
