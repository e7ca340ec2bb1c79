/*
 * Drives the state of the map screen through touches, typing, suggestions and late answers, and
 * checks where the pin stands, which text is shown and what is handed on. `openMap` gives the
 * state together with ways to move the map, and `closed` resolves with the place that the screen
 * closes with. Phone positions and place look-ups are mocked, often with promises that a test
 * resolves by hand to fix the order of answers. Addresses come from the test marketplace, so tests
 * poll until the state has settled.
 */
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { wait } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import type { PlaceDetails } from "toolkit/places.ts";
import { anAddress } from "../../models/address_list_response.ts";
import { openMap } from "../../testing/map_screen.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { AddNewAddress } from "../screens.tsx";

const marketplace = await Marketplace.start();
beforeEach(() => marketplace.reset());
afterAll(() => marketplace.close());

const here = { latitude: 23.7968, longitude: 90.41, isRough: false };
const dhanmondi = { lat: 23.7468, lng: 90.3731 };

test("a position that is found late doesn't take the map from where the customer has moved it, until it is asked for", async () => {
  let found: (position: typeof here) => void = () => {};
  // Each call stores its own `resolve`, so `found` answers the latest question for the position.
  vi.spyOn(LocationUtil, "getCurrentLocation").mockImplementation(() => new Promise((resolve) => (found = resolve)));
  const { state, starting } = openMap({ purpose: "toNewAddressSet" });
  // Marks the map as taken over. The position that arrives afterwards is then ignored, though it
  // is the answer to the only question asked.
  state.onTouched();
  state.pointAt(dhanmondi);
  found(here);
  await starting;
  await expect.poll(() => state.loading).toBe(false);
  expect(state.text).toContain("Dhanmondi");

  // Asking for the phone clears that mark, so the same position now moves the map.
  state.goToCurrentLocation();
  found(here);
  await expect.poll(() => state.text).toContain("Gulshan");
});

test("a house is named where the customer or the phone is, or points, and nowhere else", async () => {
  const house = /^House \d+, Road \d+, /;
  // Without a position the app can only guess where the phone is, and a guess shows the area
  // without a house.
  const position = vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(undefined);
  const { state, drag } = openMap({ purpose: "toNewAddressSet" });
  await expect.poll(() => state.text).toBe("Gulshan 2, Dhaka 1212");
  // About 0.00022 degrees north of the view's own `gulshan` point, and so beyond the 0.00005
  // within which the pin counts as not moved.
  drag({ lat: 23.7983, lng: 90.4048319 });
  await expect.poll(() => state.text).toMatch(house);

  position.mockResolvedValue({ ...here, isRough: true });
  state.goToCurrentLocation();
  await expect.poll(() => state.text).toMatch(/^Gulshan/);
  position.mockResolvedValue(here);
  state.goToCurrentLocation();
  await expect.poll(() => state.text).toMatch(house);

  state.onAddressDetailsSuccess({ formattedAddress: "Dhanmondi, Dhaka", location: dhanmondi });
  await expect.poll(() => state.text).toMatch(/^Dhanmondi/);
  // The very point that the found place has. Only this time the customer has pointed there, so the
  // house is named as well.
  state.pointAt(dhanmondi);
  await expect.poll(() => state.text).toMatch(house);
});

test("what is typed over a pin that nobody has moved is a search, and no address", async () => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(undefined);
  const { state, drag } = openMap({ fromScreen: "from CarRentalDropOff" });
  await expect.poll(() => state.text).toBe("Gulshan 2, Dhaka 1212");
  const typed = "Zindabazar Road 3, Sylhet";
  state.onTextChanged(typed);
  // The search is debounced, so its failure has to be waited for. `missing` then holds the typed
  // words.
  await expect.poll(() => state.missing).toBe(typed);
  // The keyboard closes: the map has another size, and the same middle.
  state.onCameraIdle();
  await expect.poll(() => state.loading).toBe(false);
  expect(state.text).toBe(typed);
  // Refused because the text isn't the address of the pin and nobody has placed the pin.
  state.setLocation();
  expect(toast.current?.text).toBe("Please choose a location");

  // Touching the map ends the typing. Without it, the address at the new point would not replace
  // the words.
  state.onTouched();
  drag(dhanmondi);
  await expect.poll(() => state.text).toContain("Dhanmondi");
  expect(state.missing).toBe("");
});

type Screen = ReturnType<typeof openMap>;
/**
 * Touches before it drags, as a finger does: a stop elsewhere counts as placing the pin only on a
 * map that was touched.
 */
