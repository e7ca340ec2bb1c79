/*
 * Pins addresses that look like slips, so that tidying one up fails here.
 */
import { expect, test } from "vitest";
import { createFlavour } from "../../flavour.ts";
import { UrlUtils } from "./url_utils.ts";

test("odd addresses are what the services expect", () => {
  // Has to come first, because the addresses read their hosts from the flavour whenever they are
  // asked for.
  createFlavour({ VITE_BASE_URL: "https://api", VITE_CART_URL: "https://cart/api" });
  expect([
    UrlUtils.checkout("c1"),
    UrlUtils.createCart,
    UrlUtils.services(12, 23, 90.5),
    UrlUtils.getBills(7, 101, "r1"),
    UrlUtils.postCancelReasons(7, "r1", 101, "Too late", "rain & wind"),
  ]).toEqual([
    "https://cart/api/v1/carts/carts/c1/checkout",
    "https://cart/api/v1/carts/",
    "https://api/v3/categories/12/services?lat=23.0&lng=90.5",
    "https://api/v2/customers/7/jobs/101/bills?&remember_token=r1",
    "https://api/v2/customers/7/jobs/101/cancel?remember_token=r1&cancel_reason=Too%20late&cancel_reason_details=rain%20%26%20wind",
  ]);
});
