/*
 * Follows a few moves through one ledger and checks the balances while two of them are pending,
 * and again once one has arrived and the other has failed.
 */
import { expect, test } from "vitest";
import { World } from "../world.ts";
import { Ledger } from "./ledger.ts";

const [me, other] = ["8801712345678", "8801911223344"];

test("money is never lost or doubled, wherever it is on its way", () => {
  const ledger = new Ledger(new World());
  const places = [me, other, "Bank"];
  const sum = () => places.reduce((total, account) => total + ledger.balanceOf(account), 0);
  ledger.move({ from: "Bank", to: me, amount: 100.1, keyword: "ADDM" });
  // Planned after the "ADDM" move, which would otherwise use up the first entry.
  ledger.planned.push("pending", "pending");
  const slow = ledger.move({ from: me, to: other, amount: 60.2, charge: 5, keyword: "SEND" });
  const lost = ledger.move({ from: me, to: other, amount: 30, keyword: "SEND" });
  // 100.1 − 65.2 − 30 leaves 4.9, so 4.91 is one paisa too much.
  expect([ledger.balanceOf(me), ledger.balanceOf(other)]).toEqual([4.9, 0]);
  expect(() => ledger.move({ from: me, to: other, amount: 4.91, keyword: "SEND" })).toThrow("sufficient balance");

  ledger.settle(slow.id, "done");
  ledger.settle(lost.id, "failed");
  // What has ended stays ended.
  ledger.settle(slow.id, "failed");
  expect([ledger.balanceOf(me), ledger.balanceOf(other)]).toEqual([34.9, 60.2]);
  // The charge of 5 leaves the payer and is credited to nobody.
  expect(sum()).toBeCloseTo(-5);
});
