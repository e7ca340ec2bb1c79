/*
 * Builds the jobs that Orders starts with, all for one customer. Each short description is filled
 * up to a whole Job, entered as placed and then taken to its last step with enter and moveOn, the
 * same functions that later orders go through. At the end each job is held still, so that looking
 * at it doesn't move it on. Dates count from the world's present, so the history keeps its age
 * whenever it is built.
 */
import type { World } from "../world.ts";
import { enter, moveOn } from "./job_progress.ts";
import type { Job } from "./orders.ts";
import { nusrat } from "./people.ts";

/**
 * daysAgo counts back and inDays counts forward, both from today: 96 and -95 mean a visit on the
 * day after the order.
 */
interface Earlier {
  daysAgo: number;
  service: { id: number; quantity: number; price: number; discount?: number; inDays: number };
  /** The last thing that has happened. */
  until: "order_placed" | "expert_assigned" | "work_completed" | "order_cancelled";
  /**
   * Laid over the defaults last, so it wins over them. Without a resource here, enter picks an
   * expert by the job's id.
   */
  more?: Partial<Job>;
}

/**
 * For a job with nothing open, the amount has to be the price less the discount: 1440 - 240 =
 * 1200.
 */
const paid = (amount: number, method: string, name: string): Partial<Job> => ({ payments: [{ amount, method, name }] });

/**
 * What Nusrat has ordered before the first start. Running: one job to come, one just placed. Over: one done but
 * not paid, and some months of history.
 */
export function earlierOrders(world: World): Job[] {
  const job = (id: number, categoryId: number, { daysAgo, service, until, more }: Earlier): Job => {
    // 902_310 gives 609_310, and from that come the code D-609310 and the default invoice.
    const orderId = id - 293_000;
    // No two at the same minute.
    const placedAt = new Date(world.now().getTime() - daysAgo * 86_400_000 - (id % 7) * 11 * 60_000);
    // The order of the spreads matters: service replaces the default discount and slot, and more
    // replaces the invoice, which lets two orders share one.
    const made: Job = {
      id,
      orderId,
      code: `D-${orderId}`,
      customerId: nusrat.id,
      categoryId,
      services: [{ discount: 0, option: [], date: world.day(service.inDays), slot: "15:00:00-17:00:00", ...service }],
      deliveryCharge: 0,
      name: nusrat.name!,
      mobile: nusrat.mobile,
      address: "House 12, Road 8, Gulshan 1, Dhaka",
      addressId: 50_127,
      note: "",
      payType: "pay_later",
      payments: [],
      placedAt,
      status: "Initiated",
      events: [],
      invoice: `INV-${orderId}`,
      ...more,
    };
    enter(made, "order_placed", placedAt);
    // A day after the order, or half its age if that is less, so it never lies ahead: an order of
    // yesterday gets 12 hours. moveOn gives this one time to all the steps it takes.
    const served = new Date(placedAt.getTime() + Math.min(1, daysAgo / 2) * 86_400_000);
    // Cancelling isn't among the steps that moveOn walks through; given that name, it would run on
    // to work_completed.
    if (until === "order_cancelled") enter(made, until, served);
    else if (until !== "order_placed") moveOn(made, served, until);
    // moveOn has set this already, but a job that was only placed hasn't been there. Without it,
    // follow would find its steps long due and complete it at the first look.
    made.isStill = true;
    // One was done while nobody was at home to pay.
    made.payments = more?.payments ?? [];
    // Completing a pay_later job makes enter add cash for what is due. Resetting the payments took
    // that out again, so job 904_876 still has its 1000 open.
    return made;
  };
  return [
    job(902_310, 30, { daysAgo: 96, service: { id: 3001, quantity: 2, price: 500, inDays: -95 }, until: "work_completed", more: { stars: 4, ...paid(500, "cod", "Cash on Delivery") } }),
    job(902_955, 7, { daysAgo: 71, service: { id: 12, quantity: 3, price: 1500, inDays: -70 }, until: "work_completed", more: { stars: 5, ...paid(1500, "bkash", "bKash") } }),
    job(903_402, 15, { daysAgo: 55, service: { id: 101, quantity: 2, price: 1200, discount: 120, inDays: -53 }, until: "order_cancelled" }),
    job(903_871, 9, { daysAgo: 40, service: { id: 901, quantity: 6, price: 1440, discount: 240, inDays: -39 }, until: "work_completed", more: { stars: 2, ...paid(1200, "cod", "Cash on Delivery") } }),
    // Two of one checkout.
    job(904_120, 31, { daysAgo: 22, service: { id: 3101, quantity: 2, price: 440, inDays: -21 }, until: "work_completed", more: { stars: 5, invoice: "INV-611120", ...paid(440, "online", "Card payment") } }),
    job(904_121, 7, { daysAgo: 22, service: { id: 12, quantity: 2, price: 1000, inDays: -21 }, until: "work_completed", more: { stars: 5, invoice: "INV-611120", ...paid(1000, "online", "Card payment") } }),
    job(904_876, 7, {
      daysAgo: 4,
      service: { id: 12, quantity: 2, price: 1000, inDays: -1 },
      until: "work_completed",
      more: { resource: { name: "Nasima", picture: "partner_nasima" } },
    }),
    job(905_187, 31, { daysAgo: 1, service: { id: 3101, quantity: 2, price: 440, inDays: 3 }, until: "order_placed" }),
    job(905_211, 15, {
      daysAgo: 1,
      service: { id: 101, quantity: 2, price: 1200, discount: 120, inDays: 1 },
      until: "expert_assigned",
      more: { resource: { name: "Rafiq", picture: "partner_rafiq" } },
    }),
  ];
}
