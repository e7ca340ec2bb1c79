import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { type AddressForm, AddressRepository } from "../../repository/address_repository.ts";
import { picked, whyRefused } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import { untilKnown } from "../../widgets/lost_answers.tsx";
import type { LocationMap } from "../location/location_map.ts";
import { lookUpPlace } from "../location/look_up_place.ts";
import { ServiceAndLocationChecker } from "../location/service_location_checker.tsx";
import type { AddNewAddressInterface } from "./add_new_address_interface.ts";
import { addressText, liesIn } from "./address_text.ts";
import { asMeant, findArea, isIn } from "./find_area.ts";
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

  /**
   * The place with the address as it was typed: in another area it lies elsewhere. Nothing when it isn't known where, or
   * isn't served there.
   */
  async placeOf(place: LocationMap, parts: AddressParts): Promise<LocationMap | undefined> {
    const known = [place.address, place.area].join();
    if (place.isUnnamed || liesIn(known, parts.area)) return asTyped(place, parts);
    const reply = await lookUpPlace(this.view.showLoader, async () => {
      const meant = await asMeant(place, parts.house);
      return meant.ok ? picked(await findArea(parts.area), (found) => ({ meant: meant.data, found })) : meant;
    });
    if (!reply.ok || !this.context.mounted) return undefined;
    const { meant, found } = reply.data;
    // Other words for where the place is already: it stays where the customer has pointed.
    if (isIn(meant, parts.area, found)) return asTyped(place, parts);
    const moved = found
      ? asTyped({ ...place, address: found.address, lat: found.lat, lng: found.lng, house_no: null, road_no: null, area: null }, parts)
      : await this.pointOut(place, parts);
    if (!moved) return undefined;
    const checker = new ServiceAndLocationChecker(this.repository, this.context, () => {});
    return (await checker.isServed(moved, this.view.showLoader)) ? moved : undefined;
  }

  private async pointOut({ lat, lng, purpose, from_screen }: LocationMap, parts: AddressParts): Promise<LocationMap | undefined> {
    const answer = await CommonModalBottomSheetUtils.showDialogue({
      title: `Where is “${parts.area.trim()}”?`,
      message: "We can’t find this area. Please check how it is written, or show us your place on the map.",
      buttonText: "Show on the map",
      action: (close) => close(true),
    });
    const place = answer === true && this.context.mounted ? await this.view.chooseOnMap() : undefined;
    // The map opens where the customer has just said that it isn't.
    if (place && isClose(place, { lat, lng })) return void toast.show("Please move the pin to your place.");
    // What the map calls the area helps whoever doesn't know the customer's word for it.
    return place && asTyped({ ...place, purpose, from_screen, area: null }, parts);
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
    if (reply?.ok) this.view.onSuccessAddNewAddress(addressOf(id, form), 1);
    else if (reply) this.view.onError(whyRefused(reply));
  }

  async navigateToContactPermissionView(): Promise<void> {
    const contact = await chooseContact(() => toast.show("No Contact Found"));
    const receiver = contact && receiverOf(contact);
    if (receiver) this.view.onContactFetchSuccess(receiver);
  }
}

/** Within some metres: a map doesn't stop exactly where it was sent. */
const isClose = (one: Pick<LocationMap, "lat" | "lng">, other: Pick<LocationMap, "lat" | "lng">) =>
  Math.hypot((one.lat ?? 0) - (other.lat ?? 0), (one.lng ?? 0) - (other.lng ?? 0)) < 1e-4;

function asTyped(place: LocationMap, parts: AddressParts): LocationMap {
  const { flat, house, road, area, landmark } = parts;
  const known = { flat: place.flat_no ?? "", house: place.house_no ?? "", road: place.road_no ?? "", area: place.area ?? "" };
  const address = addressText(place.address ?? null, known, parts);
  return { ...place, address, flat_no: flat, house_no: house, road_no: road, area, landmark };
}

function formOf(name: string, place: LocationMap): AddressForm {
  const { address = null, lat: latitude, lng: longitude } = place;
  const numbers = { flatNo: place.flat_no ?? "", houseNo: place.house_no ?? "", roadNo: place.road_no ?? "" };
  return { name, address, latitude, longitude, ...numbers, area: place.area ?? "", landmark: place.landmark ?? "" };
}

/** As the order takes it before the customer's book has been read anew. */
function addressOf(id: number | null, { name, address, latitude: lat, longitude: lng, flatNo, houseNo, roadNo, landmark }: AddressForm) {
  const known = { id, locationId: 0, name, address, geoInformations: { lat, lng }, flatNo, houseNo, roadNo, landmark };
  return anAddress({ ...known, count: 0, isValid: 1, isSame: false });
}
