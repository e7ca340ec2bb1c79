import { afterAll, expect, test } from "vitest";
import { endSession } from "toolkit/session.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { wish, wishesOf } from "../../../orderjourney/cart_decisions.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { ServiceListViewState } from "./service_list_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const navigator = NavigationUtil.navigatorKey;
const services = () => ServiceDataManager.instance;

async function open(categoryId: number, arrival: { serviceId?: number; mode?: string } = {}): Promise<ServiceListViewState> {
  await services().getCategoryServices(categoryId);
  const { entry } = navigator.open("page", "list", { name: "ServiceListView" });
  const state = new ServiceListViewState(new ViewContext(navigator, entry), { source: "", categoryId, ...arrival });
  state.onServiceListLoadSuccess(services().getCategory(categoryId)!);
  return state;
}

test("a service's page that a search has opened can be come back to", async () => {
  await open(22, { serviceId: 300, mode: "forServiceDetail" });
  navigator.open("page", "number");
  NavigationUtil.popUntil("service-detail");
  expect(navigator.entries.map(({ name }) => name).slice(-2)).toEqual(["ServiceListView", "service-detail"]);
});

test("a code that is applied before the cart has come is the customer's latest word", async () => {
  await marketplace.signOut();
  await marketplace.signIn(nusrat);
  await services().getCategoryServices(22);
  const service = services().getServiceWithId(22, 300)!;
  await CartDataManager.instance.updateFixedServicePrice(service, 1);
  const { order } = CartDataManager.instance;
  await wish(order, { categoryId: 15 });
  endSession();
  const late = await marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void CartDataManager.instance.getCartFromApi());
  const list = await open(15);
  list.voucher = { promo_code: "SAVE15" };
  list.applyVoucher();
  await late.arrived();
  await expect.poll(() => wishesOf(order)).toMatchObject([{ categoryId: 15, code: "SAVE15" }]);
});

test("a promo code is of no use as soon as a discounted service is in the cart", async () => {
  const list = await open(15);
  const choose = (id: number) => CartDataManager.instance.updateFixedServicePrice(services().getServiceWithId(15, id)!, 2);
  await choose(1501);
  expect(list.takesPromo).toBe(true);
  await choose(101);
  expect(list.takesPromo).toBe(false);
});
