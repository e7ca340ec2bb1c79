import { idOf, kindOf, type TransactionHistoryPayloadItem } from "../screens/transaction_history/transaction.ts";
import type { OpenMove, Purpose } from "./open_moves.ts";

export interface Fate {
  is: "gone" | "on its way" | "not gone" | "unclear";
  /** What the history has of it, or may have, the newest first. */
  lines: readonly TransactionHistoryPayloadItem[];
}

/**
 * What the wallet's history says of a payment, beside all others that are open. A missing line says nothing: it may be late.
 *
 * ৳10 went to Tanvir twice, and the history has one new line of that. If the service has confirmed the first payment, the line
 * is its, and nobody knows of the second. If it has confirmed neither, the line may be of either, and nobody knows of both. With
 * two lines both have gone.
 */
export function fateOf(payment: OpenMove, open: readonly OpenMove[], history: readonly TransactionHistoryPayloadItem[]): Fate {
  const own = ownLineOf(payment, history);
  if (own) return endOf([own]);
  const fills = (payment.fills ?? []).map((fill, at): OpenMove => ({ ...payment, name: undefined, ...fill, id: `fill ${at}`, heard: undefined }));
  const ownLines = open.map((one) => ownLineOf(one, history));
  let payments = [...open, ...fills].filter((_, at) => !ownLines[at]);
  let lines = history.filter((line) => !ownLines.includes(line));
  /** The payments that may have made a line. Where it names some of them, it is one of theirs. */
  const makersOf = (line: TransactionHistoryPayloadItem) => {
    const alike = payments.filter((one) => isLike(one, line) && isNewTo(one, line, history));
    const named = alike.filter((one) => isNamedIn(line, one));
    return named.length ? named : alike;
  };

  // What the service has confirmed has a line of its own. The oldest: a later payment like it has a later one.
  // Where the history doesn't have the name that the service gave, it may be late: as long as one is missing, a line may be any other's.
  for (const confirmed of payments.filter(({ heard, before }) => heard && before)) {
    const like = lines.filter((one) => isSurelyLike(confirmed, one) && makersOf(one).includes(confirmed));
    const line = like.findLast((one) => !confirmed.line || like.length >= makersOf(one).length);
    if (!line) continue;
    if (confirmed.id === payment.id) return endOf([line]);
    payments = payments.filter((one) => one !== confirmed);
    lines = lines.filter((one) => one !== line);
  }

  // Each of the others may have made any line that is left and like it. More lines than other makers prove that it has.
  const possible = lines.filter((line) => makersOf(line).some(({ id }) => id === payment.id));
  const sure = possible.filter((line) => isSurelyLike(payment, line));
  const others = payments.filter((one) => one.id !== payment.id && sure.some((line) => makersOf(line).includes(one)));
  // The marketplace tells by itself which money was for which order.
  const isProven = sure.length > (payment.order ? 0 : others.length);
  if (!payment.before || !isProven) return { is: "unclear", lines: possible };
  // Between two for one account it makes no difference which of them has arrived.
  const foreign = others.filter((one) => !payment.order && (one.account !== payment.account || !open.includes(one)));
  return endOf(sure, foreign.length);
}

/** The one that the service has named. Nothing where it has named none, or the history doesn't know it by that name. */
const ownLineOf = (move: OpenMove, history: readonly TransactionHistoryPayloadItem[]) =>
  history.find((line) => idOf(line) === move.line && isLike(move, line));

/** The history may be read further back than it was before the payment: what lies below the lines of then is older still. */
function isNewTo({ before = [], others = [] }: OpenMove, line: TransactionHistoryPayloadItem, history: readonly TransactionHistoryPayloadItem[]): boolean {
  const oldest = history.findLastIndex((one) => before.includes(idOf(one)));
  return ![...before, ...others].includes(idOf(line)) && (oldest < 0 || history.indexOf(line) < oldest);
}

function isLike(move: OpenMove, line: TransactionHistoryPayloadItem): boolean {
  const isMine = (move.kind === "add" ? line.to : line.from) === move.wallet;
  const isThere = !move.isReceiver || line.to === move.account;
  // Some services take the charge along.
  const isSum = [line.amount, line.amount - line.fee].some((sum) => Math.abs(sum - move.amount) < 0.005);
  return isMine && isThere && isSum && [move.kind, undefined].includes(kindOf(line));
}

/** One of a kind without a name may be anything, unless it says whom it is for. */
const isSurelyLike = (move: OpenMove, line: TransactionHistoryPayloadItem) =>
  kindOf(line) !== undefined || move.isReceiver || isNamedIn(line, move);

/**
 * Some services write the phone, meter, account or bank into the reference, others behind the receiver's name, with or without
 * the country's code. What is added is received by the customer, whose own number may be that of the account.
 */
const isNamedIn = ({ reference, to }: TransactionHistoryPayloadItem, { kind, account, name }: Purpose) =>
  [account.slice(-10), kind === "add" && name].some((word) => word && reference.toLowerCase().includes(word.toLowerCase())) ||
  (kind !== "add" && account.length > 5 && to?.endsWith(account.slice(-10)) === true);

const settled = 0;
export const failed = 8;

/** `foreign`: so many of the lines may be of payments to others. What is said holds whichever these are. */
function endOf(lines: readonly TransactionHistoryPayloadItem[], foreign = 0): Fate {
  const arrived = lines.filter(({ status }) => status === settled);
  if (arrived.length > foreign) return { is: "gone", lines: arrived };
  if (lines.every(({ status }) => status === failed)) return { is: "not gone", lines };
  const open = lines.filter(({ status }) => status !== settled && status !== failed);
  return { is: open.length > foreign ? "on its way" : "unclear", lines };
}
