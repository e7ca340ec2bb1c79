import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { wrapTransport } from "toolkit/http.ts";
import { createFlavour } from "../flavour.ts";
import { SharedPreference } from "../utils/shared_preference/shared_preference.ts";
import { ProductRepository } from "./product_repository.ts";

const repository = new ProductRepository();
let sent: string[];
let reply: unknown;
let unwrap: () => void;
const [onFailure, onSuccess] = [vi.fn(), vi.fn()];

beforeEach(() => {
  createFlavour({ VITE_BASE_URL: "http://market" });
  sent = [];
  vi.resetAllMocks();
  unwrap = wrapTransport(() => async ({ url }) => {
    sent.push(url.replace("http://market", ""));
    return { status: 200, statusMessage: "", body: JSON.stringify(reply) };
  });
});
afterEach(() => unwrap());

test("asks for groups and for master categories in their own ways", async () => {
  reply = { code: 200 };
  await repository.getCategories(true, onFailure, onSuccess, 23, 90.5);
  await repository.getCategories(false, onFailure, onSuccess, 23, 90.5);
  expect(sent).toEqual([
    "/v2/category-groups?lat=23.0&lng=90.5&with=categories&for=app&new=new",
    "/v3/categories/tree?lat=23.0&lng=90.5&with=children",
  ]);
});

test("without a place the services of the default one are asked for, and it is kept", async () => {
  reply = { code: 404, message: "Not here" };
  await repository.getServices(7, 23.7, undefined, onSuccess, { onFailure });
  expect(sent).toEqual(["/v3/categories/7/services?lat=23.7980791&lng=90.4048319"]);
  expect((await SharedPreference.getLocationData()).locationId).toBe(4);
  // Whatever its code, the caller decides.
  expect(onSuccess).toHaveBeenCalledWith(expect.objectContaining({ code: 404 }));
  expect(onFailure).not.toHaveBeenCalled();
});

test.each([
  ["a refusal", { code: 404, message: "Not here" }, "Not here"],
  ["a refusal without words", { code: 500 }, "Something went wrong"],
  ["no object", [], expect.any(String)],
  ["a trending reply without its category", { code: 200, message: "Nothing" }, "Nothing"],
])("%s ends in one failure", async (_, body, message) => {
  reply = body;
  await repository.getTrendingCategories(23.7, 90.4, onFailure, onSuccess);
  expect(onFailure.mock.calls).toEqual([[message]]);
  expect(onSuccess).not.toHaveBeenCalled();
});
