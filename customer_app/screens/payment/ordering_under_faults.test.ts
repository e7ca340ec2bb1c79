import { autorun } from "mobx";
import { afterAll, expect, test } from "vitest";
import { clock } from "toolkit/clock.ts";
import { BadNetwork } from "toolkit/testing/bad_network.ts";
import { groupBy } from "toolkit/group_by.ts";
import { dice } from "toolkit/testing/dice.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { aSlot } from "../../models/schedule_response.ts";
import { choose } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { PriceDataManager } from "../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../orderjourney/service_data_manager.ts";
import { OrderPaymentPresenter } from "./order_payment_presenter.ts";

/** The story follows from its seed alone. Other ones find more: `ORDER_SEED=123 npm run unit -- ordering_under_faults`. */
const seed = Number(process.env.ORDER_SEED ?? 1);
const rounds = Number(process.env.ORDER_ROUNDS ?? 20);

const random = dice(seed);
const network = new BadNetwork(random, ({ url }) => (/\/checkout|\/orders\?|\/cart\//.test(url) ? ["lost", "answer lost"] : []));
const { story } = network;

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const navigator = NavigationUtil.navigatorKey;
const cart = () => CartDataManager.instance;
const services = () => ServiceDataManager.instance;
type Customer = typeof nusrat | typeof tanvir;

/** What a customer confirmed, and what the app has said of it. */
interface Confirmed {
  by: Customer;
  /** The services of each category. */
  orders: string[];
  told: "nothing" | "placed" | "not placed" | "not known";
}

const wordsFor = (lines: readonly { serviceId?: number; quantity: number }[]) =>
  lines.map(({ serviceId, quantity }) => `${quantity} × ${serviceId}`).toSorted().join(", ");

async function openCheckout(customer: Customer): Promise<void> {
  await marketplace.signIn(customer);
  await cart().getCartFromApi();
  for (const [category, id] of [[7, 12], [7, 703], [22, 300]] as const) {
    await services().getCategoryServices(category);
    const service = services().getServiceWithId(category, id)!;
    Object.assign(service, { scheduleDate: "2024-05-06", scheduleSlot: aSlot({ key: "09:00:00-11:00:00" }) });
    void cart().updateFixedServicePrice(service, 1 + random.below(3));
    // One from an earlier visit has a time of its own, or none.
    cart().updateAllCartScheduleFromServiceId(id, "2024-05-06", aSlot({ key: "09:00:00-11:00:00" }));
  }
  await cart().updateCartSelectStatus();
  if (random.chance(0.5)) cart().cartList[random.below(3)]!.isSelected = false;
  const address = anAddress({ id: 50_127, address: "Gulshan" });
  choose({ selectedAddress: address, contactName: customer.name!, contactMobile: customer.mobile });
  await cart().updateCart();
  PriceDataManager.instance.calculateTotalPrices();
}

function confirm(by: Customer): Confirmed & { end: Promise<unknown> } {
  const groups = groupBy(cart().getSelectedCartList(), ({ categoryId }) => categoryId);
  const confirmed: Confirmed = { by, orders: [...groups.values()].map(wordsFor), told: "nothing" };
  const presenter = new OrderPaymentPresenter(new ViewContext(navigator, navigator.open("page", null).entry));
  presenter.readOrdersBefore();
  const order = async () => {
    const placement = await presenter.placeOrder("pay_later");
    // After many orders a slot is full: a part is refused then, and the customer is told.
    if (placement?.is === "placed") confirmed.told = placement.isSomeRefused || (await placement.left).length ? "nothing" : "placed";
    else confirmed.told = placement?.message.includes("don’t know") ? "not known" : "not placed";
  };
  return Object.assign(confirmed, { end: order() });
}

/** What may happen between the tap and the order. */
const meanwhile = {
  nothing() {},
  link() {
    void cart().clearCart();
    void cart().getCartFromApi();
    void cart().updateCartSelectStatus();
  },
  change: () => void cart().updateFixedServicePrice(services().getServiceWithId(7, 12)!, 5),
  async otherPhone() {
    const [open] = await marketplace.openCarts();
    const item = open?.cart_items[0];
    if (item) await marketplace.call("PATCH", `/cart/api/v1/carts/${open.id}/items/${item.id}`, { ...item, quantity: 9 });
  },
  signOut: () => marketplace.signOut(),
};

async function ordersOf({ id, rememberToken }: Customer): Promise<Map<number, string>> {
  const of = `/marketplace/v2/customers/${id}`;
  const { orders = [] } = await marketplace.get(`${of}/orders?remember_token=${rememberToken}`);
  const found = new Map<number, string>();
  for (const { job_id } of orders) {
    const { job } = await marketplace.get(`${of}/jobs/${job_id}?remember_token=${rememberToken}`);
    found.set(job_id, wordsFor(job.services.map((one: any) => ({ serviceId: one.service_id ?? one.id, quantity: one.quantity }))));
  }
  return found;
}

/** Whatever an earlier order asks about. */
const answerSheets = () =>
  autorun(() => {
    const { top } = navigator;
    if (top?.kind !== "sheet") return;
    const word = random.oneOf([undefined, "check", "repeat", "keep", "both"]);
    story.push(`is asked: ${(top.content as any).props.title}; says ${word}`);
    setTimeout(() => navigator.close(top, word));
  });

test(`what was confirmed is ordered, once, by whoever confirmed it (seed ${seed})`, { timeout: 600_000 }, async () => {
  const undo = network.begin();
  const stopAnswering = answerSheets();
  for (let round = 0; round < rounds; round++) {
    await marketplace.signOut();
    await marketplace.reset("2024-05-01T08:00:00");
    story.length = 0;
    const before = [await ordersOf(nusrat), await ordersOf(tanvir)];
    const all: Confirmed[] = [];
    for (let visit = 0; visit < 3; visit++) {
      const customer = random.oneOf([nusrat, tanvir]);
      story.push(`${customer.name} opens the checkout`);
      await openCheckout(customer);
      network.isBad = true;
      for (let tap = 0; tap < 2; tap++) {
        const confirmed = confirm(customer);
        all.push(confirmed);
        const name = random.oneOf(["nothing", "nothing", "nothing", "link", "change", "otherPhone", "signOut"] as const);
        story.push(`confirms ${confirmed.orders.join(" and ")}; then ${name}`);
        await network.wait(random.below(20));
        await meanwhile[name]();
        if (name === "signOut") break;
        await confirmed.end;
        story.push(`is told: ${confirmed.told}`);
        // The phone's clock may be wrong.
        clock.set(new Date(Date.parse("2024-05-01T08:00:00") + random.oneOf([-1, 0, 1]) * 3_600_000));
      }
      await network.calm();
      await marketplace.signOut();
    }

    const words = `seed ${seed}, round ${round}\n${story.join("\n")}`;
    for (const [at, customer] of [nusrat, tanvir].entries()) {
      const made = [...(await ordersOf(customer))].filter(([id]) => !before[at]!.has(id)).map(([, order]) => order);
      const own = all.filter(({ by }) => by === customer);
      const possible = own.filter(({ told }) => told !== "not placed").flatMap(({ orders }) => orders);
      for (const order of made) {
        expect(possible, `${words}\nOrdered for ${customer.name}: ${order}`).toContain(order);
        possible.splice(possible.indexOf(order), 1);
      }
      const claimed = own.filter(({ told }) => told === "placed").flatMap(({ orders }) => orders);
      for (const order of claimed) expect(made, `${words}\n${customer.name} was told that this is ordered`).toContain(order);
    }
  }
  undo();
  stopAnswering();
});
