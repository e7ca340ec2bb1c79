/*
 * Reports events through the tracker and compares what the phone twin received for Amplitude,
 * Facebook and Firebase, with each event written as one line of text. Each test starts with
 * customer 1234 initialised and an empty list of events. The first table shows how one report
 * becomes the events of each service. The later tests cover guests, a service that throws, events
 * that name the customer, and the contents drawn from a bill.
 */
import { phoneTwin } from "toolkit/phone.ts";
import { beforeEach, expect, test, vi } from "vitest";
import { createFlavour } from "../../flavour.ts";
import { SharedPreference } from "../shared_preference/shared_preference.ts";
import { EventsInitialization } from "./events_initialization.ts";
import { EventsTracker } from "./events_tracker.ts";

const { analytics } = phoneTwin;

// The order matters: init reads the stored user_id and the flavour's settings, and the list is
// emptied last so that each test sees only its own events.
beforeEach(async () => {
  createFlavour({ VITE_BASE_URL: "http://localhost", VITE_APP_NAME: "Zelvo" });
  await SharedPreference.setValue("user_id", "1234");
  await EventsInitialization.init();
  analytics.events = [];
});

/** The sent events as "service event {properties} value". */
const sent = () =>
  analytics.events.map(({ to, event, properties, valueToSum }) =>
    [to, event, properties && JSON.stringify(properties), valueToSum].filter((part) => part !== undefined).join(" "),
  );

const rice = { id: "7", name: "Rice", item_price: "500.0", quantity: "2" };
/**
 * Has no price and no whole quantity: the Firebase item expected for it has the price 0 and no
 * quantity at all.
 */
const tea = { id: "8", name: "Tea", quantity: "2.5" };

test.each<[what: string, report: () => void, events: string[]]>([
  [
    "fixed values, inputs and the customer's number, in order",
    () => EventsTracker.setLogForOfferDetailLanding({ medium: "from Home", offer_id: 5 }),
    ['amplitude view_offer_details {"medium":"from Home","source":"OfferDetailsView","user_id":1234,"offer_id":5}'],
  ],
  [
    "the customer's id as the store has it",
    () => EventsTracker.setLogForHomePageLanding({ medium: " " }),
    ['amplitude view_homepage {"source":"HomeView","user_id":"1234"}'],
  ],
  [
    "0 and false stay, absent values go",
    () => {
      // All five inputs must be named. The empty source, the undefined id and the null name
      // vanish, while both zeros are sent.
      EventsTracker.setLogForCartLanding({
        source: "",
        secondary_category_id: undefined,
        secondary_category_name: null,
        cart_amount: 0,
        cart_quantity: 0,
      });
      EventsTracker.setLogForChangePhoneNumber({ is_any_error: false });
    },
    ['amplitude view_cart {"cart_amount":0,"cart_quantity":0}', 'amplitude select_change_number {"is_any_error":false}'],
  ],
  ["no properties at all", () => EventsTracker.setLogForTapCompleteRegistration(), ["amplitude select_complete_registration"]],
  [
    "checkout of nothing: only Facebook is spared the 0",
    () => EventsTracker.setLogForUserLandsOnCheckout({ contents: [], item_count: 0, value: 0 }),
    [
      'facebook fb_mobile_initiated_checkout {"fb_content_id":"[]","fb_content":"[]","fb_content_type":"product","fb_currency":"BDT","fb_num_items":0,"fb_payment_info_available":0,"value":0.01} 0.01',
      'firebase begin_checkout {"value":0,"currency":"BDT","items":[]}',
    ],
  ],
  [
    "payment of nothing: both are",
    () => EventsTracker.setLogForPayNow({ contents: [rice, tea], success: 1, value: 0 }),
    [
      'facebook fb_mobile_add_payment_info {"fb_success":1,"value":0.01} 0.01',
      'firebase add_payment_info {"currency":"BDT","payment_type":"Credit Card","value":0.01,"items":[{"item_id":"7","item_category":"Rice","quantity":2,"price":500},{"item_id":"8","item_category":"Tea","price":0}]}',
    ],
  ],
  [
    "several articles: each service has its own way to list ids",
    () =>
      EventsTracker.setLogForUserAddsToCart({
        contents: [{ id: "7" }, { id: "8" }],
        service_name: "Food",
        location_id: null,
        item_count: 2,
        value: 9,
      }),
    [
      'facebook fb_mobile_add_to_cart {"fb_content_id":"[\\"7\\",\\"8\\"]","fb_content":"[{\\"id\\":\\"7\\"},{\\"id\\":\\"8\\"}]","fb_content_type":"product","fb_currency":"BDT","fb_num_items":2,"fb_payment_info_available":0,"value":9} 9',
      'firebase view_item_list {"item_id":"[7, 8]","item_name":"Food","item_location_id":""}',
    ],
  ],
  [
    "a category's view",
    () => EventsTracker.setLogForUserLandsOnSecondaryCategoryDetail({ category_id: "3", category_name: null, value: 50 }),
    [
      'facebook fb_mobile_content_view {"fb_content_id":"sc-3","fb_content":"[{\\"id\\":\\"sc-3\\",\\"quantity\\":\\"0\\"}]","fb_content_type":"product","fb_currency":"BDT","_valueToSum":50} 50',
      'firebase view_item_list {"item_id":"3","item_name":""}',
    ],
  ],
])("%s", (_, report, events) => {
  // Nothing is awaited before the comparison, so the events of this table must be sent before the
  // report returns.
  report();
  expect(sent()).toEqual(events);
});

