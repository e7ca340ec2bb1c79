import { toast } from "toolkit/messages.tsx";
import { anAddress } from "../../models/address_list_response.ts";
import { type AddressForm, AddressRepository } from "../../repository/address_repository.ts";
import { generalError } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { untilKnown } from "../../widgets/lost_answers.tsx";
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
  private readonly repository = new AddressRepository();

  constructor(view: AddNewAddressInterface) {
    this.view = view;
  }

  async saveAddress(isSave: 0 | 1, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    const reply = await untilKnown("your address was saved", async () => {
      this.view.showLoader(true);
      const saved = await this.repository.saveNewDeliveryAddress({ ...this.formOf(name, place, parts), isSave });
      this.view.showLoader(false);
      return saved;
    });
    if (!reply) return;
    if (!reply.ok) return this.view.onError(reply.message);
    const address = this.addressOf(reply.data.address, name, place, parts);
    this.view.onSuccessAddNewAddress({ ...address, roadNo: parts.road, houseNo: parts.house }, isSave);
  }

  async updateAddresses(id: number, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.showLoader(true);
    const reply = await this.repository.updateAddress({ ...this.formOf(name, place, parts), addressId: id });
    if (reply.ok) this.view.onSuccessAddNewAddress(this.addressOf(id, name, place, parts), 1);
    else this.failed(generalError);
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

  private formOf(name: string, { address = null, lat, lng }: LocationMap, parts: AddressParts): AddressForm {
    const { flat: flatNo, house: houseNo, road: roadNo, area, landmark } = parts;
    return { name, address, latitude: lat, longitude: lng, flatNo, houseNo, roadNo, area, landmark };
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
