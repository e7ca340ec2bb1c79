import { afterAll, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { CarRentalHomeViewState } from "./car_rental_home_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test("looking at cars leaves the order of the cart as it is", async () => {
  await marketplace.signIn(nusrat);
  const chosen = { selectedAddress: { id: 1 }, selectedPromotion: { id: 1 }, additionalInfo: "Ring twice" };
  Object.assign(OrderDataManager.instance, chosen);
  const { navigatorKey: navigator } = NavigationUtil;
  new CarRentalHomeViewState(new ViewContext(navigator, navigator.open("page", null).entry), true).initState();
  expect(OrderDataManager.instance).toMatchObject(chosen);
});
