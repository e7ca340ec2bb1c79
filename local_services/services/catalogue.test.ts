/*
 * Starts the real services once and checks through the client that the category search puts the
 * expected name first for words people type. Only the first hit counts, so these cases pin down
 * the ranking.
 */
import { afterAll, expect, test } from "vitest";
import { ServicesClient } from "../client.ts";
import { startServices } from "../server.ts";

const services = await startServices();
const client = new ServicesClient(services.url);
afterAll(() => services.close());

test.each([
  ["clean", "Home Cleaning"],
  ["cleaner", "Home Cleaning"],
  ["house cleaning", "Home Cleaning"],
  ["hous", "House Shifting"],
  ["plumbing", "Plumber"],
  ["carpet", "Sofa & Carpet Cleaning"],
])("who looks for %o finds %o first", async (query, name) => {
  // The search accepts places only in the form "locations:" and a number.
  const request = { indexName: "categories", query, facetFilters: ["locations:4"] };
  const { results } = await client.call("POST", "/search/1/indexes/*/queries", { requests: [request] });
  expect(results[0].hits[0]?.name).toBe(name);
});
