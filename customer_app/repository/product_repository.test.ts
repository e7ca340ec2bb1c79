/*
 * Checks the requests of ProductRepository for categories and services, and what its callers get
 * when a call fails. SentCalls records the requests and gives the answers that a test sets. One
 * test also reads SharedPreference, because asking without a full place stores the default one.
 */
import { expect, test } from "vitest";
import { SentCalls } from "../testing/sent_calls.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { ProductRepository } from "./product_repository.ts";

const repository = new ProductRepository();
const calls = new SentCalls();

test("asks for groups and for master categories in their own ways", async () => {
  // The whole number 23 has to reach the address as "23.0", while 90.5 stays as it is.
  const place = { latitude: 23, longitude: 90.5 };
  await repository.getCategories({ isCategoryGroup: true, ...place });
  await repository.getCategories({ isCategoryGroup: false, ...place });
  expect(calls.all).toEqual([
    ["GET /v2/category-groups?lat=23.0&lng=90.5&with=categories&for=app&new=new"],
    ["GET /v3/categories/tree?lat=23.0&lng=90.5&with=children"],
  ]);
});

test("without a place the services of the default one are asked for, and it is kept", async () => {
  calls.answer = () => ({ code: 404, message: "Not here" });
  // Half a place counts as none: the given latitude 23.7 is dropped along with the missing
  // longitude, and both come from the default.
  const reply = await repository.getServices({ categoryId: 7, latitude: 23.7, longitude: null });
  expect(reply).toMatchObject({ ok: false, code: 404 });
  expect(calls.all).toEqual([["GET /v3/categories/7/services?lat=23.7980791&lng=90.4048319"]]);
  // The default place is kept even though the service refused the call with 404.
  expect((await SharedPreference.getLocationData()).locationId).toBe(4);
});

// A 404 is a refusal and passes on its message if it has one. A 500 or a reply that is no object
// counts as unanswered, with the general text.
test.each([
  ["a refusal", { code: 404, message: "Not here" }, { kind: "refused", message: "Not here" }],
  ["a refusal without words", { code: 404 }, { kind: "refused", message: "Something went wrong" }],
  ["an error of the service", { code: 500 }, { kind: "unanswered", message: "Something went wrong" }],
  ["no object", [], { kind: "unanswered", message: "Something went wrong" }],
])("%s is a failure in words for people", async (_, answer, failure) => {
  calls.answer = () => answer;
  expect(await repository.getTrendingCategories({ latitude: 23.7, longitude: 90.4 })).toMatchObject(failure);
});
