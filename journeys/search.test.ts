/*
 * Walks through the search page as a guest: what is asked of the search service, which rows
 * appear, what is remembered and what an empty result offers. The tests start from the same opened
 * page, type into its one field and judge by roles and names on the screen. The first also reads
 * the recorded requests, since the order of answers is its subject.
 */
import type { Page } from "@playwright/test";
import { type App, expect, test } from "./app.ts";

const field = (page: Page) => page.getByRole("textbox", { name: "Search" });

/**
 * The guest is set up before the app opens. The trending region tells that the search page is
 * ready for typing.
 */
async function openSearch(app: App, page: Page) {
  await app.rememberGuest();
  await app.open();
  await page.getByRole("button", { name: "Search", exact: true }).click();
  await expect(page.getByRole("region", { name: "Trending" })).toBeVisible();
}

test("the rows are those of the last text, however slow an older search is", async ({ app, page }) => {
  await openSearch(app, page);
  await app.fault({ path: "/search", waitMs: 800 });
  await field(page).fill("ac");
  // The first search has to be under way before the text changes. Otherwise “clean” might replace
  // “ac” before anything was asked, and there would be no older answer to come late.
  await expect.poll(async () => (await app.requests("/search")).length).toBe(1);
  await field(page).fill("clean");
  await expect(page.getByRole("button", { name: "Home Cleaning" })).toBeVisible();
  // Both searches ask both indices.
  await expect.poll(async () => (await app.requests("/search")).length).toBe(4);
  // Looked at again once the four requests are counted, so that rows which had given way to the
  // older search would be noticed.
  await expect(page.getByRole("button", { name: "Home Cleaning" })).toBeVisible();
  await expect(page.getByRole("button", { name: "AC Servicing" })).toBeHidden();

  const asked = (await app.requests("/search")).map(({ body }) => body.requests[0]);
  expect(asked[0]).toMatchObject({
    indexName: "categories",
    query: "ac",
    facetFilters: ["locations:4"],
    filters: "publication_status=1 AND parent_id>0 AND total_services>0",
    hitsPerPage: 3,
  });
  // Found by its index, not by its position, because the requests of the two searches may mix.
  expect(asked.find(({ indexName }) => indexName === "services")).toMatchObject({ filters: "publication_status=1", hitsPerPage: 3 });
});

test("a service that is named like its category takes one row; what was opened is remembered", async ({ app, page }) => {
  await openSearch(app, page);
  await field(page).fill("house shif");
  // A click needs exactly one match, so a second row of the same name, for the category, would
  // fail here.
  await page.getByRole("button", { name: "House Shifting" }).click();
  await expect(page.getByText("Price after inspection")).toBeVisible();

  await app.back();
  const recent = page.getByRole("region", { name: "Recent Search" });
  await expect(recent.getByRole("button", { name: "House Shifting" })).toBeVisible();
  await expect(field(page)).toHaveValue("");
  await recent.getByRole("button", { name: "Clear All" }).click();
  await expect(recent).toBeHidden();
});

test("a search without a result offers help", async ({ app, page }) => {
  await openSearch(app, page);
  await field(page).fill("xyz");
  await expect(page.getByText("Sorry, we couldn’t find any matches for “xyz”")).toBeVisible();
  await expect(page.getByRole("button", { name: "Tell us what you’re looking for" })).toBeVisible();
  // Names match by part, so a “Clear All” of recent searches would make this ambiguous; nothing
  // has been opened in this journey.
  await page.getByRole("button", { name: "Clear" }).click();
  await expect(page.getByRole("region", { name: "Trending" })).toBeVisible();
});
