/*
 * Plays the Android side of `openAndroidPage` through a mocked plugin. The mock hands the page's
 * listener to the tests as `phone.tell` and notes the calls it gets in `sentTo` and `asked`. These
 * lists last for the whole run, so each test first empties the one it checks.
 */
import { expect, test, vi } from "vitest";
import type { DriverOptions } from "./foreign_page.tsx";
import { openAndroidPage, visitorLeaves } from "./foreign_page_android.ts";

const phone = vi.hoisted(() => ({ tell: (_reported: object) => {}, sentTo: [] as string[], asked: [] as string[] }));
vi.mock("@capacitor/core", async (original) => ({
  ...(await original<object>()),
  registerPlugin: () => ({
    // Runs at once when called, so the listener is in place as soon as `openAndroidPage` returns.
    // A later page's listener replaces it.
    addListener: async (_name: string, listener: typeof phone.tell) => void (phone.tell = listener),
    open: async () => void phone.asked.push("open"),
    forgetVisits: async () => void phone.asked.push("forget"),
    place: async () => {},
    navigate: async ({ address }: { address: string }) => void phone.sentTo.push(address),
  }),
}));
vi.stubGlobal("document", { querySelector: () => null });
vi.stubGlobal("requestAnimationFrame", () => 0);

const bank = "https://bank.example/";
const paid = "https://shop.example/paid";

// With the posted form, `started` asks and is refused. `address` then brings the same address, so
// nobody is asked again and the refusal still holds for `finished`.
test.each([
  ["a link that may be followed is there once its page is, not when its load is held back", "allowed", ["asked", "finished"], [], [paid]],
  ["the page that it leads to", "allowed", ["asked", "finished", "started", "address", "finished"], ["started", "address", "finished"], [paid]],
  ["a refused link", "refused", ["asked", "finished"], [], []],
  ["a posted form, about which nobody is asked", "refused", ["started", "address", "finished"], [], []],
  ["an address that a script sets", "refused", ["address"], [], []],
])("%s", async (_, answer, reported, heard, sentTo) => {
  phone.sentTo.length = 0;
  const asked: [address: string, isTapped: boolean][] = [];
  const told: string[] = [];
  const note = (event: string) => (address: string) => void (address === paid && told.push(event));
  const events = {
    onStarted: note("started"),
    onAddressChanged: note("address"),
    onFinished: note("finished"),
    mayNavigate: async (address, isTapped) => (asked.push([address, isTapped]), answer === "allowed"),
  } as Partial<DriverOptions["events"]> as DriverOptions["events"];
  const place = { getBoundingClientRect: () => ({}) } as HTMLElement;
  // `new URL(address).href` adds the slash and gives `bank`, so the bank's own events match
  // `sentTo` and never reach `mayNavigate`.
  openAndroidPage(place, { address: "https://bank.example", channels: [], events });
  // Must keep step with the module's own count from 1: reports with another id are ignored.
  const id = String(++pages);
  for (const event of ["started", "address", "finished"]) phone.tell({ id, event, address: bank });
  for (const event of reported) phone.tell({ id, event, address: paid, isTapped: event === "asked" });
  const isTapped = reported[0] === "asked";
  await vi.waitFor(() => expect({ asked, told, sentTo: phone.sentTo }).toEqual({ asked: [[paid, isTapped]], told: heard, sentTo }));
});
let pages = 0;

test("no page opens before the visits of who has left are forgotten, though the app ended in between", async () => {
  const open = () => {
    pages++;
    const place = { getBoundingClientRect: () => ({}) } as HTMLElement;
    openAndroidPage(place, { address: bank, channels: [], events: {} as DriverOptions["events"] });
  };
  phone.asked.length = 0;
  // Only the mark is set, as if the app had ended before `forgetVisits`. The first page makes up
  // for it and removes the mark, so the second opens straight away.
  await visitorLeaves();
  open();
  await vi.waitFor(() => expect(phone.asked).toEqual(["forget", "open"]));
  open();
  await vi.waitFor(() => expect(phone.asked).toEqual(["forget", "open", "open"]));
});