const dragTo = (to: typeof dhanmondi) => (screen: Screen) => {
  screen.state.onTouched();
  screen.drag(to);
};
const fields = { lat: 24.5, lng: 89.5 };
const askPosition = ({ state }: Screen) => state.goToCurrentLocation();
/**
 * The point of `here` under the names that the map uses.
 */
const phone = { lat: here.latitude, lng: here.longitude };

// Each row gives the phone's position, what the customer does, and where the written address
// should end up. Without a point, the address must be refused. That holds for the last row too:
// dragging to where the pin already stands moves it by less than 0.00005 degrees, which doesn't
// place it.
test.each([
  ["dragged to a house", here, dragTo(dhanmondi), dhanmondi],
  ["dragged to where no address is known", here, dragTo(fields), fields],
  ["sent to a place that was found", here, ({ state }: Screen) => state.onAddressDetailsSuccess({ location: dhanmondi }), dhanmondi],
  ["sent to the phone", here, askPosition, phone],
  ["sent to a phone that can't be found", undefined, askPosition, undefined],
  ["left at the phone", here, dragTo(phone), undefined],
])("an address is written over a pin that was %s", async (_, position, act, point) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(position);
  const screen = openMap({ fromScreen: "from CarRentalDropOff" });
  const { state, closed } = screen;
  await expect.poll(() => state.text).toContain("Gulshan");
  act(screen);
  await expect.poll(() => state.loading).toBe(false);
  // Removes any earlier message, so that the check below sees only what `setLocation` says.
  toast.dismiss();
  const address = "House 77, Road 5";
  state.onTextChanged(address);
  state.setLocation();
  // Needs no waiting, since `setLocation` refuses before its first `await`.
  expect(toast.current?.text).toBe(point ? undefined : "Please choose a location");
  // The longitude is only close, because wrapping it adds and takes away 180, which may round. The
  // latitude is merely clamped and stays exact.
  if (point) expect(await closed).toMatchObject({ value: { address, lat: point.lat, lng: expect.closeTo(point.lng) } });
});

// Roughness belongs to the guess that the map was sent to. It goes along while the pin rests
// there, and is gone once the customer drags the pin away or the phone is found exactly.
test.each([
  ["left where the phone only roughly is", () => {}, true],
  ["dragged from there", dragTo(dhanmondi), undefined],
  ["sent to the phone once it is found exactly", (screen: Screen) => {
    // Replaces the rough position only for the next question, as the one at the opening is
    // answered by then.
    vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
    askPosition(screen);
  }, undefined],
])("a pin that is %s: rough is %s", async (_, act, isRough) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue({ ...here, isRough: true });
  const screen = openMap({ fromScreen: "from CarRentalDropOff" });
  await expect.poll(() => screen.state.text).toContain("Gulshan");
  act(screen);
  await expect.poll(() => screen.state.loading).toBe(false);
  void screen.state.setLocation();
  expect(await screen.closed).toMatchObject({ value: { isRough } });
});

// The last column is where the pin should stand in the end. Only waiting keeps the suggestion
// wanted: moving or touching the map gives it up, and asking for the phone takes its place.
test.each([
  ["waits", () => {}, dhanmondi],
  ["moves the map", dragTo(fields), fields],
  ["only touches the map", ({ state }: Screen) => state.onTouched(), phone],
  ["asks for the phone’s place", askPosition, phone],
])("whoever has chosen a suggestion and %s before its place is found keeps the pin there", async (_, act, at) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const screen = openMap({ purpose: "toNewAddressSet" });
  const { state } = screen;
  await expect.poll(() => state.text).toContain("Gulshan");
  let found: (place: PlaceDetails) => void = () => {};
  vi.spyOn(state["places"], "details").mockImplementation(() => new Promise((resolve) => (found = resolve)));
  // Not awaited, since it can't finish before `found` is called below.
  state.choose({ placeId: "1", secondaryText: "Dhanmondi, Dhaka" });
  // Set after the first address has come, so that it slows down only the questions that follow. At
  // 200 ms an answer can't be there yet after the wait of 20 ms.
  await marketplace.fault({ path: "/geocode", waitMs: 200, times: 9 });
  act(screen);
  found({ location: dhanmondi });
  // Whatever follows without another answer has happened by then.
  await wait(20);
  expect([state.lastStop.lat, state.loading], "What lies there isn't known yet").toEqual([at.lat, true]);
  await expect.poll(() => state.loading).toBe(false);
  // Compares the object itself, so it is true for the first row alone.
  expect(state.text.includes("Dhanmondi")).toBe(at === dhanmondi);
});

