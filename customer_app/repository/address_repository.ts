import { inTurn } from "toolkit/in_turn.ts";
import { AddNewAddressResponse } from "../models/add_new_address_response.ts";
import { type Address, AddressListResponse } from "../models/address_list_response.ts";
import { type PartsIn, renameParts } from "../models/address_parts.ts";
import { CommonResponse } from "../models/common_response.ts";
import { GeoAddressResponse } from "../models/geo_address_response.ts";
import { ServiceAvailabilityCheckResponse } from "../models/service_availity_check_response.ts";
import { ApiClient } from "../utils/networking/api_client.ts";
import { type Place, placeTexts } from "../utils/networking/place.ts";
import { UrlUtils } from "../utils/networking/url_utils.ts";
import { makeOnce } from "./make_once.ts";
import { asCustomer, ask, generalError, listOf, picked, type Reply, success } from "./reply.ts";

/** An address as the customer gives it. */
export interface AddressForm extends PartsIn<"address"> {
  name: string;
  address: string | null;
  latitude: number | null;
  longitude: number | null;
}

/** A place, and whether everything that was asked about is available there. */
export interface Availability extends ServiceAvailabilityCheckResponse {
  isAvailable: boolean;
}

export class AddressRepository {
  /** What lies at a point. */
  getGeoAddress({ latitude, longitude }: { latitude: number; longitude: number }): Promise<Reply<GeoAddressResponse>> {
    const url = UrlUtils.geocoding(latitude, longitude);
    return ask(GeoAddressResponse, ApiClient.get(url, undefined, false, { isGeoCoding: true }));
  }

  /** The customer's saved addresses. */
  getAddresses(): Promise<Reply<AddressListResponse>> {
    return asCustomer(({ id, token }) =>
      ask(AddressListResponse, ApiClient.get(UrlUtils.addresses(id), { remember_token: token })),
    );
  }

  /** The customer's addresses, with those marked that the given services are delivered to. */
  getDeliveryAddresses(
    asked: Place & { categoryIds: string | undefined; serviceIds: string | undefined },
  ): Promise<Reply<AddressListResponse>> {
    const { categoryIds, serviceIds } = asked;
    return asCustomer(({ id, token }) => {
      const query = { category: categoryIds, services: serviceIds, ...placeTexts(asked), remember_token: token };
      return ask(AddressListResponse, ApiClient.get(UrlUtils.deliveryAddresses(id), query));
    });
  }

  /**
   * `isSave` 0: only for one order. Known not to be saved is a refusal; after any other failure the same call
   * finds out.
   */
  saveNewDeliveryAddress({ isSave, ...form }: AddressForm & { isSave: 0 | 1 }): Promise<Reply<AddNewAddressResponse>> {
    const failure = "Failed to save new address";
    return asCustomer(({ id, token }) =>
      makeOnce({
        id: `address of ${id}`,
        wish: [form, isSave],
        send: () => {
          const body = { ...bodyOf(form), is_save: isSave, remember_token: token };
          return ask(AddNewAddressResponse, ApiClient.post(UrlUtils.addresses(id), undefined, body), failure);
        },
        find: async () => {
          // One for a single order is listed nowhere, and does no harm when it is there twice.
          if (!isSave) return success(undefined);
          return picked(listOf(await this.getAddresses(), ({ addresses }) => addresses), (addresses) => {
            const saved = addresses.find((address) => isSame(address, form));
            return saved && { code: 200, message: null, address: saved.id };
          });
        },
        failure,
      }),
    );
  }

  updateAddress({ addressId, ...form }: AddressForm & { addressId: number }): Promise<Reply<CommonResponse>> {
    return asCustomer(({ id, token }) => {
      const url = UrlUtils.updateAddress(id, addressId);
      const body = { ...bodyOf(form), remember_token: token };
      return inTurn(url, () => ask(CommonResponse, ApiClient.post(url, undefined, body), generalError));
    });
  }

  deleteAddress({ addressId }: { addressId: number }): Promise<Reply<CommonResponse>> {
    return asCustomer(({ id, token }) => {
      const url = UrlUtils.updateAddress(id, addressId);
      return inTurn(url, () => ask(CommonResponse, ApiClient.delete(url, undefined, { remember_token: token }), generalError));
    });
  }

  /**
   * Asks whether a point is served: when it isn't, the answer is a refusal that was read. With both id texts also whether the
   * cart's services are available there.
   */
  checkServiceAvailability(asked: Place & { serviceIds?: string; categoryIds?: string }): Promise<Reply<Availability>> {
    const service = asked.serviceIds || undefined;
    const category = asked.categoryIds || undefined;
    const query = { ...placeTexts(asked), service, category };
    const fromJson = (json: unknown): Availability => {
      const reply = ServiceAvailabilityCheckResponse.fromJson(json);
      const isJudged = reply.code === 200 && service !== undefined && category !== undefined;
      return { ...reply, isAvailable: !isJudged || isAllAvailable(reply) };
    };
    return ask({ fromJson }, ApiClient.get(UrlUtils.serviceAvailabilityCheck, query), generalError);
  }
}

function bodyOf({ name, address, latitude, longitude, ...parts }: AddressForm) {
  return { name, address, lat: latitude, lng: longitude, ...renameParts(parts, "address", "place") };
}

/** Two that are the same in all that is listed of them are as good as one. */
function isSame(saved: Address, form: AddressForm): boolean {
  const fits = (one: string | null, other: string | null) => (one ?? "").trim() === (other ?? "").trim();
  const parts = Object.entries(renameParts(form, "address", "address")) as [keyof PartsIn<"address">, string][];
  return fits(saved.name, form.name) && fits(saved.address, form.address) && parts.every(([part, text]) => fits(saved[part] ?? text, text));
}

function isAllAvailable({ category, service }: ServiceAvailabilityCheckResponse): boolean {
  if (!category) throw new Error("The answer says nothing about the categories");
  if (!category.length) return true;
  if (!service) throw new Error("The answer says nothing about the services");
  return [...category, ...service].every(({ isAvailable }) => isAvailable !== 0);
}
