/*
 * Turns a service and the state of the cart into the payloads that EventsTracker sends. The
 * landing event and the commerce event draw on the service itself, while the add and maximum
 * events also read the selected totals of PriceDataManager. Those totals are taken at the moment
 * of the call, so the cart has to be changed before an event that should tell of the change.
 */
import type { Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import type { Contents } from "../../../../utils/events/service_content.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";

/** The customer looks at the service closely. */
export function logLandingOnService({ id, name, min_quantity, min_price }: Service): void {
  EventsTracker.setLogForUserLandsOnServiceDetail({
    content_id: String(id ?? ""),
    name,
    quantity: min_quantity ?? 0,
    value: min_price ?? 0,
  });
}

interface UserAdds {
  contents?: Contents;
  /** The location's id when the chosen place has none. */
  unplaced?: string | null;
}

/** The commerce event of an add. */
export async function logUserAddsToCart(
  { id, name, min_quantity, min_price }: Service,
  { contents = [{ id: String(id ?? ""), quantity: String(min_quantity ?? "") }], unplaced = "0" }: UserAdds = {},
): Promise<void> {
  // Nothing is sent until the location is known, and a failed lookup sends nothing.
  const { locationId } = await LocationUtil.checkLocation();
  EventsTracker.setLogForUserAddsToCart({
    contents,
    service_name: name ?? "",
    location_id: locationId === null ? unplaced : String(locationId),
    item_count: min_quantity ?? 0,
    value: min_price ?? 0,
  });
}

interface Added {
  source: string;
  medium: string;
  secondsSpent: number;
  master?: { id?: number; name?: string };
  /** Left out, it is what the cart costs. */
  price?: number | undefined;
  secondary?: { id?: number; name?: string };
}

export function logAddToCart(service: Service, added: Added): void {
  const { source, medium, secondsSpent, master, secondary } = added;
  const { discountedTotal, itemCount } = PriceDataManager.instance.selectedTotals;
  // A given secondary category replaces the service's own as a pair, so an id is not mixed with a
  // foreign name.
  const category = secondary ?? { id: service.category_id, name: service.category_name };
  // Presence of the price key decides: with a total of 900, leaving it out sends 900, while an
  // explicit undefined is sent as undefined.
  EventsTracker.logForAddToCart({
    medium,
    source,
    service_id: service.id,
    service_name: service.name ?? "",
    ...(master && { master_category_id: master.id, master_category_name: master.name ?? "" }),
    secondary_category_id: category.id,
    secondary_category_name: category.name ?? "",
    price: "price" in added ? added.price : discountedTotal,
    quantity: service.min_quantity ?? 0,
    cart_quantity: itemCount,
    time_spent: secondsSpent,
  });
}

/**
 * The default totals are read anew at each call; a caller may hand in earlier ones instead.
 */
export function logMaxOrderAmount(service: Service, source: string, totals = PriceDataManager.instance.selectedTotals): void {
  const { discountedTotal, itemCount } = totals;
  EventsTracker.setLogForMaxOrderAmount({
    source,
    secondary_category_id: service.category_id,
    secondary_category_name: service.category_name,
    cart_amount: discountedTotal,
    cart_quantity: itemCount,
  });
}
