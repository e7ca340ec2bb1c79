/*
 * Turns typed text, a picked prediction or a saved address into a place whose services can be
 * checked. Typed text goes through autoCompleteSearch, which answers by the view's callbacks. A
 * picked prediction goes to getPlaceDetails; the view then builds an address from the details and
 * hands it to getGeoAddress, which adds road, house and area and ends in selectLocation. A saved
 * address enters at selectLocation directly. The counter lastSearch decides whose answer may still
 * reach the view.
 */
import { isUnknown } from "toolkit/answer.ts";
import { toast } from "toolkit/messages.tsx";
import type { PlacesClient } from "toolkit/places.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Address } from "../../models/address_list_response.ts";
import { renameParts } from "../../models/address_parts.ts";
import { AddressRepository } from "../../repository/address_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import type { LocationPurpose, LocationSource } from "../location/location_map.ts";
import { detailsOf, lookUpPlace } from "../location/look_up_place.ts";
import { namedParts } from "../location/named_parts.ts";
import { ServiceAndLocationChecker } from "../location/service_location_checker.tsx";
import type { LocationSearchInterface } from "./location_search_interface.ts";

export class LocationSearchPresenter {
  private readonly view: LocationSearchInterface;
  private readonly fromScreen: LocationSource | undefined;
  private readonly purpose: LocationPurpose | undefined;
  private readonly repository = new AddressRepository();
  /** Only the answer to the last search counts. */
  private lastSearch = 0;

  constructor(view: LocationSearchInterface, fromScreen?: LocationSource, purpose?: LocationPurpose) {
    this.view = view;
    this.fromScreen = fromScreen;
    this.purpose = purpose;
  }

  async autoCompleteSearch(places: PlacesClient, text: string): Promise<void> {
    const search = ++this.lastSearch;
    this.view.onAddressListLoading(true);
    const predictions = await places.autocomplete(text, "bd");
    // If search 1 answers after search 2 has begun, 1 no longer equals 2 and the answer is
    // dropped. It leaves the loading mark alone too, since that now belongs to the newer search.
    if (search !== this.lastSearch) return;
    // An empty list means nothing was found and gives isLost false; no list at all means the
    // answer got lost and gives isLost true.
    if (predictions?.length) this.view.onAddressSearchSuccess(predictions);
    else this.view.onAddressSearchError({ isLost: !predictions });
    this.view.onAddressListLoading(false);
  }

  forgetSearch(): void {
    // Raising the number without asking anything makes the answer still under way count as
    // outdated.
    this.lastSearch++;
  }

  async getPlaceDetails(places: PlacesClient, placeId: string): Promise<void> {
    const reply = await lookUpPlace(this.view.onShowLoading, () => detailsOf(places, placeId));
    // Details without a location take the failure path, because the next step looks the address up
    // by its coordinates.
    if (reply.ok && reply.data.location) this.view.onAddressDetailsSuccess(reply.data);
    else this.tellMissing(reply);
  }

  async getGeoAddress(context: ViewContext, address: Address): Promise<void> {
    const { lat, lng } = address.geoInformations ?? {};
    const ask = () => this.repository.getGeoAddress({ latitude: lat ?? 0, longitude: lng ?? 0 });
    const reply = await lookUpPlace(this.view.onShowLoading, ask);
    if (!reply.ok) return this.tellMissing(reply);
    const { roadNo, houseNo, area } = namedParts(address.address, reply.data.location);
    // Changes the caller's own object, so selectLocation below reads the new parts from the same
    // address.
    Object.assign(address, { roadNo, houseNo, area });
    void this.selectLocation(context, address);
  }

  async selectLocation(context: ViewContext, address: Address): Promise<void> {
    const checker = new ServiceAndLocationChecker(this.repository, context, ({ address_name, location_name }) =>
      EventsTracker.setLogForSelectAddressFromAddressSearch({
        address_name: address_name ?? location_name ?? "Address",
        medium: this.fromScreen,
      }),
    );
    const place = {
      from_screen: this.fromScreen,
      purpose: this.purpose,
      address_id: address.id,
      address_name: address.name,
      address: address.address,
      lat: address.geoInformations?.lat ?? null,
      lng: address.geoInformations?.lng ?? null,
      ...renameParts(address, "address", "place"),
    };
    await checker.checkServiceAvailability(place, (isLoading) => this.view.onShowLoading(isLoading));
  }

  private tellMissing(reply: Reply<unknown>): void {
    if (!isUnknown(reply)) toast.show("Address Detail Not Found");
  }
}
