import type { Begun, Deed } from "toolkit/unfinished.ts";
import { walletDeeds } from "zelvo_pay_sdk/index.ts";
import { signedIn } from "../utils/signed_in.ts";

/** Waits until the customer who has begun it is signed in: nobody else has a part in it. */
const ofCustomer = (load: () => Promise<Deed>) => async (): Promise<Deed> => {
  const deed = await load();
  return {
    carryOn: async (begun: Begun & { customerId: string }, round) =>
      begun.customerId === (await signedIn())?.id ? deed.carryOn(begun, round) : { is: "unknown" },
  };
};

/** How each deed that isn't finished is carried on. Their modules load with the first one. */
export const deeds: Record<string, () => Promise<Deed>> = {
  order: ofCustomer(() => import("./orders.ts")),
  "unpaid order": ofCustomer(() => import("./unpaid_orders.ts")),
  payment: ofCustomer(() => import("./payments.ts")),
  change: ofCustomer(() => import("./changes.ts")),
  sent: () => import("toolkit/send_once.ts"),
  ...walletDeeds,
};