const suggestion = { placeId: "1", secondaryText: "Dhanmondi, Dhaka" };
/**
 * Never settles, so the loading can't end through the new question. If it ends, an old answer has
 * ended it.
 */
const forEver = () => new Promise<never>(() => {});

test.each([
  ["has chosen a suggestion", ({ state }: Screen) => {
    vi.spyOn(state["places"], "details").mockImplementation(forEver);
    void state.choose(suggestion);
  }],
  ["has asked for the phone’s place", ({ state }: Screen) => {
    vi.spyOn(LocationUtil, "getCurrentLocation").mockImplementation(forEver);
    state.goToCurrentLocation();
  }],
  ["has pointed elsewhere, while the map glides there", ({ state, glide }: Screen) => {
    // With `glide` the centre moves but the camera doesn't report a stop, so nothing is asked
    // about the new place yet.
    vi.spyOn(state["map"]!, "animateTo").mockImplementation(glide);
    state.pointAt(dhanmondi);
  }],
])("whoever %s sets nothing, and reads nothing, that was asked for before", async (_, act) => {
  let screen!: Screen;
  // The address has coordinates, so the screen opens there without asking for the phone, and its
  // first question to `/geocode` is about that point.
  const address = anAddress({ geoInformations: { lat: phone.lat, lng: phone.lng } });
  // The screen opens inside the callback so that the late answer is the one to its first question.
  // `screen` is assigned there, which the compiler can't see, hence the `!` at its declaration.
  const late = await marketplace.lateAnswer({ path: "/geocode" }, () => (screen = openMap({ purpose: "toNewAddressSet", address })));
  act(screen);
  await late.arrived();
  expect([screen.state.loading, screen.state.text.includes("Gulshan")]).toEqual([true, false]);
});

test("a suggestion that was chosen before the phone is found, or the map is there, stays where the map goes", async () => {
  let found: (position: undefined) => void = () => {};
  vi.spyOn(LocationUtil, "getCurrentLocation").mockImplementation(() => new Promise((resolve) => (found = resolve)));
  const { state } = openMap({ purpose: "toNewAddressSet" });
  const map = state["map"]!;
  // Takes the map away, as if it had not been created yet. The chosen place is then only
  // remembered, and `onMapCreated` goes there.
  state["map"] = undefined;
  vi.spyOn(state["places"], "details").mockResolvedValue({ location: dhanmondi });
  await state.choose(suggestion);
  // Choosing has marked the map as taken over, so giving up on the phone must not replace the
  // remembered place with a guess.
  found(undefined);
  await wait(20);
  expect(state.loading, "Nothing can be set on a map that isn't there").toBe(true);
  state.onMapCreated(map);
  await expect.poll(() => state.loading).toBe(false);
  expect(state.text).toContain("Dhanmondi");
});

test.each([
  ["found", here],
  ["given up", undefined],
])("a phone that is %s while the map glides to a chosen place doesn't bring back the address that it leaves", async (_, position) => {
  let found: (at: typeof position) => void = () => {};
  vi.spyOn(LocationUtil, "getCurrentLocation").mockImplementation(() => new Promise((resolve) => (found = resolve)));
  const { state, starting, glide, drag } = openMap({ purpose: "toNewAddressSet" });
  // The phone hasn't answered yet: this is the address where the map goes by default, and the one
  // that it leaves below.
  await expect.poll(() => state.text).toContain("Gulshan");
  vi.spyOn(state["map"]!, "animateTo").mockImplementation(glide);
  vi.spyOn(state["places"], "details").mockResolvedValue({ location: dhanmondi });
  await state.choose(suggestion);
  found(position);
  await starting;
  await wait(20);
  expect(state.loading).toBe(true);
  // One request, for the place that the map started from. A second would mean that the answer
  // about the phone made the screen ask again halfway.
  expect(await marketplace.requests("/geocode"), "What it leaves is known").toHaveLength(1);
  // Brings the glide to its end: the camera stops, and what lies there is asked for.
  drag(dhanmondi);
  await expect.poll(() => state.loading).toBe(false);
  expect(state.text).toContain("Dhanmondi");
});

