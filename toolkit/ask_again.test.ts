import { expect, test, vi } from "vitest";
import { soonWhether } from "./ask_again.ts";

test("a question that has failed is asked anew the next time", async () => {
  const ask = vi.fn().mockRejectedValueOnce(new Error("The phone's storage can't be read")).mockResolvedValue("yes");
  const whether = () => soonWhether("paid", ask, (answer) => answer === "yes");
  await expect(whether()).rejects.toThrow("storage");
  expect(await whether()).toBe("yes");
});
