import type { Address } from "../../models/address_list_response.ts";
import type { PartsIn } from "../../models/address_parts.ts";

/** What a place is chosen for. Decides where the customer goes with it. */
export type LocationPurpose =
  | "toHomeLocationSet"
  | "toDeliveryAddressSet"
  | "for_edit_from_checkout"
  | "toEditSaveAddress"
  | "toHomeAddressSet"
  | "toWorkAddressSet"
  | "toNewAddressSet";

/** Where the choice of a place began. */
export type LocationSource =
  | "from OrderJourney"
  | "from Home"
  | "from SaveAddress"
  | "from LocationSearch"
  | "from CarRental"
  | "from CarRentalPickup"
  | "from CarRentalDropOff";

/** A chosen place on its way from one screen to the next. */
export interface LocationMap extends Partial<PartsIn<"place", string | null>> {
  purpose?: LocationPurpose;
  from_screen?: LocationSource;
  lat: number | null;
  lng: number | null;
  /** The phone is somewhere around the point, and nobody has moved the pin from there. */
  isRough?: boolean;
  address?: string | null;
  /** What the map says of the point, where `address` may be the customer's own words. Null: nothing. Left out: `address`. */
  pinAddress?: string | null;
  /** Only a saved address has one. */
  address_id?: number | null;
  address_name?: string | null;
  location_id?: number | null;
  location_name?: string | null;
  /** The saved address that is being edited. */
  address_object?: Address;
}

export function isLocationMap(value: unknown): value is LocationMap {
  return typeof value === "object" && value !== null && "lat" in value && "purpose" in value;
}
