import { expect, test, vi } from "vitest";
import type { ZPayApiResult } from "../utils/networking/api_result.ts";
import { done, outcomeAtGateway, outcomeOf, refused } from "./outcome.ts";

vi.mock("toolkit/clock.ts", async (load) => ({ ...(await load<object>()), wait: async () => {} }));

interface Answer {
  issuccess?: boolean;
  message?: string;
}
const answer = (data: Answer): ZPayApiResult<Answer> => ({ ok: true, statusCode: 200, data });
const offline = { ok: false, kind: "unsent", statusCode: 999, message: "Check your internet connection" } as const;
const late = answer({ issuccess: false, message: "The payment has not been confirmed." });

test.each<[what: string, answers: ZPayApiResult<Answer>[], is: string]>([
  ["isn't there yet", [late], "unknown"],
  ["is there at the second look", [late, answer({ issuccess: true })], "done"],
  ["is called a failure", [answer({ issuccess: false, message: "Your transaction has been declined." })], "refused"],
  ["can't be asked about: the token has ended", [answer({ issuccess: false, message: "Authentication failed" })], "unknown"],
  ["can't be asked about: there is no network", [offline], "unknown"],
  ["can't be asked about: the service has failed", [{ ...answer({ issuccess: false, message: "Transaction failed" }), statusCode: 500 }], "unknown"],
])("money from a gateway that %s", async (_, answers, is) => {
  const ask = async () => (answers.length > 1 ? answers.shift()! : answers[0]!);
  expect((await outcomeAtGateway(ask, ({ issuccess }) => (issuccess ? done() : undefined))).is).toBe(is);
});

test("what never left the phone is refused for that reason, whatever else a payment says of a failure", async () => {
  expect(await outcomeOf(offline, () => done(), refused("The Transaction Failed", { leadsTo: "home" }))).toEqual(refused(offline.message));
});
