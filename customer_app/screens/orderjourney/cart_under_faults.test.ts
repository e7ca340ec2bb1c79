import { afterAll, expect, test } from "vitest";
import { clock } from "toolkit/clock.ts";
import type { HttpRequest } from "toolkit/http.ts";
import { allFates, BadNetwork } from "toolkit/testing/bad_network.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { aSlot } from "../../models/schedule_response.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { choose } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { type Dice, dice } from "toolkit/testing/dice.ts";
import { CartDataManager } from "./cart_data_manager.ts";
import { isGuestCartLeft } from "./guest_carts.ts";
import { OrderDataManager } from "./order_data_manager.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/**
 * Each phone's story follows from its seed alone. Other ones find more: `CART_SEED=100 CART_PHONES=500 npm run unit --
 * cart_under_faults`. One that fails is had again by its seed.
 */
const firstSeed = Number(process.env.CART_SEED ?? 1);
const phones = Number(process.env.CART_PHONES ?? 10);
const rounds = 4;
const tapsPerRound = 25;

let random: Dice;
let network: BadNetwork;

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const fatesOf = ({ method, url }: HttpRequest) => {
  if (!url.includes("/cart/")) return [];
  // Nobody can tell an order that comes late from one that was never placed, and a late change of a cart says whose it was.
  const isFinal = url.includes("/checkout") || (method === "PATCH" && !url.includes("/items/"));
  return isFinal ? (["lost", "answer lost"] as const) : allFates;
};

const cart = () => CartDataManager.instance;
const services = () => ServiceDataManager.instance;
const goods: [categoryId: number, serviceId: number, option: number[]][] = [
  [7, 12, []],
  [7, 703, []],
  [15, 101, []],
  [15, 205, [0, 1]],
  [15, 205, [1, 1]],
  [22, 300, []],
];

/** What the customer wants of each service. Without an entry: never chosen, or taken out again. */
const wanted = new Map<string, number>();

function chooseQuantity(): string {
  const [categoryId, serviceId, option] = goods[random.below(goods.length)]!;
  const service = services().getServiceWithId(categoryId, serviceId)!;
  const quantity = random.below(5);
  void (option.length ? cart().updateOptionServicePrice(service, option, quantity) : cart().updateFixedServicePrice(service, quantity));
  const key = `${serviceId}:${option}`;
  if (quantity) wanted.set(key, quantity);
  else wanted.delete(key);
  return `${quantity} of ${key}`;
}

/** Nothing waits beside what the checkout shows. */
const isAlone = () => !cart().isOrderNowCartAvailable() || cart().getOrderNowCarts().length === cart().cartList.length;

const otherTaps = {
  reload: () => void cart().getCartFromApi(),
  openShell() {
    void cart().clearCart();
    if (random.chance(0.7)) void cart().getCartFromApi();
  },
  reschedule() {
    const hour = 10 + random.below(8);
    cart().updateAllCartScheduleFromServiceId(12, "2030-05-03", aSlot({ key: `${hour}:00:00-${hour + 2}:00:00` }));
  },
  selectAll: () => void cart().selectAllItems(random.chance(0.5)),
  // A loader covers the screen meanwhile.
  orderNow: () => cart().setCartsForOrderNow([12]),
  orderLater: () => cart().setCartsForAddToCart(),
  async writeNote() {
    // Every way to the checkout reads the cart.
    await cart().getCartFromApi();
    if (!cart().cartId) return;
    const note = `Note ${random.below(1000)}`;
    OrderDataManager.instance.writeNote(note);
    // Where nothing waits, the note stays with what may yet be ordered with the rest.
    if (!cart().isOrderNowCartAvailable()) noteOfCart = { note, cartId: cart().cartId };
    else if (isAlone()) noteOfCart = undefined;
    void cart().updateCart();
  },
  async order() {
    if (!(await SharedPreference.isLoggedIn())) return;
    choose({ selectedAddress: anAddress({ id: 7, address: "Road 11" }), contactName: "T", contactMobile: "0" });
    // As the checkout does: it shows the cart before it orders it.
    for (const step of [() => cart().getCartFromApi(), () => cart().prepareOrder()]) if (!(await step()).success) return;
    const lines = cart().getSelectedCartList();
    const order = await cart().createPlaceOrderBody("pay_later");
    const reply = await new OrderJourneyRepository().placeOrder(order);
    network.story.push(`    ${(reply.ok && reply.data.orders?.length) || "no"} orders placed of ${lines.map(({ serviceId, option }) => `${serviceId}:${option}`)}`);
    // Nothing is ordered or changed again before the phone knows what has become of it.
    while (!(await cart().getCartFromApi()).success);
    for (const { serviceId, option } of lines) wanted.delete(`${serviceId}:${option}`);
    if (!cart().cartId) noteOfCart = undefined;
  },
  async signIn() {
    if (random.chance(0.7) || (await SharedPreference.isLoggedIn())) return;
    const customer = random.oneOf([nusrat, tanvir]);
    noteOfCart = undefined;
    cartsLeft.delete(customer);
    await marketplace.signIn(customer);
    // The next one's own cart may hold more of it.
    const hasMore = (await network.beside(() => marketplace.openCarts())).length || (await isGuestCartLeft(String(customer.id)));
    if (hasMore) wanted.clear();
    await cart().mergeGuestCartWithCustomerCart();
  },
  /** Whatever was under way; the next one on this phone begins with nothing. */
  async signOut() {
    if (random.chance(0.5) || !(await SharedPreference.isLoggedIn())) return;
    const id = await SharedPreference.getValue("user_id");
    cartsLeft.set([nusrat, tanvir].find((customer) => String(customer.id) === id)!, undefined);
    await marketplace.signOut();
    // A cart that came later would pass for that of the next guest.
    await network.calm();
    network.isBad = true;
    const isLeft = await isGuestCartLeft(id!);
    for (const cart of await marketplace.openCarts()) {
      // Whatever couldn't be moved to them is theirs all the same. One that came after the others were moved is nobody's.
      if (isLeft) guestCartsLeft.add(cart.id);
      else await marketplace.call("DELETE", `/cart/api/v1/carts/${cart.id}`);
    }
    wanted.clear();
    noteOfCart = undefined;
    await loadServices();
  },
  empty() {
    if (random.chance(0.7)) return;
    if (isAlone()) noteOfCart = undefined;
    void cart().clearCart({ clearFromServer: true });
    wanted.clear();
  },
};

/** Written for the cart itself, not for what is ordered at once. Unknown where two carts have become one, or one has gone. */
let noteOfCart: { note: string; cartId?: string } | undefined;

/** What the cart service holds for customers who have left this phone. */
const cartsLeft = new Map<typeof nusrat | typeof tanvir, string | undefined>();

const guestCartsLeft = new Set<string>();

async function loadServices(): Promise<void> {
  for (const categoryId of [7, 15, 22]) while (!(await services().getCategoryServices(categoryId)));
  for (const [category, service] of goods) {
    const day = `2030-05-${10 + random.below(18)}`;
    Object.assign(services().getServiceWithId(category, service)!, { scheduleDate: day, scheduleSlot: aSlot({ key: "09:00:00-11:00:00" }) });
  }
}

async function takeNewPhone(): Promise<void> {
  await marketplace.signOut();
  await marketplace.reset("2024-05-01T08:00:00");
  await cart().getCartFromApi();
  await loadServices();
  wanted.clear();
  noteOfCart = undefined;
  cartsLeft.clear();
  guestCartsLeft.clear();
}

async function live(seed: number): Promise<void> {
  random = dice(seed);
  network = new BadNetwork(random, fatesOf);
  const undo = network.begin();
  await takeNewPhone();
  const names = Object.keys(otherTaps) as (keyof typeof otherTaps)[];
  for (let round = 0; round < rounds; round++) {
    network.story.push(`round ${round}`);
    network.isBad = true;
    for (let tap = 0; tap < tapsPerRound; tap++) {
      const name = random.chance(0.75) ? undefined : names[random.below(names.length)]!;
      network.story.push(name ?? chooseQuantity());
      if (name) await otherTaps[name]();
      if (random.chance(0.4)) await network.wait(random.below(12));
    }
    await network.calm();
    // Sometimes the customer is away for longer than a request can be underway.
    if (random.chance(0.3)) clock.set(new Date(clock.nowMs() + 180_000));
    await cart().getCartFromApi();

    const told = `seed ${seed}\n${network.story.join("\n")}`;
    const onPhone = cart().cartList.map((line) => ({
      id: line.cartItemId,
      key: `${line.serviceId}:${line.option}`,
      quantity: line.quantity,
      isSelected: line.isSelected,
      start: line.slot?.key?.slice(0, 8) ?? "",
    }));
    const open = (await marketplace.openCarts()).filter((one) => one.cart_items.length > 0 && !(one.guest_id && guestCartsLeft.has(one.id)));
    const onService = open.flatMap((one) => one.cart_items).map((item) => ({
      id: item.id,
      key: `${item.service_id}:${item.options}`,
      quantity: item.quantity,
      isSelected: item.status === "created",
      start: item.schedule_start_time.slice(11, 19),
    }));
    const byId = (one: { id?: string }, other: { id?: string }) => one.id!.localeCompare(other.id!);
    expect(onPhone.toSorted(byId), told).toEqual(onService.toSorted(byId));
    expect(open.length, told).toBeLessThanOrEqual(1);
    const kept = new Map(onPhone.map(({ key, quantity }) => [key, quantity]));
    for (const [customer, before] of cartsLeft) {
      const now = JSON.stringify(await marketplace.get(`/cart/api/v1/carts/?customer_id=${customer.id}&status=created`));
      expect(now, `${told}\n${customer.name} has left`).toBe(before ?? now);
      cartsLeft.set(customer, now);
    }
    await cart().setCartsForAddToCart();
    await cart().updateCart();
    const known = (await marketplace.openCarts()).find(({ id }) => id === open[0]?.id);
    if (noteOfCart && known?.id === noteOfCart.cartId) expect(known.additional_info, told).toBe(noteOfCart.note);
    for (const [key, quantity] of wanted) expect(kept.get(key), `${told}\nThe customer wants ${key}`).toBe(quantity);
  }
  undo();
}

test("phone and cart service agree in the end, whatever the network does", { timeout: 3_600_000 }, async () => {
  for (let seed = firstSeed; seed < firstSeed + phones; seed++) await live(seed);
});
