import type { Deed } from "toolkit/unfinished.ts";
import { walletDeeds } from "zelvo_pay_sdk/index.ts";

/** How each deed that isn't finished is carried on. Their modules load with the first one. */
export const deeds: Record<string, () => Promise<Deed>> = {
  order: () => import("./orders.ts"),
  "unpaid order": () => import("./unpaid_orders.ts"),
  payment: () => import("./payments.ts"),
  change: () => import("./changes.ts"),
  sent: () => import("toolkit/send_once.ts"),
  ...walletDeeds,
};
