import type { Address } from "../../models/address_list_response.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { LocationMap } from "../location/location_map.ts";
import { moveHome } from "../location/move_home.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";

/** Somebody comes to where the address has its pin now: an order must not keep the words for the old one. */
export async function editInOrder(address: Address): Promise<void> {
  const known = OrderDataManager.instance;
  known.deliveryAddresses = known.deliveryAddresses.map((one) => (one.id === address.id ? address : one));
  const cart = CartDataManager.instance;
  // Another phone may have chosen the address since the cart was read, or another one instead.
  await cart.syncCart();
  const order = OrderDataManager.instance;
  if (order.selectedAddress?.id !== address.id) return;
  order.selectedAddress = address;
  await cart.updateCart();
}

/** The home follows the saved address that it was chosen by. `place` knows its area only if the pin was moved. */
export async function editInHome({ id, name, address }: Address, place: LocationMap): Promise<void> {
  const home = await SharedPreference.getLocationData();
  if (home.addressId !== id) return;
  const { lat: latitude, lng: longitude, location_id: locationId = home.locationId } = place;
  const edited = { ...home, name, address, latitude, longitude, locationId };
  if (latitude === home.latitude && longitude === home.longitude) return void (await LocationUtil.setHomeLocation(edited));
  await moveHome(edited);
  // The cart is still shown, and its services cost something else there.
  void CartDataManager.instance.readPrices();
}
