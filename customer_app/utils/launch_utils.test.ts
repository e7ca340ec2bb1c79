/*
 * Checks that sendCall rejects, naming the whole tel address, when the simulated phone refuses to
 * open it.
 */
import { expect, test } from "vitest";
import { phoneTwin } from "toolkit/phone.ts";
import { LaunchUtils } from "./launch_utils.ts";

test("a phone without a dialler says what could not be opened", async () => {
  phoneTwin.launcher.refuses = ["tel:"];
  await expect(LaunchUtils.sendCall("17347")).rejects.toThrow("Could not launch tel:17347");
});
