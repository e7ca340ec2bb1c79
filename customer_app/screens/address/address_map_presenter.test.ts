/*
 * Checks which answer about a point reaches the view when answers come late, say nothing or fail.
 * The presenter talks to a test marketplace whose `/geocode` path can be slowed down or broken,
 * and `Screen` records what the presenter tells it.
 */
import { afterAll, beforeEach, expect, test } from "vitest";
import { Marketplace } from "../../testing/marketplace.ts";
import type { AddressMapInterface } from "./address_map_interface.ts";
import { AddressMapPresenter } from "./address_map_presenter.ts";

const marketplace = await Marketplace.start();
beforeEach(() => marketplace.reset());
afterAll(() => marketplace.close());

/**
 * Keeps each loading call in order, so that a test can see a call too many as well as one that is
 * missing.
 */
class Screen implements AddressMapInterface {
  text = "";
  loading: boolean[] = [];
  isLoading = (isLoading: boolean) => void this.loading.push(isLoading);
  onAddressLoadSuccess = ({ address }: { address: string | null }) => void (this.text = address ?? "");
  onAddressUnknown = ({ isLost }: { isLost: boolean }) => void (this.text = isLost ? "lost" : "");
  onAddressLoadError = () => {};
  onAddressSearchSuccess = () => {};
  onAddressDetailsSuccess = () => {};
  onAddressListLoading = () => {};
}

test("the address of the last point stays, however late the one before is answered", async () => {
  const screen = new Screen();
  const presenter = new AddressMapPresenter(screen);
  await marketplace.control("faults", { path: "/geocode", waitMs: 150 });
  const first = presenter.getAddress(23.7468, 90.3731);
  // The second point is asked for only once the first request has arrived, so the delay of 150 ms
  // falls on the first. Its late answer must not add another `false` to the loading calls.
  await expect.poll(() => marketplace.requests("/geocode")).toHaveLength(1);
  await presenter.getAddress(23.794, 90.3985);
  expect(screen.text).toContain("Banani");
  await first;
  expect(screen.text).toContain("Banani");
  expect(screen.loading).toEqual([true, true, false]);
});

test("a point that nobody knows doesn't keep the text of the one before", async () => {
  const screen = new Screen();
  const presenter = new AddressMapPresenter(screen);
  await presenter.getAddress(23.794, 90.3985);
  expect(screen.text).toContain("Banani");
  for (const [fault, text] of [[{ body: { code: 404 } }, ""], [{ status: 500 }, "lost"]] as const) {
    await marketplace.control("faults", { path: "/geocode", ...fault });
    await presenter.getAddress(23.7468, 90.3731);
    expect(screen.text).toBe(text);
  }
  expect(screen.loading.at(-1)).toBe(false);
});