test("where the phone is counts as it was asked for last", async () => {
  // Collects the questions in order: `found[0]` is from the opening and `found[1]` from the tap.
  // They are answered the other way round, and the older one must change nothing.
  const found: ((position: typeof here | undefined) => void)[] = [];
  vi.spyOn(LocationUtil, "getCurrentLocation").mockImplementation(() => new Promise((resolve) => found.push(resolve)));
  const { state } = openMap({ purpose: "toNewAddressSet" });
  state.goToCurrentLocation();
  found[1]!({ latitude: dhanmondi.lat, longitude: dhanmondi.lng, isRough: false });
  await expect.poll(() => state.text).toContain("Dhanmondi");
  found[0]!(undefined);
  await wait(20);
  expect(state.lastStop.lat).toBe(dhanmondi.lat);
});

test("nothing is said of a text that wasn't searched for yet", async () => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const { state } = openMap({ purpose: "toNewAddressSet" });
  let answer: ((found: []) => void) | undefined;
  vi.spyOn(state["places"], "autocomplete").mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  state.onTextChanged("Zindabazar");
  // The search starts only after the debounce, so until then there is no question to answer.
  await expect.poll(() => answer).toBeDefined();
  state.onTextChanged("Dhanmondi");
  // Answers the search for "Zindabazar". If it counted, `missing` would name "Dhanmondi", as the
  // view takes the text of that moment.
  answer!([]);
  await wait(20);
  expect(state.missing).toBe("");
});

test("a search in vain doesn't take back the suggestion whose place is being looked up", async () => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const { state } = openMap({ purpose: "toNewAddressSet" });
  await expect.poll(() => state.text).toContain("Gulshan");
  let found: (place: PlaceDetails) => void = () => {};
  vi.spyOn(state["places"], "details").mockImplementation(() => new Promise((resolve) => (found = resolve)));
  void state.choose(suggestion);
  const typed = "Zindabazar Road 3, Sylhet";
  // Typing drops older searches but not the chosen place, so the look-up goes on while this search
  // fails.
  state.onTextChanged(typed);
  await expect.poll(() => state.missing).toBe(typed);
  found({ location: dhanmondi });
  await expect.poll(() => state.loading).toBe(false);
  // The pin goes to the chosen place, while the words stay because the customer is still typing.
  expect([state.lastStop.lat, state.text]).toEqual([dhanmondi.lat, typed]);
});

// The number tells how often the address must be asked for again. Choosing a suggestion drops an
// answer that is on its way, so in the second row the question has to be repeated, while in the
// first the known address is simply shown again.
test.each([
  ["is known", () => {}, 0],
  ["isn’t known yet", ({ drag }: Screen) => drag(dhanmondi), 1],
])("the address under the pin, where it %s, comes back when a suggestion has no place", async (_, act, questions) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const screen = openMap({ purpose: "toNewAddressSet" });
  const { state } = screen;
  await expect.poll(() => state.text).toContain("Gulshan");
  await marketplace.fault({ path: "/geocode", waitMs: 200 });
  act(screen);
  // An answer without a location: the place was looked up, but nobody knows where it is.
  vi.spyOn(state["places"], "details").mockResolvedValue({});
  await state.choose(suggestion);
  expect(state.loading).toBe(questions > 0);
  await expect.poll(() => state.text).toContain(questions ? "Dhanmondi" : "Gulshan");
});

test("a tap while the map still glides asks what lies under the pin now, and sets nothing", async () => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const { state, glide, closed } = openMap({ fromScreen: "from CarRentalDropOff" });
  await expect.poll(() => state.text).toContain("Gulshan");
  state.onTouched();
  glide(dhanmondi);
  toast.dismiss();
  // The centre is no longer where the camera last stopped, so this tap first asks about the new
  // point. That starts the loading, and the tap ends with the message instead of a place.
  void state.setLocation();
  expect(toast.current?.text).toBe("Please wait...");
  await expect.poll(() => state.loading).toBe(false);
  void state.setLocation();
  const pin = { lat: dhanmondi.lat, lng: expect.closeTo(dhanmondi.lng) };
  expect(await closed).toMatchObject({ value: { address: expect.stringContaining("Dhanmondi"), area: "Dhanmondi", ...pin } });
});

// The house and road go along only while the text still has them: with "blue gate" added they
// stay, with 9999 and 7777 in their place they become null. Where the map knows no address,
// `pinAddress` is null.
test.each([
  ["added to", dhanmondi, (found: string) => `${found}, blue gate`, { house_no: expect.any(String), road_no: expect.any(String), pinAddress: expect.stringMatching("Dhanmondi") }],
  ["given other numbers", dhanmondi, () => "House 9999, Road 7777, Dhanmondi", { house_no: null, road_no: null }],
  ["written where none is known", fields, () => "Blue gate", { pinAddress: null }],
])("of an address that is %s, only what it still says goes on", async (_, point, write, value) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const screen = openMap({ fromScreen: "from CarRentalDropOff" });
  const { state, closed } = screen;
  await expect.poll(() => state.text).toContain("Gulshan");
  dragTo(point)(screen);
  await expect.poll(() => state.loading).toBe(false);
  state.onTextChanged(write(state.text));
  state.setLocation();
  expect(await closed).toMatchObject({ value });
});

