import { clock } from "toolkit/clock.ts";
import { preferences } from "toolkit/key_value_store.ts";
import { openPayments, SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { moneyMovedTo } from "../../money/money_moved.ts";
import { detailsOf, MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** Money that was asked for to pay orders. The phone remembers it until the marketplace has it, or none has moved. */
export interface OrderAttempt {
  jobIds: readonly number[];
  /** Of the payment, at the marketplace. */
  transactionId: string;
  wallet: string;
  receiver: string;
  amount: number;
  askedAtMs: number;
}

const key = openPayments.orders;
/** By so much the clocks of phone and services may differ, and no payment takes longer. */
const toleranceMs = 3_600_000;

async function attempts(): Promise<OrderAttempt[]> {
  return JSON.parse((await preferences.get(key)) ?? "[]") as OrderAttempt[];
}

/** Written before the money is asked for: the app may not live to see the answer. */
export async function rememberAttempt(attempt: OrderAttempt): Promise<void> {
  await preferences.set(key, JSON.stringify([...(await attempts()), attempt]));
}

/** No money has moved for it. */
export const forgetAttempt = (transactionId: string) => forget((attempt) => attempt.transactionId === transactionId);
/** Once orders are paid, no earlier attempt matters. */
export const forgetAttemptsFor = (jobIds: readonly number[]) => forget((attempt) => isFor(attempt, jobIds));

async function forget(isOver: (attempt: OrderAttempt) => boolean): Promise<void> {
  await preferences.set(key, JSON.stringify((await attempts()).filter((attempt) => !isOver(attempt))));
}

const isFor = (attempt: OrderAttempt, jobIds: readonly number[]) => attempt.jobIds.some((id) => jobIds.includes(id));

/** Those for any of these orders, when their wallet is signed in: no other can tell how they ended. */
export async function attemptsFor(jobIds: readonly number[]): Promise<OrderAttempt[]> {
  const found = (await attempts()).filter((attempt) => isFor(attempt, jobIds));
  if (!found.length || !(await SharedPrefsHelper.getBasicToken())) return [];
  const wallet = await SharedPrefsHelper.getMsisdn();
  return found.filter((attempt) => attempt.wallet === wallet);
}

/**
 * Looks for the money in the wallet's history, and tells the marketplace when it has gone. True when the orders are
 * paid, nothing when that can't be found out yet.
 */
export async function hasPaid(attempt: OrderAttempt): Promise<boolean | undefined> {
  const { transactionId, wallet, receiver, amount, askedAtMs } = attempt;
  const toReceiver = await moneyMovedTo(receiver, wallet);
  if (!toReceiver) return undefined;
  // A moment that can't be read is no reason to pay twice.
  const isNear = (moment: string) => !(Math.abs(Date.parse(moment.replace(" ", "T")) - askedAtMs) > toleranceMs);
  const moves = toReceiver.filter((move) => move.amount === amount && isNear(move.createdAt));
  if (moves.some(({ status }) => status !== 0)) return undefined;
  for (const { id, createdAt } of moves) {
    const transaction = { transactionId: id, zpayTransactionId: id, amount, status: "success", zpayStatus: "execution_success" };
    const details = detailsOf({ ...transaction, sourceWallet: wallet, destinationWallet: receiver, settlementDate: createdAt }, "wallet");
    const isValid = await MerchantPaymentRepository.validateServicePaymentWithZelvoPay({ status: "success", tran_id: transactionId, details });
    if (isValid) await forgetAttemptsFor(attempt.jobIds);
    if (isValid !== false) return isValid;
  }
  // As long as it is young, the money may still be on its way to the history.
  if (!moves.length && clock.nowMs() - askedAtMs > toleranceMs) await forgetAttempt(transactionId);
  return false;
}
