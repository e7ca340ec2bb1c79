/*
 * Holds the customers' addresses and turns them into the shape the app's lists expect. The book
 * starts with four of one customer, whose street parts are looked up from their coordinates.
 */
import { nusrat } from "./people.ts";
import { addressAt, locationAt } from "./places.ts";

export interface SavedAddress {
  id: number;
  customerId: number;
  name: string;
  address: string;
  lat: number;
  lng: number;
  flat_no: string;
  house_no: string;
  road_no: string;
  area: string;
  landmark: string;
  /** One that was only typed for an order is kept for it, but not listed. */
  isSaved: boolean;
}

/**
 * The point must be one that addressAt knows, or taking its answer apart throws.
 */
const ofNusrat = (id: number, name: string, lat: number, lng: number, flat_no: string, landmark = ""): SavedAddress => {
  const { address, house_no, road_no, area } = addressAt(lat, lng)!;
  return { id, customerId: nusrat.id, name, address, lat, lng, flat_no, house_no, road_no, area, landmark, isSaved: true };
};

class AddressBook {
  addresses: SavedAddress[] = [
    ofNusrat(50_127, "Home", 23.7962, 90.4106, "5B", "Blue gate"),
    ofNusrat(50_110, "Ammu’s place", 23.7468, 90.3731, "3A", "Opposite the lake"),
    ofNusrat(50_131, "Gym", 23.7931, 90.3991, ""),
    ofNusrat(50_144, "Office", 23.7812, 90.4162, "Level 7"),
  ];

  /**
   * Includes addresses that aren't saved; whoever lists them has to look at isSaved.
   */
  of(customerId: number): SavedAddress[] {
    return this.addresses.filter((address) => address.customerId === customerId);
  }

  /**
   * Takes "50127" as well as 50127; undefined becomes NaN, which equals no id. It doesn't ask
   * whose address it is.
   */
  byId(id: number | string | null | undefined): SavedAddress | undefined {
    return this.addresses.find((address) => address.id === Number(id));
  }
}

/** `world.part(addressBook)` */
export const addressBook = () => new AddressBook();

/** An address as the app's lists carry it. */
export function listedAddress({ id, name, address, lat, lng, flat_no, house_no, road_no, area, landmark }: SavedAddress) {
  // The customer's id and isSaved are not passed on, and location_id is null where no location is
  // found.
  return {
    id,
    location_id: locationAt(lat, lng)?.id ?? null,
    address,
    name,
    geo_informations: { lat, lng },
    flat_no,
    road_no,
    house_no,
    block_no: null,
    sector_no: null,
    city: "Dhaka",
    street_address: null,
    area,
    landmark,
    count: 0,
    is_valid: 1,
    is_same: false,
  };
}
