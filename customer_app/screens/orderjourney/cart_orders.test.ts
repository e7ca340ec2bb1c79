import { afterAll, beforeEach, describe, expect, test } from "vitest";
import { keptPrefix, preferences } from "toolkit/key_value_store.ts";
import { endSession } from "toolkit/session.ts";
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { aSlot } from "../../models/schedule_response.ts";
import { OrderJourneyRepository } from "../../repository/order_journey_repository.ts";
import { choose as say } from "../../testing/choose.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { CartDataManager } from "./cart_data_manager.ts";
import { addressDeleted, wish, wishesOf } from "./cart_decisions.ts";
import { type OrderChoices, OrderDataManager } from "./order_data_manager.ts";
import { OrderJourneyManager } from "./order_journey_manager.tsx";
import { ServiceDataManager } from "./service_data_manager.ts";

// A stove is cleaned at once, for Imran in Banani. A deep cleaning for Rina in Gulshan waits meanwhile.

const [cleaning, stove] = [12, 300];
const cart = () => CartDataManager.instance;
const order = () => OrderDataManager.instance;
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

const choices = (contactName: string, contactMobile: string, additionalInfo: string, id: number, address: string): OrderChoices => ({
  ...{ contactName, contactMobile, isContactSuggested: false, additionalInfo },
  selectedAddress: anAddress({ id, address }),
});
const rinas = choices("Rina", "+8801911000001", "Ring twice", 5, "Gulshan");
const imrans = choices("Imran Kabir", "+8801921730045", "Ring for the stove", 7, "Road 11, Banani");
const headerOf = ({ contactName, contactMobile, additionalInfo, selectedAddress }: OrderChoices) => ({
  ...{ name: contactName, mobile: contactMobile, additional_info: additionalInfo },
  ...{ address_id: selectedAddress!.id, address: selectedAddress!.address },
});

async function add(serviceId: number, categoryId: number, quantity = 2): Promise<void> {
  await ServiceDataManager.instance.getCategoryServices(categoryId);
  const service = ServiceDataManager.instance.getServiceWithId(categoryId, serviceId)!;
  Object.assign(service, { scheduleDate: "2024-05-02", scheduleSlot: aSlot({ key: "09:00:00-11:00:00", value: "9 - 11 AM" }) });
  await cart().updateFixedServicePrice(service, quantity);
}

/** As the screens do: the last call is sent by the checkout as it is left. */
function choose(choices: Partial<OrderChoices>): Promise<unknown> {
  say(choices);
  return cart().updateCart();
}

async function onOtherPhone(serviceId: number): Promise<void> {
  const [{ id, cart_items: items }] = await marketplace.openCarts();
  const item = items.find((one: any) => one.service_id === serviceId);
  await marketplace.call("DELETE", `/cart/api/v1/carts/${id}/items/${item.id}`);
}

function addWaiting(): void {
  expect(cart().orderWaiting(ServiceDataManager.instance.getServiceWithId(7, cleaning)!, [])).toBe(true);
}

async function place(): Promise<void> {
  await cart().prepareOrder(async () => {
    await new OrderJourneyRepository().placeOrder(await cart().createPlaceOrderBody("pay_later"));
  });
  await cart().getCartFromApi();
}

let minute = 0;
beforeEach(async () => {
  await marketplace.signOut();
  await marketplace.reset(new Date(2024, 4, 1, 8, (minute += 3)).toISOString());
  await marketplace.signIn(nusrat);
  await cart().getCartFromApi();
  await add(cleaning, 7);
  await add(stove, 22);
  await choose(rinas);
  await cart().setCartsForOrderNow([stove]);
});

