/*
 * Checks that `EventBus` delivers in a later microtask, that listeners for a parent class hear its
 * subclasses too, and that unsubscribing ends delivery.
 */
import { expect, test } from "vitest";
import { EventBus } from "./event_bus.ts";

class Saved {
  readonly what: string;
  constructor(what: string) {
    this.what = what;
  }
}
class Deleted extends Saved {}

test("events arrive later, in order, at those who listen for their class", async () => {
  const bus = new EventBus();
  const heard: string[] = [];
  let cart = "old";
  const stop = bus.on(Saved, ({ what }) => heard.push(`${what} with the ${cart} cart`));
  bus.on(Deleted, ({ what }) => heard.push(`${what} is gone`));
  bus.fire(new Saved("first"));
  bus.fire(new Deleted("second"));
  cart = "new";
  expect(heard).toEqual([]);
  // Both deliveries were queued before this await queues the rest of the test, so they have run by
  // the next line.
  await Promise.resolve();
  expect(heard).toEqual(["first with the new cart", "second with the new cart", "second is gone"]);
  stop();
  bus.fire(new Saved("third"));
  await Promise.resolve();
  expect(heard).toHaveLength(3);
});
