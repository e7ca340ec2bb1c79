import type { Payments } from "../../models/payment_methods_response.ts";

/** Method names that have a place of their own on the screen; all others are paid online. */
export const cashOnDelivery = "cod";
export const zelvoCredit = "wallet";
export const zelvoPay = "zelvo_pay";
export const hasOwnPlace = (methodName = ""): boolean => [cashOnDelivery, zelvoCredit, zelvoPay].includes(methodName);

export const methodNamed = (rows: readonly Payments[], methodName: string): Payments | undefined =>
  rows.find(({ method_name }) => method_name === methodName);

function createCardPayment({ method_name, discount_message }: Payments): Payments {
  return { name: "Visa/Master", asset: "visa", method_name, discount_message };
}

function createEmiPayment({ method_name }: Payments): Payments {
  return { name: "Pay with EMI (Installment)", asset: "emi", method_name };
}

/**
 * The online methods for an amount. Where the card gateway is among them it also takes cards by name and,
 * above a threshold, instalments: each gets a row of its own.
 */
export function generatePaymentMethods(rows: readonly Payments[], amount: number, emiThreshold: number): Payments[] {
  const online = rows.filter(({ method_name }) => !hasOwnPlace(method_name));
  for (const row of online) if (row.asset === "ssl") row.name = "Debit/Credit Card";
  const has = (asset: string) => rows.some((row) => row.asset === asset);
  const gateway = rows.find(({ asset }) => asset === "ssl");
  if (!gateway) return online;
  return [
    ...(amount > emiThreshold && !has("emi") ? [createEmiPayment(gateway)] : []),
    ...online,
    ...(has("visa") ? [] : [createCardPayment(gateway)]),
  ];
}