describe("an order at once and what waits are two orders", () => {
  const turnBack = () => cart().setCartsForAddToCart();
  const endApp = async () => endSession();

  type Way = [way: string, end: () => Promise<unknown>, left: number[], whose: OrderChoices, again?: OrderChoices];
  type Call = [call: string, begin: () => Promise<{ arrived(): Promise<void> } | undefined>];
  const lastCall = "the checkout’s last call";
  const ways: Way[] = [
    ["it is placed", async () => (await place(), await turnBack()), [cleaning], rinas],
    [
      "it is refused, and the customer turns back",
      async () => {
        await marketplace.fault({ path: "/checkout", method: "POST", body: { code: 400, message: "Not now" } });
        await place();
        await turnBack();
      },
      [cleaning, stove],
      rinas,
      imrans,
    ],
    ["the customer turns back", turnBack, [cleaning, stove], rinas, imrans],
    ["what waited is ordered with it, and the customer turns back", async () => (addWaiting(), await turnBack()), [cleaning, stove], imrans],
    ["the bin is tapped", () => cart().clearCart({ clearFromServer: true }), [cleaning], rinas],
    ["the app is ended", endApp, [cleaning, stove], rinas, imrans],
    ["the customer signs out, and in again", async () => (await marketplace.signOut(), await marketplace.signIn(nusrat)), [cleaning, stove], rinas, imrans],
    ["another phone has taken out the stove", async () => (await onOtherPhone(stove), await turnBack()), [cleaning], rinas],
    ["another phone has taken out what waited, and the customer turns back", async () => (await onOtherPhone(cleaning), await turnBack()), [stove], imrans],
    ["another phone has taken out what waited, and the app is ended", async () => (await onOtherPhone(cleaning), await endApp()), [stove], imrans],
  ];
  const calls: Call[] = [
    ["no call", async () => undefined],
    [lastCall, () => marketplace.lateAnswer({ method: "PATCH", path: "/carts/" }, () => void choose(imrans))],
    ["the cart’s reading", () => marketplace.lateAnswer({ method: "GET", path: "/carts/" }, () => void cart().getCartFromApi())],
  ];
  const cases = ways.flatMap((way) => calls.map((call): [...Call, ...Way] => [...call, ...way]));

  test.each(cases)("with $0 under way when $2", async (call, begin, _way, end, left, whose, again) => {
    if (call !== lastCall) await choose(imrans);
    const late = await begin();
    const ended = end();
    await late?.arrived();
    await ended;
    await cart().getCartFromApi();
    await cart().getCartFromApi();

    expect(cart().cartList.map(({ serviceId }) => serviceId)).toEqual(left);
    expect(order().choices).toMatchObject({ ...whose, selectedAddress: { id: whose.selectedAddress!.id } });
    expect(await marketplace.openCarts()).toMatchObject([headerOf(whose)]);
    if (!again) return;
    // Whoever comes back to it finds for whom it is.
    await cart().setCartsForOrderNow([stove]);
    expect(order().choices).toMatchObject({ ...again, selectedAddress: { id: again.selectedAddress!.id } });
  });
});

describe("as long as nothing is chosen for the stove, it goes where the cart goes", () => {
  test("also where the customer has turned back, and changed that", async () => {
    await cart().updateCart();
    await cart().setCartsForAddToCart();
    await choose(imrans);
    await cart().setCartsForOrderNow([stove]);
    expect(order().choices).toMatchObject({ ...imrans, selectedAddress: { id: 7 } });
  });

  test.each<[string, () => unknown]>([
    ["", () => {}],
    [", and the app is ended", endSession],
  ])("also where another phone has changed that%s", async (_, meanwhile) => {
    await cart().updateCart();
    meanwhile();
    const [{ id, ...known }] = await marketplace.openCarts();
    await marketplace.call("PATCH", `/cart/api/v1/carts/${id}`, { ...known, ...headerOf(imrans) });
    await cart().getCartFromApi();
    expect(order().choices).toMatchObject({ ...imrans, selectedAddress: { id: 7 } });
    await cart().updateCart();
    await cart().setCartsForAddToCart();
    expect(order().choices).toMatchObject({ ...imrans, selectedAddress: { id: 7 } });
    expect(await marketplace.openCarts()).toMatchObject([headerOf(imrans)]);
  });
});

