import type { Address } from "../../models/address_list_response.ts";
import type { LocationModel } from "../../models/location_model.ts";
import { EventBusUtils, HomeRefresh } from "../../utils/event_bus_utils.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { LocationMap } from "../location/location_map.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { addressEdited } from "../orderjourney/cart_decisions.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";

/** Somebody comes to where the address has its pin now: an order must not keep the words for the old one. */
export async function editInOrder(address: Address): Promise<void> {
  const cart = CartDataManager.instance;
  const edit = () => {
    const order = OrderDataManager.instance;
    order.deliveryAddresses = order.deliveryAddresses.map((one) => (one.id === address.id ? address : one));
    return addressEdited(cart.cartId, address);
  };
  void edit();
  // Another phone may have chosen the address since the cart was read, or another one instead.
  await cart.syncCart();
  await edit();
  await cart.updateCart();
}

/** The home follows the saved address that it was chosen by. `place` knows its area only if the pin was moved. */
export async function editInHome({ id, name, address }: Address, place: LocationMap): Promise<void> {
  const home = await SharedPreference.getLocationData();
  if (home.addressId !== id) return;
  const { lat: latitude, lng: longitude, location_id: locationId = home.locationId } = place;
  await LocationUtil.setHomeLocation({ ...home, name, address, latitude, longitude, locationId });
  if (latitude !== home.latitude || longitude !== home.longitude) await offerAnew();
}

/**
 * The same where another phone has edited the address. `asked` is the home as the addresses were asked for: who has changed it
 * since knows better than they do.
 */
export async function followInHome(addresses: readonly Address[], asked: LocationModel | undefined): Promise<void> {
  const home = await SharedPreference.getLocationData();
  const saved = addresses.find(({ id }) => id !== null && id === home.addressId);
  const { lat = null, lng = null } = saved?.geoInformations ?? {};
  if (!saved || lat === null || lng === null || JSON.stringify(home) !== JSON.stringify(asked)) return;
  await editInHome(saved, { lat, lng, location_id: saved.locationId ?? undefined });
}

/** The cart and the lists that lie open hold the services themselves: they stay, and take what they cost at the new place. */
async function offerAnew(): Promise<void> {
  await SharedPreference.removeSharedPreferenceItemUsingKey("home_settings");
  const services = ServiceDataManager.instance;
  for (const { id } of services.loadedCategories) void services.refreshCategory(id!);
  EventBusUtils.getInstance().fire(new HomeRefresh());
}
