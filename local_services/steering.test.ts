/*
 * Sends wishes that can't be meant to the control calls and checks that each comes back with its
 * reason, while an ordinary request still gets its 404. All rows share one set of running
 * services.
 */
import { afterAll, expect, test } from "vitest";
import { ServicesClient } from "./client.ts";
import { startServices } from "./server.ts";

const services = await startServices();
const client = new ServicesClient(services.url);
afterAll(() => services.close());

test.each([
  ["faults", "{path: /search}", "This is no JSON object"],
  ["faults", { pth: "/nothing", status: 500 }, '"pth" is unknown'],
  ["faults", { path: "/v1", fail: "hangs" }, '"fail" must be drop or hang'],
  ["clock", { now: "tomorrow" }, "This is no moment"],
  ["orders", { job: 905211, until: "done" }, '"until" must be'],
])("what can't be meant is refused and changes nothing: %s %j", async (call, wish, reason) => {
  // toThrow with a string looks for a part of the message, so a reason may break off early.
  await expect(client.control(call, wish)).rejects.toThrow(reason);
  expect(await client.get("/search")).toMatchObject({ code: 404 });
});