describe("the last word counts for the services that it was said for", () => {
  const sofa = 703;
  const atOnce = (...ids: number[]) => cart().setCartsForOrderNow(ids);
  const back = async () => (await cart().setCartsForAddToCart(), await cart().getCartFromApi());
  /** Imran is to take the stove at his place, but it isn't ordered yet. */
  const putOff = async () => (await atOnce(stove), await choose(imrans), await back());
  const remove = (id: number) => add(id, { 12: 7, 300: 22, 703: 7 }[id]!, 0);
  const write = (additionalInfo: string) => choose({ additionalInfo });
  const offices = choices("Tania", "+8801711000009", "Third floor", 9, "Motijheel");
  const noted = (one: OrderChoices, additionalInfo: string) => ({ ...one, additionalInfo });

  /** The sofa has joined a stove and a cleaning. */
  beforeEach(async () => (await back(), await add(sofa, 7)));

  test.each<[string, () => Promise<unknown>, OrderChoices]>([
    [
      "what is said for the whole cart replaces the stove’s note, too",
      async () => (await atOnce(stove), await write("Mind the gas"), await back(), await choose(offices), await atOnce(stove)),
      offices,
    ],
    [
      "what is shown for two services stays with the one that it was chosen for",
      async () => (await putOff(), await atOnce(stove, sofa), await back(), await atOnce(sofa)),
      rinas,
    ],
    [
      "a note that is written for both is for the door that is shown",
      async () => {
        await choose({ ...order().choices, additionalInfo: "Ring" });
        await choose(rinas);
        await putOff();
        await atOnce(stove, sofa);
        await write("Ring once");
        await back();
        await atOnce(sofa);
      },
      noted(rinas, "Ring once"),
    ],
    [
      "where something else was said for each of two, both are shown as the cart",
      async () => {
        await putOff();
        await atOnce(sofa);
        await write("Code 4471");
        await back();
        await atOnce(stove, sofa);
      },
      rinas,
    ],
    [
      "two that go to one door go there together, too, though each has a note of its own",
      async () => {
        for (const [id, note] of [[stove, "Mind the gas"], [sofa, "The red one"]] as const) {
          await atOnce(id);
          await choose(noted(imrans, note));
          await back();
        }
        await atOnce(stove, sofa);
      },
      noted(imrans, "Mind the gas"),
    ],
    [
      "a note for the whole cart isn’t for the stove, which goes elsewhere",
      async () => (await putOff(), await write("Gate 2"), await atOnce(stove)),
      imrans,
    ],
    [
      "the latest choice for all of them counts where all are ordered again",
      async () => {
        await putOff();
        await choose(offices);
        order().chooseAddress(order().selectedAddress!);
        await atOnce(stove, sofa, cleaning);
      },
      offices,
    ],
    [
      "a stove that was put off goes where the whole cart was sent since",
      async () => {
        await putOff();
        await choose(offices);
        await atOnce(cleaning, sofa);
        await place();
        await back();
        await atOnce(stove);
      },
      offices,
    ],
    [
      "a cart that has nothing else left shows what was chosen for it",
      async () => {
        await putOff();
        await atOnce(stove, sofa);
        await back();
        await remove(cleaning);
        await remove(sofa);
      },
      imrans,
    ],
    [
      "and its own where the others couldn’t be taken out",
      async () => {
        await putOff();
        await remove(sofa);
        await marketplace.fault({ method: "DELETE", path: "/items/", status: 500, times: 20 });
        await remove(cleaning);
      },
      rinas,
    ],
    [
      "where all are ordered at once and the app is ended, the others aren’t Imran’s",
      async () => {
        await putOff();
        await atOnce(stove, sofa, cleaning);
        await cart().updateCart();
        endSession();
        await cart().getCartFromApi();
      },
      rinas,
    ],
    [
      "what is chosen for the one service that is left is the cart’s, though it is the same",
      async () => {
        await putOff();
        await remove(cleaning);
        await remove(sofa);
        order().chooseAddress(order().selectedAddress!);
        await add(sofa, 7);
      },
      imrans,
    ],
    [
      "and has its own choices again once something is added, also after the app was ended",
      async () => {
        await putOff();
        await remove(cleaning);
        await remove(sofa);
        endSession();
        await cart().getCartFromApi();
        await add(cleaning, 7);
        endSession();
        await cart().getCartFromApi();
      },
      rinas,
    ],
    [
      "what joins an order goes where that order goes",
      async () => {
        await atOnce(cleaning);
        await choose(imrans);
        await back();
        await atOnce(stove);
        addWaiting();
        await back();
        await atOnce(cleaning);
      },
      rinas,
    ],
    [
      "a note for the cleaning isn’t the stove’s, though they were looked at together",
      async () => {
        await atOnce(cleaning, stove);
        await choose(imrans);
        await back();
        await atOnce(cleaning);
        await write("The key is at the guard’s");
        await back();
        await atOnce(cleaning, stove);
        await back();
        await atOnce(stove);
      },
      imrans,
    ],
    [
      "what is added since goes along with the others that are ordered at once",
      async () => (await putOff(), await remove(sofa), await add(sofa, 7), await atOnce(stove, sofa)),
      imrans,
    ],
    [
      "what leaves an order at once takes its choices along",
      async () => (await putOff(), await atOnce(stove, cleaning), await remove(stove)),
      rinas,
    ],
    [
      "what is shown stays, though only the stove is left of it",
      async () => {
        await putOff();
        await atOnce(stove, cleaning);
        cart().orders.open({ mounted: true });
        await remove(cleaning);
      },
      rinas,
    ],
    [
      "also at the checkout of the whole cart, and what is added there goes with it",
      async () => {
        await putOff();
        cart().orders.open({ mounted: true });
        await remove(cleaning);
        await remove(sofa);
        await cart().getCartFromApi();
        await add(sofa, 7);
      },
      rinas,
    ],
    [
      "what is left is shown as it was said, also at the checkout from which the rest was ordered",
      async () => {
        await putOff();
        cart().orders.open({ mounted: true });
        for (const line of cart().getCartListFromServiceId(stove)) line.isSelected = false;
        await place();
      },
      imrans,
    ],
    [
      "what can’t be ordered with the rest, for its time has passed, isn’t said to go along",
      async () => {
        await putOff();
        for (const line of cart().getCartListFromServiceId(stove)) line.scheduleDate = "2024-04-30";
        await place();
        await atOnce(stove);
      },
      imrans,
    ],
    [
      "a cart that couldn’t be emptied has what it had",
      async () => {
        await back();
        cart().orders.open({ mounted: true });
        await marketplace.fault({ method: "DELETE", path: "/cart/", status: 500, times: 40 });
        await cart().clearCart({ clearFromServer: true });
        await marketplace.call("DELETE", "/_control/faults");
        await cart().getCartFromApi();
      },
      rinas,
    ],
    [
      "what is taken out and added anew has nothing from before",
      async () => (await atOnce(stove, sofa), await choose(imrans), await back(), await remove(sofa), await add(sofa, 7), await atOnce(sofa)),
      rinas,
    ],
  ])("$0", async (_, go, whose) => {
    await go();
    expect(order().choices).toMatchObject({ ...whose, selectedAddress: { id: whose.selectedAddress!.id } });
  });

  const untickOthers = () => {
    for (const line of cart().cartList) line.isSelected = line.serviceId === stove;
  };

  test.each<[string, () => unknown, OrderChoices]>([
    ["stays where it was to go alone", putOff, imrans],
    ["goes along where it went with the rest", () => {}, offices],
    ["does so though it has a note of its own", async () => (await atOnce(stove), await write("Mind the gas"), await back()), offices],
    ["is what they mean where nothing else is selected", async () => (await putOff(), untickOthers()), offices],
    ["goes along where it is to be ordered at once with the sofa", async () => (await putOff(), await atOnce(stove, sofa)), offices],
    [
      "does so though nothing else is in the cart",
      async () => (await putOff(), await remove(cleaning), await atOnce(stove, sofa)),
      offices,
    ],
    [
      "stays where it was to go, though nothing is left at the open checkout that goes where that shows",
      async () => {
        await atOnce(stove, sofa);
        await choose(imrans);
        await back();
        cart().orders.open({ mounted: true });
        await remove(cleaning);
      },
      imrans,
    ],
  ])("as the customer chooses the office, a stove whose time has passed $0", async (_, begin, whose) => {
    await begin();
    for (const line of cart().getCartListFromServiceId(stove)) line.scheduleDate = "2024-04-30";
    cart().updateScheduleAvailable();
    cart().deselectUnavailableCart();
    await choose(offices);
    await atOnce(stove);
    expect(order().choices).toMatchObject({ ...whose, selectedAddress: { id: whose.selectedAddress!.id } });
  });

  test("so is a promotion", async () => {
    const codes = async (...ids: number[]) => {
      await atOnce(...ids);
      return wishesOf(cart().order).map(({ code }) => code);
    };
    await atOnce(sofa);
    await wish(cart().order, { categoryId: 7, code: "SAVE15" });
    expect([await codes(sofa, cleaning), await codes(cleaning), await codes(sofa, stove)]).toEqual([[], [], ["SAVE15"]]);
    await back();
    await remove(sofa);
    await back();
    expect(await preferences.get(`${keptPrefix}cart_decisions`)).not.toContain("SAVE15");
  });

  test("what joins the sofa is wished for like it, also the next time", async () => {
    await atOnce(sofa);
    await wish(cart().order, { categoryId: 7, code: "SAVE15" });
    addWaiting();
    await back();
    await atOnce(cleaning);
    expect(wishesOf(cart().order)).toMatchObject([{ code: "SAVE15" }]);
  });

  test("where its address was deleted, nobody but the customer says where it goes instead", async () => {
    await putOff();
    await addressDeleted(cart().cartId, imrans.selectedAddress!.id!);
    await atOnce(stove);
    order().deliveryAddresses = [rinas.selectedAddress!];
    expect(await new OrderJourneyManager().suggestAddress()).toBe(false);
    expect(cart().checkCartData().message).toBe("Please select a valid address");
    // What else is ordered at once follows the cart.
    await atOnce(sofa);
    expect(order().selectedAddress?.id).toBe(rinas.selectedAddress!.id);
  });
});

