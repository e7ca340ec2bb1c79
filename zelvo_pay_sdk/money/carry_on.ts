import { isOlder, noteYes, type Stand } from "toolkit/unfinished.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { fetchDeposit } from "../screens/add_money/gateway_end.ts";
import { keepPaidBill, takeBackPaidBill } from "../screens/bill_payment_screen/keep_paid_bill.ts";
import { carryOrderOn } from "../screens/merchant_payment/order_money.ts";
import { checkPassThrough } from "../screens/merchant_payment/pass_through.ts";
import { idOf, type TransactionHistoryPayloadItem } from "../screens/transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../screens/transaction_history/transaction_history_repository.ts";
import { isPaidBack, standOfCard } from "../screens/zelvo_pay_debit_card/card_fee.tsx";
import { storageFull } from "../utils/networking/api_result.ts";
import { type Fate, fateOf } from "./fate.ts";
import { failed, notFound, wentThrough } from "./money_news.tsx";
import { asKnownNow, claim, hasEnded, isOfCustomer, momentOf, movesOf, note, type OpenMove } from "./open_moves.ts";
import { done, type Outcome } from "./outcome.ts";

/** As long as the service has it, nothing ends it. What nobody can find out ends once it is too late to arrive. */
export async function carryOn(move: OpenMove, round: object): Promise<Stand> {
  if (move.order) return (await isOfCustomer(move)) ? carryOrderOn(move, () => look(move, round)) : { is: "unknown" };
  if (move.wallet !== (await SharedPrefsHelper.getSignedInMsisdn())) return { is: "unknown" };
  const { heard, isWaived } = move;
  const isPaid = heard === "done";
  const isKept = !isPaid || (await keepBill(move));
  const fate = await findOut(move, round);
  switch (fate?.is) {
    case undefined:
      return { is: "unknown" };
    case "gone":
      // For a day it is tried to keep the bill with the saved ones.
      if (isPaid) return { is: isKept || isSettled(move) ? "done" : "not so far" };
      await keepBill(move);
      if (!move.isCardFee) return { is: "done", news: wentThrough(move, fate) };
      // Its application would lack it, and another one must not be taken.
      return standOfCard(move, fate.lines[0]!).catch(() => ({ is: "unknown", news: { message: storageFull } }));
    case "not gone":
      await takeBillBack(move);
      return { is: "not done", news: failed(move) };
    case "on its way":
      return { is: "not so far" };
    case "unclear": {
      // Without a history from before its line can't be told: all that it does is to leave others like it unclear.
      if (isPaid && !move.before && !(await isBehindDoubt(move))) return { is: "done" };
      // Another fee must not be taken before the customer has said so.
      const isWaiting = (heard === "pending" || move.isCardFee) && !isWaived;
      if (isWaiting || !isSettled(move)) return { is: "not so far" };
      return { is: "not done", news: heard || isWaived ? undefined : notFound(move) };
    }
  }
}

/** A request can be late by so much, and not by more. */
const isSettled = (move: OpenMove) => isOlder(move, 24 * 60);

/** Its line may pass for that of an earlier one without an answer. */
async function isBehindDoubt(move: OpenMove): Promise<boolean> {
  const all = await movesOf(move.wallet);
  return all.slice(0, all.findIndex(({ id }) => id === move.id)).some(({ heard }) => !heard);
}

/** False when it has to be tried again. */
async function keepBill(move: OpenMove): Promise<boolean> {
  const isKept = !move.bill || (await keepPaidBill(move.bill));
  if (move.bill && isKept) await note(move, { bill: undefined });
  return isKept;
}

/** It wasn't paid on that day, and no later payment that fails may give that day back. */
async function takeBillBack(move: OpenMove): Promise<void> {
  const { lastPaidDate = "", dayBefore } = asKnownNow(move).bill ?? {};
  if (dayBefore === undefined) return;
  for (const later of await movesOf(move.wallet)) {
    const { bill, account } = later;
    if (bill?.dayBefore?.startsWith(lastPaidDate) && account === move.account) await note(later, { bill: { ...bill, dayBefore } });
  }
  await takeBackPaidBill(() => asKnownNow(move).bill);
}

/** Sees to what follows a gateway's page, and looks into the history. What is found stays in the record. */
async function findOut(move: OpenMove, round: object): Promise<Fate | undefined> {
  const answer = move.gatewayEnd && (await askGateway(move));
  const fate = await look(answer === "done" ? { ...move, heard: "done" } : move, round);
  const { lines = [] } = fate ?? {};
  const [line] = lines;
  const isFound = fate?.is === "gone" || fate?.is === "not gone";
  if (line && isFound) await claim(move, idOf(line));
  // A bank may have confirmed since that it has paid, and then there is a line.
  const isRefused = answer === "refused" && fate?.is === "unclear" && !line;
  // Whoever has heard that it is done waits for nothing: it stays until it can claim its line, or another one would take that.
  const isDone = answer === "done" && (isFound || move.heard !== "done");
  const is = isDone ? "gone" : isRefused ? "not gone" : fate?.is;
  if (!is) return undefined;
  // The only one that it can be so far stays its own: one like it that comes later is another's.
  const isOnly = is === "on its way" && !move.heard && lines.length === 1;
  const known = { seen: { is, at: line && momentOf(line) }, line: isOnly ? idOf(line!) : move.line };
  if (JSON.stringify(known) !== JSON.stringify({ seen: move.seen, line: move.line })) await note(move, known);
  return { is, lines };
}

async function askGateway(move: OpenMove): Promise<Outcome["is"]> {
  if (move.yes || move.heard === "done") return "done";
  const { is } = await (move.kind === "add" ? fetchDeposit(move, () => done()) : checkPassThrough(move.gatewayEnd, () => done()));
  if (is === "done") await noteYes(move);
  return is;
}

const readIn = new WeakMap<object, Promise<TransactionHistoryPayloadItem[] | undefined>>();

/** What the history says of it, read once in a round. Nothing when it can't be read. */
export async function look(move: OpenMove, round: object): Promise<Fate | undefined> {
  if (move.wallet !== (await SharedPrefsHelper.getSignedInMsisdn())) return undefined;
  const all = await movesOf(move.wallet);
  // Back to where the oldest has begun.
  const isEnough = (lines: readonly TransactionHistoryPayloadItem[]) =>
    all.every(({ before }) => !before || lines.some((line) => before.includes(idOf(line))));
  const reading = readIn.get(round) ?? TransactionHistoryRepository.backTo(isEnough, move.wallet);
  readIn.set(round, reading);
  const history = await reading;
  if (!history) return undefined;
  // The lines of those that have ended are no other's.
  const open = all.flatMap((one) => (one.id === move.id ? move : hasEnded(one) ? [] : one));
  const fate = fateOf(move, open, history);
  return move.isCardFee && isPaidBack(fate, history) ? { ...fate, is: "not gone" } : fate;
}