test("a guest is nobody to the events and -999 to the services", async () => {
  // The shared setup has already signed in 1234, so the id is blanked and init runs again to make
  // a guest.
  await SharedPreference.setValue("user_id", "");
  await EventsInitialization.init();
  expect(analytics.users).toEqual({ amplitude: "-999", facebook: "-999", firebase: "-999" });
  // The expected event has no user_id: -999 is given to the services as their user but does not
  // appear among the properties.
  EventsTracker.setLogForMoreLanding();
  expect(sent()).toEqual(['amplitude view_more {"medium":"HomeView","source":"MoreView"}']);
});

test("a failing service stops neither the others nor the caller, and is recorded", async () => {
  const users: Record<string, string> = {};
  // Throws when Facebook's user is noted, which makes that start fail. Facebook comes first in
  // init, so the ids of the other two prove that the later steps still ran.
  analytics.users = new Proxy(users, {
    set(target, service: string, id: string) {
      if (service === "facebook") throw new Error("No service");
      target[service] = id;
      // A set trap must return true, or the assignment itself would throw a TypeError in a module
      // and the other services would fail too.
      return true;
    },
  });
  phoneTwin.crashes = [];
  await EventsInitialization.init();
  expect(users).toEqual({ amplitude: "1234", firebase: "1234" });
  expect(phoneTwin.crashes).toMatchObject([{ message: "No service", fatal: false }]);
});

test("custom events name the customer", async () => {
  await SharedPreference.setValue("phone", "+8801700000000");
  EventsTracker.logForSecondaryCategoryFB({ event_name: "Cleaning" });
  EventsTracker.logForMasterCategoryFB({ event_name: "Home" });
  // These events may arrive after the calls have returned, so the comparison is repeated until it
  // holds. Only master_category carries the stored phone.
  await vi.waitFor(() =>
    expect(sent()).toEqual([
      'facebook secondary_category {"customer_id":"1234","event_name":"Cleaning"}',
      'facebook master_category {"customer_id":"1234","mobile":"+8801700000000","event_name":"Home"}',
    ]),
  );
});

const wash = { serviceId: 7, name: "Wash", price: 500, quantity: 2 };
/**
 * The numbers of the bill become texts, 500 as "500.0". The amount is the bill's due of 90, not
 * price times quantity, which would be 1000.
 */
const washed = { contents: [{ id: "7", name: "Wash", item_price: "500.0", quantity: "2" }], amount: 90 };

// When a bill has orders, they replace its own services: the last row has a service on the bill
// but none in its order, and gives nothing. In the row before, job 2 is dropped for its empty list
// and job 1 keeps its own due.
test.each([
  ["no bill", undefined, []],
  ["one job", { due: 90, services: [wash] }, [washed]],
  ["several jobs: those with services", { orders: { 1: { due: 90, services: [wash] }, 2: { due: 5, services: [] } } }, [washed]],
  ["several jobs without services", { due: 90, services: [wash], orders: { 1: { due: 5 } } }, []],
])("the contents of a bill: %s", (_, bill, contents) => {
  expect(EventsTracker.getContentFromBillList(bill)).toEqual(contents);
});