test("what is chosen for a cart of the stove alone is chosen for the stove", async () => {
  await choose(imrans);
  await cart().setCartsForAddToCart();
  await cart().getCartFromApi();
  await cart().updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(7, cleaning)!, 0);
  const offices = choices("Tania", "+8801711000009", "Third floor", 9, "Motijheel");
  await choose(offices);
  await cart().setCartsForOrderNow([stove]);
  expect(order().choices).toEqual(offices);
});

test("what another phone chooses for the stove that is left is the cart’s, though the app was ended meanwhile", async () => {
  await choose(imrans);
  await cart().setCartsForAddToCart();
  await cart().updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(7, cleaning)!, 0);
  expect(order().choices).toMatchObject({ contactName: "Imran Kabir", selectedAddress: { id: 7 } });
  endSession();
  const [{ id, ...known }] = await marketplace.openCarts();
  const offices = choices("Tania", "+8801711000009", "Third floor", 9, "Motijheel");
  await marketplace.call("PATCH", `/cart/api/v1/carts/${id}`, { ...known, ...headerOf(offices) });
  await cart().getCartFromApi();
  await add(cleaning, 7);
  expect(order().choices).toMatchObject({ contactName: "Tania", selectedAddress: { id: 9 } });
  expect(await marketplace.openCarts()).toMatchObject([headerOf(offices)]);
});

