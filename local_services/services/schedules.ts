/*
 * Answers the dates for a category, for 7 days unless the query sets another limit from 1 to 31.
 */
import { refuse, route } from "../route.ts";
import { schedules } from "../seed/schedules.ts";

export const routes = [
  route("GET", "/marketplace/v3/times", ({ query, world }) => {
    const category = Number(query.category);
    const limit = Number(query.limit ?? 7);
    // Text that is no number becomes NaN, which the integer checks refuse as well.
    if (!Number.isInteger(category) || category < 1) return refuse(400, "The category is required.");
    if (!Number.isInteger(limit) || limit < 1 || limit > 31) return refuse(400, "The limit must be between 1 and 31.");
    // A missing partner must stay undefined, because Number would turn it into NaN.
    const partner = query.partner === undefined ? undefined : Number(query.partner);
    return { code: 200, message: "Successful", dates: world.part(schedules).days(category, limit, partner) };
  }),
];
