import { toast } from "toolkit/messages.tsx";
import { anAddress } from "../../models/address_list_response.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { generalError } from "../../utils/networking/hand_over.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { LocationMap } from "../location/location_map.ts";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { chooseContact, receiverOf } from "./receiver_contact.tsx";

/** What the customer has typed. */
export interface AddressParts {
  flat: string;
  house: string;
  road: string;
  area: string;
  landmark: string;
}

export class AddNewAddressPresenter {
  private readonly view: AddNewAddressInterface;
  private readonly orderJourneyRepository = new OrderJourneyRepository();
  private readonly addressRepository = new AddressRepository();

  constructor(view: AddNewAddressInterface) {
    this.view = view;
  }

  async saveAddress(isSave: 0 | 1, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    this.view.showLoader(true);
    await this.orderJourneyRepository.saveNewDeliveryAddress(
      await SharedPreference.getValue("user_id"),
      place.address ?? null,
      name,
      isSave,
      parts.flat,
      place.lat,
      place.lng,
      parts.house,
      parts.road,
      parts.area,
      parts.landmark,
      await SharedPreference.getValue("remember"),
      (message) => this.failed(message),
      (reply) => {
        this.view.showLoader(false);
        const address = this.addressOf(reply.address, name, place, parts);
        this.view.onSuccessAddNewAddress({ ...address, roadNo: parts.road, houseNo: parts.house }, isSave);
      },
    );
  }

  async updateAddresses(id: number, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return;
    this.view.showLoader(true);
    await this.addressRepository.updateAddress(
      (await SharedPreference.getValue("user_id")) ?? "",
      id,
      name,
      place.address,
      parts.flat,
      place.lat,
      place.lng,
      parts.house,
      parts.road,
      parts.area,
      parts.landmark,
      (message) => this.failed(message),
      ({ code }) => {
        if (code === 200) this.view.onSuccessAddNewAddress(this.addressOf(id, name, place, parts), 1);
        else this.failed(generalError);
      },
    );
  }

  async navigateToContactPermissionView(): Promise<void> {
    const contact = await chooseContact(() => toast.show("No Contact Found"));
    const receiver = contact && receiverOf(contact);
    if (receiver) this.view.onContactFetchSuccess(receiver);
  }

  private failed(message: string): void {
    this.view.showLoader(false);
    this.view.onError(message);
  }

  private addressOf(id: number | null, name: string, place: LocationMap, { flat, landmark }: AddressParts) {
    return anAddress({
      id,
      locationId: 0,
      address: place.address,
      name,
      geoInformations: { lat: place.lat, lng: place.lng },
      flatNo: flat,
      landmark,
      count: 0,
      isValid: 1,
      isSame: false,
    });
  }
}
