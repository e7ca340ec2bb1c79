import type { Sent } from "toolkit/send_once.ts";
import type { Deed, Deeds } from "toolkit/unfinished.ts";
import { walletDeeds } from "zelvo_pay_sdk/index.ts";
import { signedIn } from "../utils/signed_in.ts";
import type { Change } from "./changes.ts";
import type { Order } from "./orders.ts";
import type { Payment } from "./payments.ts";
import type { UnpaidOrder } from "./unpaid_orders.ts";

declare module "toolkit/unfinished.ts" {
  interface Records {
    order: Order;
    "unpaid order": UnpaidOrder;
    payment: Payment;
    change: Change & Sent & { customerId: string };
  }
}

/** Waits until the customer who has begun it is signed in: nobody else has a part in it. */
const ofCustomer = <T>(load: () => Promise<Deed<T>>) => async (): Promise<Deed<T & { customerId: string }>> => {
  const deed = await load();
  return {
    carryOn: async (begun, round) => (begun.customerId === (await signedIn())?.id ? deed.carryOn(begun, round) : { is: "unknown" }),
  };
};

/** How each deed that isn't finished is carried on. Their modules load with the first one. */
export const deeds: Deeds = {
  order: ofCustomer(() => import("./orders.ts")),
  "unpaid order": ofCustomer(() => import("./unpaid_orders.ts")),
  payment: ofCustomer(() => import("./payments.ts")),
  change: ofCustomer(() => import("./changes.ts")),
  sent: () => import("toolkit/send_once.ts"),
  ...walletDeeds,
};
