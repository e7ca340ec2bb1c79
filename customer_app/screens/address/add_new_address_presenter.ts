import { whyNot } from "toolkit/answer.ts";
import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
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
  private readonly context: ViewContext;
  private readonly repository = new AddressRepository();

  constructor(view: AddNewAddressInterface, context: ViewContext) {
    this.view = view;
    this.context = context;
  }

  async saveAddress(isSave: 0 | 1, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    const form = formOf(name, place, parts);
    const save = () => this.repository.saveNewDeliveryAddress({ ...form, isSave });
    const reply = await untilKnown(this.context, "your address was saved", save);
    if (reply?.ok) this.view.onSuccessAddNewAddress(addressOf(reply.data.address, form), isSave);
    else if (reply) this.view.onError(reply.message);
  }

  async updateAddresses(id: number, name: string, place: LocationMap, parts: AddressParts): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const form = formOf(name, place, parts);
    const update = () => this.repository.updateAddress({ ...form, addressId: id });
    const reply = await untilKnown(this.context, "your address was changed", update);
    if (reply?.ok) this.view.onSuccessAddNewAddress(addressOf(id, form), 1);
    else if (reply) this.view.onError(whyNot(reply, generalError));
  }

  async navigateToContactPermissionView(): Promise<void> {
    const contact = await chooseContact(() => toast.show("No Contact Found"));
    const receiver = contact && receiverOf(contact);
    if (receiver) this.view.onContactFetchSuccess(receiver);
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