test.each<[string, () => unknown]>([
  ["turns back, and adds a cleaning", async () => (await cart().setCartsForAddToCart(), await add(cleaning, 7))],
  ["adds a cleaning to it", () => add(cleaning, 7)],
])("who orders the stove at once, while nothing waits, and %s, finds it all for Imran after the app was ended", async (_, go) => {
  await cart().setCartsForAddToCart();
  await cart().updateFixedServicePrice(ServiceDataManager.instance.getServiceWithId(7, cleaning)!, 0);
  await cart().setCartsForOrderNow([stove]);
  await choose(imrans);
  await go();
  endSession();
  await cart().getCartFromApi();
  expect(order().choices).toMatchObject({ contactName: "Imran Kabir", selectedAddress: { id: 7 } });
  expect(await marketplace.openCarts()).toMatchObject([headerOf(imrans)]);
});

test.each([
  ["", false],
  [", and a stove is in their own cart, too", true],
])("what a guest writes for the stove at once stays there, though they sign in at that checkout%s", async (_, hasStove) => {
  await marketplace.signOut();
  await marketplace.signIn(tanvir);
  await cart().getCartFromApi();
  if (hasStove) await add(stove, 22);
  await marketplace.signOut();
  await cart().getCartFromApi();
  await add(cleaning, 7);
  await add(stove, 22);
  await cart().setCartsForOrderNow([stove]);
  say({ additionalInfo: "Ring for the stove" });
  await marketplace.signIn(tanvir);
  await cart().mergeGuestCartWithCustomerCart();
  expect(order().additionalInfo).toBe("Ring for the stove");
  await cart().setCartsForAddToCart();
  await cart().getCartFromApi();
  expect(await marketplace.openCarts()).toMatchObject([{ name: tanvir.name, additional_info: null }]);
});

test.each<[string, () => unknown, string[]]>([
  ["somebody else takes the stove", () => choose(imrans), ["Imran Kabir"]],
  ["the stove has a note", () => choose({ additionalInfo: "Mind the gas" }), ["Mind the gas"]],
  ["the stove is still being ordered at once", async () => (await choose(imrans), await cart().setCartsForOrderNow([stove])), ["Imran Kabir"]],
])("of what only profile and cart service have said nothing stays on the phone, though %s", async (_, go, kept) => {
  await cart().setCartsForAddToCart();
  await choose({ contactName: nusrat.name!, contactMobile: nusrat.mobile });
  await cart().setCartsForOrderNow([stove]);
  await go();
  const stored = (await preferences.get(`${keptPrefix}cart_decisions`))!;
  expect([nusrat.name!, nusrat.mobile, "Imran Kabir", "Mind the gas"].filter((own) => stored.includes(own))).toEqual(kept);
});

