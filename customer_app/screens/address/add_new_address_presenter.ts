import { toast } from "toolkit/messages.tsx";
import { anAddress } from "../../models/address_list_response.ts";
import { type AddressForm, AddressRepository } from "../../repository/address_repository.ts";
import { generalError } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { untilKnown } from "../../widgets/lost_answers.tsx";
import type { LocationMap } from "../location/location_map.ts";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { addressText } from "./address_text.ts";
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
    const form = formOf(name, place, parts);
    const reply = await untilKnown("your address was saved", async () => {
      this.view.showLoader(true);
      const saved = await this.repository.saveNewDeliveryAddress({ ...form, isSave });
      this.view.showLoader(false);
      return saved;
    });
    if (!reply) return;
    if (reply.ok) this.view.onSuccessAddNewAddress(addressOf(reply.data.address, form), isSave);
    else this.view.onError(reply.message);
  }

  async updateAddresses(id: number, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.showLoader(true);
    const form = formOf(name, place, parts);
    const reply = await this.repository.updateAddress({ ...form, addressId: id });
    if (reply.ok) this.view.onSuccessAddNewAddress(addressOf(id, form), 1);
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
}

function formOf(name: string, place: LocationMap, parts: AddressParts): AddressForm {
  const { flat: flatNo, house: houseNo, road: roadNo, area, landmark } = parts;
  const known = { flat: place.flat_no ?? "", house: place.house_no ?? "", road: place.road_no ?? "" };
  const address = addressText(place.address ?? null, known, parts);
  return { name, address, latitude: place.lat, longitude: place.lng, flatNo, houseNo, roadNo, area, landmark };
}

/** As the order takes it before the customer's book has been read anew. */
function addressOf(id: number | null, { name, address, latitude: lat, longitude: lng, flatNo, houseNo, roadNo, landmark }: AddressForm) {
  const known = { id, locationId: 0, name, address, geoInformations: { lat, lng }, flatNo, houseNo, roadNo, landmark };
  return anAddress({ ...known, count: 0, isValid: 1, isSame: false });
}
