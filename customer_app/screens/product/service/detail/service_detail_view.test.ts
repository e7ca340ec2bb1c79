/*
 * Feeds replies straight into the state of a service's page, without drawing it, and checks what
 * ends up on the shared service object. The same reply is taken in twice with a cart change
 * between, since the second pass must not undo that change.
 */
import { afterAll, expect, test } from "vitest";
import type { ViewContext } from "toolkit/view_state.ts";
import { ServiceDetailResponse } from "../../../../models/service_detail_response.ts";
import { Marketplace } from "../../../../testing/marketplace.ts";
import { ScreenStates } from "../../../../utils/screen_states_enum.ts";
import { SharedPreference } from "../../../../utils/shared_preference/shared_preference.ts";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { ServiceDetailViewState } from "./service_detail_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test("what the page learns reaches the shared service, but never an older price", async () => {
  // Stored before the reply is taken in, because that is when the page starts its EMI check.
  await SharedPreference.setValue("emi_price", "400");
  await ServiceDataManager.instance.getCategoryServices(7);
  const service = ServiceDataManager.instance.getServiceWithId(7, 12)!;
  const props = { source: "", categoryId: 7, serviceId: 12, discountText: "", priceModel: service.priceModel };
  // A context with only mounted is enough: initState is not called, so no back handler is set and
  // no load starts.
  const page = new ServiceDetailViewState({ mounted: true } as ViewContext, props);
  const reply = ServiceDetailResponse.fromJson({
    code: 200,
    service: { id: 12, category: { id: 7 }, avg_rating: "4.1", order_count: 9, usp: ["New"] },
  });

  page.onServiceDetailLoadSuccess(reply);
  await CartDataManager.instance.updateFixedServicePrice(service, 5);
  // After the order the page takes its reply in once more.
  page.onServiceDetailLoadSuccess(reply);
  // The page does not wait for the EMI check, so the test has to poll for its result.
  await expect.poll(() => page.isEmiOffered).toBe(true);
  expect(service).toMatchObject({ avg_rating: 4.1, order_count: 9, usp: ["New"], priceModel: { cartQty: 5 } });

  // Category 99 was never loaded here, so the lookup finds no shared service and the page turns to
  // NO_DATA.
  const unknown = ServiceDetailResponse.fromJson({ code: 200, service: { id: 12, category: { id: 99 } } });
  page.onServiceDetailLoadSuccess(unknown);
  expect(page.screenState).toBe(ScreenStates.NO_DATA);
});
