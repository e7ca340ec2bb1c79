/*
 * Checks against a running test marketplace that a job without a provider can be rescheduled, and
 * that the request for times then names no partner.
 */
import { afterAll, expect, test } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { OrderDetailsRepository } from "../../repository/order_details_repository.ts";
import { dataOf } from "../../testing/data_of.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScheduleView } from "../screens.tsx";
import { chooseAnotherTime } from "./another_time.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test("an order for which nobody has been found yet can have another time, too", async () => {
  await marketplace.signIn(nusrat);
  const navigator = NavigationUtil.navigatorKey;
  const context = new ViewContext(navigator, navigator.open("page", null).entry);
  const { job } = dataOf(await new OrderDetailsRepository().getOrderDetail({ jobId: 905_187 }));
  // Not awaited, because it ends only after the schedule page does. The job is a loaded order with
  // its partner taken out.
  void chooseAnotherTime(context, { ...job!, partner_id: undefined });
  await expect.poll(() => navigator.top?.content).toMatchObject({ type: ScheduleView });
  // The parameter must be absent altogether, not just empty.
  expect((await marketplace.requests("/times"))[0]!.query).not.toHaveProperty("partner");
});
