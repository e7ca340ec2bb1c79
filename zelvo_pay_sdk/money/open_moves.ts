import { OpenList } from "toolkit/open_list.ts";
import { type Begun, finish, Unfinished } from "toolkit/unfinished.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { idOf, type Kind, kindOf, type TransactionHistoryPayloadItem } from "../screens/transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../screens/transaction_history/transaction_history_repository.ts";
import { formatAmountWithoutHundredSymbol } from "../utils/number_formatter_util.ts";

// Money that was asked to move is remembered until its end is known. Where the answer got lost, the wallet's history tells:
//
// - A payment is found by being new there. What the history held before is read while the customer types the PIN.
// - Its line is like it, in kind, sum and receiver, and isn't the line of another payment that is known to have moved.
// - There must be more such lines than other payments that could have made them. Where a line doesn't say what it is or whom
//   it is for, or nobody read the history before, it proves nothing.
// - Neither does a missing line: the money may be late. Only a refusal or a line that says so means that nothing moved.
// - The customer's word ends it, and so does age. The phone's clock decides nothing else.

/** Which money is to move: what a payment shares with its line in the history, and with a second one of its kind. */
export interface Purpose {
  kind: Kind;
  /** Taka, without the charge. */
  amount: number;
  /** The wallet, phone, meter or account that it is for; for "add" the bank or the like that it comes from. */
  account: string;
  /** How people call that account. */
  name?: string;
  /** The history names the account as the receiver. Most kinds go through a wallet of the service's instead. */
  isReceiver?: boolean;
  /** A sentence for whoever has no receipt: what only that would have told. */
  whenPaid?: string;
  /** When it pays orders of the marketplace: these, by this transaction there. */
  order?: { jobIds: readonly number[]; transactionId: string; isThroughBank?: boolean };
}

export interface OpenMove extends Purpose {
  id: string;
  begunMs: number;
  wallet: string;
  /** What the history held before. Nothing when it couldn't be read. */
  before?: readonly string[];
  /** The service has it, and is still working on it. */
  isTaken?: boolean;
  /** Nobody asks about it any more, but its line must not pass for another's. */
  isClosed?: boolean;
  /** An answer has said that it moved. */
  isDone?: boolean;
  /** Of the money for an order that has left: what the marketplace is told of it. */
  details?: object;
  /** Its line in the history, once that is known. */
  line?: string;
}

export interface Fate {
  is: "gone" | "on its way" | "not gone" | "unclear";
  /** What the history has of it, or may have, the newest first. Nothing when it can't be read. */
  lines?: readonly TransactionHistoryPayloadItem[];
}

const day = 86_400_000;
const loose = new OpenList<OpenMove>("open_moves", day);
/** The marketplace has to hear of its money, however late the phone is opened again: see `order_money.ts`. */
const forOrders = new Unfinished<Omit<OpenMove, "begunMs">>("order money");
export type OrderMove = OpenMove & Begun;

/** What the history holds before a payment. Nothing when it can't be read. */
export async function linesSoFar(): Promise<string[] | undefined> {
  const lines = await TransactionHistoryRepository.backTo(() => true, await SharedPrefsHelper.getSignedInMsisdn());
  return lines?.map(idOf);
}

/** For a payment that is about to be asked for. */
export const recordOf = async (purpose: Purpose, before: OpenMove["before"]) => ({
  ...purpose,
  id: crypto.randomUUID(),
  wallet: await SharedPrefsHelper.getSignedInMsisdn(),
  before,
});

/** To be awaited before the money is asked for. Fails when the phone can't write it down: then nothing may be asked for. */
export async function begin(purpose: Purpose, before: OpenMove["before"]): Promise<OpenMove> {
  const record = await recordOf(purpose, before);
  return purpose.order ? forOrders.begin({ ...record, jobIds: purpose.order.jobIds }) : loose.begin(record);
}

/** It can't have moved. */
export const forget = (move: OpenMove) => (move.order ? finish(move) : loose.end(move.id));
export const noteTaken = (move: OpenMove) => loose.update({ ...move, isTaken: true });
/** The money for an order has left: this is what the marketplace has to be told. */
export const notePaid = (move: OpenMove, details: object) => forOrders.update({ ...(move as OrderMove), details });
/** The customer's word. */
export const close = (move: OpenMove) => loose.update({ ...move, isClosed: true });

/** The customer knows that it has moved: by an answer, or by this line. */
export async function hasMoved(move: OpenMove, line?: TransactionHistoryPayloadItem): Promise<void> {
  // Without a history from before its line can't be told: it would leave the next one like it unclear for nothing.
  const mustStay = line || move.before || (await openMoves()).some(({ id }) => id !== move.id);
  return mustStay ? close({ ...move, isDone: true, line: line && idOf(line) }) : forget(move);
}