test("whoever asks twice for the same order at once finds the cart as it was", async () => {
  await choose(imrans);
  await Promise.all([cart().setCartsForOrderNow([stove]), cart().setCartsForOrderNow([stove])]);
  await cart().setCartsForAddToCart();
  expect(order().choices).toEqual(rinas);
});

test("only what is ordered at once is ordered, whatever another phone has added or selected meanwhile", async () => {
  const [{ id, cart_items: items }] = await marketplace.openCarts();
  const times = { schedule_start_time: "09:00:00", schedule_end_time: "11:00:00", status: "created" };
  const waits = { ...items.find((one: any) => one.service_id === cleaning), ...times };
  expect(await marketplace.call("PATCH", `/cart/api/v1/carts/${id}/items/${waits.id}`, waits)).toMatchObject({ status: "created" });
  expect(await marketplace.call("POST", `/cart/api/v1/carts/${id}/items`, { ...waits, service_id: 703 })).toMatchObject({ status: "created" });
  let selected: number[] = [];
  await cart().prepareOrder(async () => {
    const [{ cart_items: now }] = await marketplace.openCarts();
    selected = now.filter(({ status }: any) => status === "created").map((one: any) => one.service_id);
  });
  expect(selected).toEqual([stove]);
});

test("only what is ordered at once is asked about, and nobody is asked to deliver the rest", () => {
  const { selectedServiceIds, selectedCategoryIds } = ServiceDataManager.instance;
  expect([selectedServiceIds, selectedCategoryIds]).toEqual(["[300]", "[22]"]);
});

test("an order at once that could not be placed is shown again, alone and as it was", async () => {
  await choose(imrans);
  const { atOnce } = cart().order;
  endSession();
  await cart().getCartFromApi();
  expect(await cart().orderAtOnceAgain(atOnce!)).toBe(true);
  expect(cart().getSelectedCartList()).toMatchObject([{ serviceId: stove }]);
  expect(order().choices).toMatchObject({ ...imrans, selectedAddress: { id: 7 } });
  await cart().clearCart({ clearFromServer: true });
  expect(await cart().orderAtOnceAgain(atOnce!)).toBe(false);
});

test("what has waited comes back, though the app was updated meanwhile", async () => {
  await choose(imrans);
  const { cartId: id } = cart();
  endSession();
  await preferences.set(`${keptPrefix}cart_decisions`, JSON.stringify([{ id, waiting: { order: rinas, decisions: {} } }]));
  await cart().getCartFromApi();
  expect(order().choices).toMatchObject({ contactName: "Rina", selectedAddress: { id: 5 } });
  expect(await marketplace.openCarts()).toMatchObject([headerOf(rinas)]);
});

test.each([
  ["own", { own: imrans }],
  ["choices", { choices: imrans, ofCart: rinas, suggestedAddressId: null }],
])("so has what was chosen for the stove alone, kept as its %s", async (_, its) => {
  await choose(imrans);
  const { cartId: id } = cart();
  endSession();
  const older = { id, choices: rinas, atOnce: [{ id: "a", lines: ["22/300/"], ...its }] };
  await preferences.set(`${keptPrefix}cart_decisions`, JSON.stringify([older]));
  await cart().getCartFromApi();
  expect(order().choices).toMatchObject({ contactName: "Rina", selectedAddress: { id: 5 } });
  await cart().setCartsForOrderNow([stove]);
  expect(order().choices).toMatchObject({ ...imrans, selectedAddress: { id: 7 } });
});

test("what is written without a network, after the app was ended, is newer than what has waited", async () => {
  await choose(imrans);
  endSession();
  await marketplace.fault({ path: "/cart/", fail: "drop", times: 1000 });
  await add(703, 7);
  say({ additionalInfo: "Mind the dog" });
  await marketplace.call("DELETE", "/_control/faults");
  await cart().getCartFromApi();
  expect(await marketplace.openCarts()).toMatchObject([{ ...headerOf(rinas), additional_info: "Mind the dog" }]);
  expect(order().additionalInfo).toBe("Mind the dog");
});
