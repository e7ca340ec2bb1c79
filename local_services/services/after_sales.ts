/*
 * Handles what happens to an order after it is placed: cancelling, moving to another time,
 * complaints, stars and answers about the work. Handlers wrapped in `forJob` work on the job they
 * are given and check everything before they change anything, so a refusal leaves the order as it
 * was. Cancelling and moving also keep the calendar of crews in step with the job.
 */
import { refuse, route } from "../route.ts";
import { complaintCategories, complaintDetails, complaints } from "../seed/complaints.ts";
import { enter } from "../seed/job_progress.ts";
import type { Job } from "../seed/orders.ts";
import { forCustomer } from "../seed/people.ts";
import { starSettings } from "../seed/ratings.ts";
import { schedules } from "../seed/schedules.ts";
import type { World } from "../world.ts";
import { canChange, forJob } from "./order_details.ts";

const done = { code: 200, message: "Successful" };

const cancelReasons = [
  { id: 1, name: "I found a better price", key: "price" },
  { id: 2, name: "The time does not suit me any more", key: "schedule" },
  { id: 3, name: "I ordered by mistake", key: "mistake" },
  { id: 4, name: "The service provider asked me to cancel", key: "provider" },
  { id: 5, name: "Something else", key: "other" },
];

/**
 * Reads the date and slot that the services hold at this moment, so it must run before they are
 * overwritten. A booking that isn't in the calendar is passed over silently.
 */
function freeSlot(job: Job, world: World): void {
  for (const { date, slot } of job.services) world.part(schedules).release({ category: job.categoryId, date, slot });
}

/**
 * Id and value must belong to the same setting; a right id with the wrong number of stars finds
 * nothing, and so does a missing body.
 */
const settingOf = (body: any) => starSettings.find(({ id, value }) => id === body?.rate && value === body?.rating);

/** The answers as the app sends them: JSON in a text, each for a question of the star. */
function areAnswers(data: unknown, setting: (typeof starSettings)[number]): boolean {
  // The catch covers more than broken JSON: an answer of the wrong shape, such as a choice without
  // a list, throws as well and counts as no answer.
  try {
    // A list that is left out counts as empty and passes, so "{}" is valid.
    const { quesAns = [], quesAnsText = [] } = JSON.parse(String(data));
    // Searches the questions of this star only. An answer to another star's question finds nothing
    // and fails the whole set.
    const asked = (id: number) => setting.questions.find((question) => question.id === id);
    return (
      quesAns.every(({ question, answer }: any) => asked(question)?.answers?.some(({ id }) => answer.includes(id))) &&
      quesAnsText.every(({ question, answer }: any) => asked(question)?.type === "text" && typeof answer === "string")
    );
  } catch {
    return false;
  }
}

/** What can still be done about an order that is placed. */
export const routes = [
  route("GET", "/marketplace/v2/customers/:customer/jobs/cancel-reason", forCustomer(() => ({ ...done, "cancel-reason": cancelReasons }))),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/cancel",
    forJob((job, { query, world }) => {
      // Reasons are matched by key, so "price" is accepted and the id 1 is not.
      if (!cancelReasons.some(({ key }) => key === query.cancel_reason)) return refuse(400, "Why is the order cancelled?");
      if (!canChange(job)) return refuse(400, "This order can’t be cancelled any more.");
      freeSlot(job, world);
      enter(job, "order_cancelled", world.now());
      return done;
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/reschedule",
    forJob((job, { body, world }) => {
      if (!canChange(job)) return refuse(400, "This order can’t be moved any more.");
      // Without a body both values are undefined; no slot of the calendar equals that, so `book`
      // gives false and the caller gets the 422.
      const { schedule_date: date, schedule_time_slot: slot } = body ?? {};
      // The new time is taken before the old one is given up: if this fails, the order keeps the
      // booking it had. Until then the old booking still counts as taken.
      if (!world.part(schedules).book({ category: job.categoryId, date, slot })) {
        return refuse(422, "The time slot is no longer available.");
      }
      // Has to stand between the booking and the assignment below. After the assignment it would
      // release the new slot and leave the old one taken.
      freeSlot(job, world);
      for (const service of job.services) Object.assign(service, { date, slot });
      return { ...done, job_id: job.id };
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/complains",
    forJob((_, { query }) =>
      query.for === "customer" ? { ...done, complains: complaintCategories, accessor_id: 1 } : refuse(400, "Who complains?"),
    ),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/complains",
    forJob((job, { body, world }, customer) => {
      const category = complaintCategories.find(({ id }) => id === body.accessor_id);
      // The preset must belong to the chosen category; one from another category is refused like
      // an unknown one.
      const isKnown = category?.presets.some(({ id }) => id === body.complain_preset);
      if (!isKnown || typeof body.complain !== "string") return refuse(422, "What is the complaint?");
      const filed = world.part(complaints).file(job.id, customer, body.complain_preset, body.complain);
      return { ...done, complain_id: filed!.id };
    }),
  ),

  route(
    "GET",
    "/marketplace/v2/customers/:customer/jobs/:job/complains/:complaint",
    forJob((job, { params, world }) => {
      // Searches within this job, so a complaint about another order is not found. An id that is
      // no number becomes NaN, which equals nothing, and ends as a 404 too.
      const complaint = world.part(complaints).of(job.id).find(({ id }) => id === Number(params.complaint));
      return complaint ? { ...done, complain: complaintDetails(complaint) } : refuse(404, "There is no such complaint.");
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/complains/:complaint",
    forJob((job, { params, body, world }) => {
      const complaint = world.part(complaints).of(job.id).find(({ id }) => id === Number(params.complaint));
      if (!complaint) return refuse(404, "There is no such complaint.");
      // Trimmed for the check only: blanks alone are refused, but an accepted comment is passed on
      // with its spaces.
      if (!String(body.comment ?? "").trim()) return refuse(422, "The comment is empty.");
      world.part(complaints).comment(complaint, body.comment);
      return done;
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/reviews",
    forJob((job, { body }) => {
      const setting = settingOf(body);
      if (!setting) return refuse(422, "How many stars?");
      if (job.status !== "Served") return refuse(400, "The work isn’t done yet.");
      // A later review replaces the stars of an earlier one.
      job.stars = setting.value;
      return done;
    }),
  ),

  route(
    "POST",
    "/marketplace/v2/customers/:customer/jobs/:job/rates",
    forJob((_, { body }) => {
      // The star is sent again because it decides which questions the answers are held against.
      const setting = settingOf(body);
      return setting && areAnswers(body.data, setting) ? done : refuse(422, "These are no answers to what was asked.");
    }),
  ),
];