/** Those of the signed-in wallet that no order looks after. */
export async function openMoves(): Promise<OpenMove[]> {
  const wallet = await SharedPrefsHelper.getSignedInMsisdn();
  return (await loose.all()).filter((move) => move.wallet === wallet && !move.isClosed);
}

export const openMovesLike = async ({ kind, amount, account }: Purpose) =>
  (await openMoves()).filter((move) => move.kind === kind && move.amount === amount && move.account === account);

/** Looks for the money in the wallet's history. */
export async function fateOf(move: OpenMove): Promise<Fate> {
  const withoutProof = move.isTaken ? "on its way" : "unclear";
  const history = await historyFor(move);
  if (!history) return { is: withoutProof };
  const payments = await withLines([move, ...(await othersThan(move))], history);
  const lines = linesOf(move, payments, history);
  const proof = lines.filter((line) => isSurelyLike(move, line));
  // The marketplace tells by itself which money was for which order.
  const rivals = move.order ? [] : payments.filter((one) => one !== move && linesOf(one, payments, proof).length);
  return move.before && proof.length > rivals.length ? endOf(proof) : { is: withoutProof, lines };
}

/** All that went from or to the same wallet, and that the phone still knows of. */
const othersThan = async ({ id, wallet }: OpenMove) => (await loose.all()).filter((one) => one.id !== id && one.wallet === wallet);

/** It has moved, and the history may list it late. */
const isLineSought = ({ isDone, line, before }: OpenMove) => isDone && !line && before;

/** Back to where it began, and to where the others began whose lines are sought. Nothing when it can't be read. */
async function historyFor(move: OpenMove): Promise<TransactionHistoryPayloadItem[] | undefined> {
  if (move.wallet !== (await SharedPrefsHelper.getSignedInMsisdn())) return undefined;
  const sought = [move, ...(await othersThan(move)).filter(isLineSought)];
  const isOld = (line: TransactionHistoryPayloadItem) => sought.every(({ before }) => before?.includes(idOf(line)) ?? true);
  return TransactionHistoryRepository.backTo(isOld, move.wallet);
}

/** Gives those that are known to have moved their lines, which then are no other's. */
async function withLines(payments: readonly OpenMove[], history: readonly TransactionHistoryPayloadItem[]): Promise<OpenMove[]> {
  const known = [...payments];
  for (const [at, one] of payments.entries()) {
    // The oldest: a later payment like it has a later line.
    const line = isLineSought(one) && linesOf(one, known, history).findLast((its) => isSurelyLike(one, its));
    if (line) await close((known[at] = { ...one, line: idOf(line) }));
  }
  return known;
}

/** The lines that it may have made: new since it began, like it, and not known to be another's. */
const linesOf = (move: OpenMove, payments: readonly OpenMove[], lines: readonly TransactionHistoryPayloadItem[]) =>
  lines.filter((line) => {
    const isNew = !move.before?.includes(idOf(line));
    return isNew && payments.every((one) => one.line !== idOf(line)) && makersOf(line, payments).includes(move);
  });

/** Where a line names one of them, it is that one's. */
function makersOf(line: TransactionHistoryPayloadItem, payments: readonly OpenMove[]): OpenMove[] {
  const alike = payments.filter((one) => !one.line && isLike(one, line));
  const named = alike.filter((one) => isNamedIn(line, one));
  return named.length ? named : alike;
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

/** Some services write the phone, meter, account or bank into the reference, with or without the country's code. */
const isNamedIn = ({ reference }: TransactionHistoryPayloadItem, { account }: Purpose) =>
  account !== "" && reference.toLowerCase().includes(account.slice(-10).toLowerCase());

const settled = 0;
const failed = 8;

function endOf(lines: readonly TransactionHistoryPayloadItem[]): Fate {
  const arrived = lines.filter(({ status }) => status === settled);
  if (arrived.length) return { is: "gone", lines: arrived };
  return { is: lines.every(({ status }) => status === failed) ? "not gone" : "on its way", lines };
}

/** "payment of ৳500 to Tanvir", "deposit of ৳495 from City Bank". */
export function inWords({ kind, amount, account, name }: Purpose): string {
  const [noun, way] = kind === "add" ? ["deposit", "from"] : ["payment", "to"];
  return `${noun} of ৳${formatAmountWithoutHundredSymbol(String(amount))} ${way} ${name || account}`;
}