// Words without a digit take over the house and road that the map knows, as "Blue gate" does.
// "12/A" has digits, so H and R must not be added, and only the area joins the text.
test.each([
  ["Blue gate", "House H, Road R, Dhanmondi, Blue gate", { house_no: "H", road_no: "R" }],
  ["12/A, Kakoli", "12/A, Dhanmondi, Kakoli", { house_no: null, road_no: null }],
  ["House 9999, Road 7777, Kakoli", "House 9999, Road 7777, Dhanmondi, Kakoli", { house_no: null, road_no: null }],
])("“%s”, written over a pin that is right, joins what the map knows there", async (text, expected, numbers) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  // A fixed answer for every question here, so that the expected address can be written out in
  // full.
  await marketplace.fault({
    path: "/geocode",
    times: 9,
    body: { code: 200, location: { address: "House H, Road R, Dhanmondi, Dhaka", house_no: "H", road_no: "R", area: "Dhanmondi" } },
  });
  const { state, closed, drag } = openMap({ fromScreen: "from CarRentalDropOff" });
  state.onTouched();
  drag(dhanmondi);
  await expect.poll(() => state.loading).toBe(false);
  state.onTextChanged(text);
  void state.setLocation();
  const navigator = NavigationUtil.navigatorKey;
  // The sheet is already on top, because `setLocation` gets as far as asking without waiting for
  // anything.
  navigator.close(navigator.top!, "right");
  expect(await closed).toMatchObject({ value: { address: expected, ...numbers } });
});

// The first question fails in both rows, and setting the location asks again. With one fault that
// second question is answered, and the sheet opens. Three faults cover the drag, the second
// question and the one from the camera below, so no address ever comes.
test.each([
  ["is asked about once there is one", 1, true],
  ["goes by the pin alone when there is none again", 3, false],
])("what is written over a pin of which no answer came %s", async (_, times, isAsked) => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const screen = openMap({ fromScreen: "from CarRentalDropOff" });
  const { state, closed } = screen;
  await expect.poll(() => state.text).toContain("Gulshan");
  await marketplace.fault({ path: "/geocode", status: 503, times });
  dragTo(dhanmondi)(screen);
  await expect.poll(() => state.loading).toBe(false);
  const address = "House 12, Road 5, Sector 7, Uttara";
  state.onTextChanged(address);
  const navigator = NavigationUtil.navigatorKey;
  void state.setLocation();
  // The keyboard has closed.
  state.onCameraIdle();
  if (isAsked) await expect.poll(() => navigator.top?.kind).toBe("sheet");
  else expect(await closed).toMatchObject({ value: { address, pinAddress: null } });
});

test("what names another place than the pin's is its address once the customer has said so", async () => {
  vi.spyOn(LocationUtil, "getCurrentLocation").mockResolvedValue(here);
  const screen = openMap({ purpose: "toNewAddressSet" });
  const { state } = screen;
  await expect.poll(() => state.text).toContain("Gulshan");
  dragTo(dhanmondi)(screen);
  await expect.poll(() => state.loading).toBe(false);
  const text = "Blue gate behind the school";
  state.onTextChanged(text);

  const navigator = NavigationUtil.navigatorKey;
  // Expects the sheet to be open already, then closes it with the given answer.
  const answer = (value: string) => {
    expect(navigator.top?.kind).toBe("sheet");
    navigator.close(navigator.top!, value);
  };
  const set = state.setLocation();
  // Any answer but "right" stops the setting: the words stay, and the customer is back at the map.
  answer("move");
  await set;
  expect([state.text, navigator.top?.content]).toEqual([text, "map"]);
  void state.setLocation();
  answer("right");
  await expect.poll(() => (navigator.top?.content as any)?.type).toBe(AddNewAddress);
  // Whoever comes back to the map has said so already.
  await navigator.back();
  // No answer is given this time. The words and the pin are the same as when "right" was said, so
  // the form must open without the sheet.
  void state.setLocation();
  await expect.poll(() => (navigator.top?.content as any)?.type).toBe(AddNewAddress);
});
