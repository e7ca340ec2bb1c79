/*
 * Checks that queries and long numbers are cut from error messages while short numbers and a
 * host's port stay.
 */
import { expect, test } from "vitest";
import { crashReporter } from "./crash_reporter.ts";
import { phoneTwin } from "./phone.ts";

test.each([
  ["Failed to fetch https://api.example/jobs?remember_token=t0ken", "Failed to fetch https://api.example/jobs"],
  ["Could not launch tel:+8801712345678", "Could not launch tel:+…"],
  ["GET https://api.example/v2/categories/22/reviews: status 500", "GET https://api.example/v2/categories/22/reviews: status 500"],
  ["PATCH http://localhost:43211/v1/utility-bills/12345678: status 500", "PATCH http://localhost:43211/v1/utility-bills/…: status 500"],
])("%s", (message, reported) => {
  // The twin is shared by the rows, so each starts with an empty list.
  phoneTwin.crashes = [];
  crashReporter.record(new Error(message), { fatal: false });
  expect(phoneTwin.crashes).toMatchObject([{ message: reported }]);
  // Searches the whole record, since a stack trace repeats the message.
  expect(JSON.stringify(phoneTwin.crashes)).not.toMatch(/t0ken|345678/);
});
