/*
 * Checks how the phone's network status becomes a yes or no: the connection type decides, not
 * `connected`.
 */
import { Network } from "@capacitor/network";
import { expect, test, vi } from "vitest";
import { isConnected } from "./connectivity.ts";

// Vitest lifts these mocks above the imports, so `isConnected` takes the phone's branch and asks
// the fake plugin.
vi.mock("./phone.ts", () => ({ onPhone: true }));
vi.mock("@capacitor/network", () => ({ Network: { getStatus: vi.fn() } }));

test.each([
  ["none", { connected: false, connectionType: "none" }, false],
  ["one that Android has checked", { connected: true, connectionType: "cellular" }, true],
  ["one on which it can’t reach its own check page", { connected: false, connectionType: "wifi" }, true],
  ["another kind", { connected: true, connectionType: "unknown" }, true],
] as const)("a phone's network: %s", async (_, status, expected) => {
  vi.mocked(Network.getStatus).mockResolvedValue(status);
  expect(await isConnected()).toBe(expected);
});

test("a phone that can't tell of its network keeps nobody out", async () => {
  // A rejected status counts as connected.
  vi.mocked(Network.getStatus).mockRejectedValue(new Error("Package does not belong to this user"));
  expect(await isConnected()).toBe(true);
});
