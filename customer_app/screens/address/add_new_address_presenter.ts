import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { type PartsIn, renameParts } from "../../models/address_parts.ts";
import { type AddressForm, AddressRepository } from "../../repository/address_repository.ts";
import { whyRefused } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { untilKnown } from "../../widgets/lost_answers.tsx";
import type { LocationMap } from "../location/location_map.ts";
import { namedParts } from "../location/named_parts.ts";
import { ServiceAndLocationChecker } from "../location/service_location_checker.tsx";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { addressText, completed, isKnownAt } from "./address_text.ts";
import { askAboutPin } from "./ask_about_pin.tsx";
import { editInHome, editInOrder } from "./edited_address.ts";
import { chooseContact, receiverOf } from "./receiver_contact.tsx";

export class AddNewAddressPresenter {
  private readonly view: AddNewAddressInterface;
  private readonly context: ViewContext;
  private readonly repository = new AddressRepository();
  /** The pin that the customer has said to be right, and the area written then. Who saves again isn't asked again. */
  private confirmed: { place: LocationMap; area: string } | undefined;

  constructor(view: AddNewAddressInterface, context: ViewContext) {
    this.view = view;
    this.context = context;
  }

  /**
   * The place, once it is sure that its pin is meant, or another one that the customer points out: its pin may be in doubt as well.
   * Nothing when they turn away, or when the other place isn't served.
   */
  async pinOf(place: LocationMap, area: string): Promise<LocationMap | undefined> {
    const { address, pinAddress = address, purpose, from_screen } = place;
    // Where the map knows nothing, these words are all there is. What was written over the pin has been asked about on the map.
    const isKnown = !pinAddress || isKnownAt({ address: [pinAddress, address].join(), area: place.area }, area);
    const isConfirmed = this.confirmed?.place === place && (isKnown || this.confirmed.area === area);
    if (isConfirmed || (isKnown && !place.isRough)) return place;
    const answer = await askAboutPin(this.context, pinAddress, isKnown ? undefined : area);
    if (answer === "move") return this.movePin({ purpose, from_screen });
    if (!answer) return undefined;
    this.confirmed = { place, area };
    return place;
  }

  /** Whoever was asked about the pin and then sets it on the map has said where it belongs, though they leave it there. */
  private async movePin(way: Pick<LocationMap, "purpose" | "from_screen">): Promise<LocationMap | undefined> {
    const moved = await this.view.chooseOnMap();
    const pin = moved && { ...moved, ...way, isRough: undefined };
    const checker = new ServiceAndLocationChecker(this.repository, this.context, () => {});
    return pin && (await checker.isServed(pin, this.view.showLoader)) ? pin : undefined;
  }

  async saveAddress(isSave: 0 | 1, name: string, place: LocationMap): Promise<void> {
    const form = formOf(name, place);
    const save = () => this.repository.saveNewDeliveryAddress({ ...form, isSave });
    const reply = await untilKnown(this.context, "your address was saved", save);
    if (reply?.ok) this.view.onSuccessAddNewAddress(addressOf(reply.data.address, form), isSave);
    else if (reply) this.view.onError(reply.message);
  }

  async updateAddresses(id: number, name: string, place: LocationMap): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const form = formOf(name, place);
    const update = () => this.repository.updateAddress({ ...form, addressId: id });
    const reply = await untilKnown(this.context, "your address was changed", update);
    if (!reply) return;
    if (!reply.ok) return this.view.onError(whyRefused(reply));
    const edited = addressOf(id, form);
    void editInOrder(edited);
    await editInHome(edited, place);
    this.view.onSuccessAddNewAddress(edited, 1);
  }

  async navigateToContactPermissionView(): Promise<void> {
    const contact = await chooseContact(() => toast.show("No Contact Found"));
    const receiver = contact && receiverOf(contact);
    if (receiver) this.view.onContactFetchSuccess(receiver);
  }
}

/** The place with the address as it was typed. */
export function asTyped(place: LocationMap, typed: PartsIn<"form">): LocationMap {
  const { house, road } = typed;
  const text = completed(place);
  // A number that was written over the pin is typed into its field once more: it takes no other number's place.
  const said = namedParts(text, { address: text, houseNo: house, roadNo: road, area: null });
  const known = { ...renameParts(place, "place", "form"), ...(said.houseNo && { house }), ...(said.roadNo && { road }) };
  const isSaved = typeof place.address_id === "number";
  return { ...place, address: addressText(text, known, typed, { isSaved }), ...renameParts(typed, "form", "place") };
}

function formOf(name: string, place: LocationMap): AddressForm {
  const { address = null, lat: latitude, lng: longitude } = place;
  return { name, address, latitude, longitude, ...renameParts(place, "place", "address") };
}

/** As the order takes it before the customer's book has been read anew. */
function addressOf(id: number | null, { name, address, latitude: lat, longitude: lng, ...parts }: AddressForm) {
  return anAddress({ id, locationId: 0, name, address, geoInformations: { lat, lng }, ...parts, count: 0, isValid: 1, isSame: false });
}
