import { afterAll, expect, test, vi } from "vitest";
import { toast } from "toolkit/messages.tsx";
import { carryOn, waive } from "toolkit/unfinished.ts";
import { nusrat } from "local_services/seed/people.ts";
import { PaymentRepository } from "../repository/payment_repository.ts";
import { dataOf } from "../testing/data_of.ts";
import { Marketplace } from "../testing/marketplace.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { beginPayment } from "./payments.ts";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test("whoever has paid beside a payment that arrives after all hears that the order is paid twice", async () => {
  await marketplace.reset("2024-05-01T08:00:00");
  await marketplace.signIn(nusrat);
  const navigator = NavigationUtil.navigatorKey;
  navigator.replaceAll(null, { name: "home-page" });
  const jobIds = [904_876];
  const pay = async () => dataOf(await new PaymentRepository().billClear({ jobIds, method: "bkash" })).payment!;
  const [first, second] = [await pay(), await pay()];
  await waive(dataOf(await beginPayment(first.transaction_id!, { by: "gateway", amount: 1000, jobIds })));
  await fetch(`${second.link}/pay`);
  await fetch(`${first.link}/pay`);
  void carryOn();
  await vi.waitFor(() => expect(navigator.top?.content).toMatchObject({ props: { title: "Your order is paid twice" } }));
  expect(navigator.top?.content).toMatchObject({ props: { message: expect.stringContaining("৳1,000 more") } });
  expect(toast.current).toBeUndefined();
});
