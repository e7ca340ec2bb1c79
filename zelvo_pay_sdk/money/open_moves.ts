import { madeSince, OpenList } from "toolkit/open_list.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { idOf, isKindOf, type Kind, type TransactionHistoryPayloadItem } from "../screens/transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../screens/transaction_history/transaction_history_repository.ts";
import { formatAmountWithoutHundredSymbol } from "../utils/number_formatter_util.ts";
import { takeBackLastFailure } from "../utils/networking/api_client.ts";

// Money that was asked to move is remembered until its end is known. Where the answer got lost, the wallet's history tells:
//
// - A payment is found by being new there. What the history held before is read while the customer types the PIN.
// - Its line has its kind, sum and receiver, and isn't the end of another payment that the customer has been told of.
// - Where several payments could have made the line, or nobody read the history before, it proves nothing.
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
  /** When it pays orders of the marketplace: these, by this transaction there. Their page asks what became of it. */
  order?: { jobIds: readonly number[]; transactionId: string };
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
/** The marketplace has to hear of its money, however late the phone is opened again. */
const forOrders = new OpenList<OpenMove>("order_payments", 30 * day);
const listOf = ({ order }: Purpose) => (order ? forOrders : loose);

/** What the history holds before a payment. Nothing when it can't be read, which nobody needs to hear of. */
export async function linesSoFar(): Promise<string[] | undefined> {
  const lines = await TransactionHistoryRepository.backTo(() => true, await SharedPrefsHelper.getSignedInMsisdn());
  if (!lines) takeBackLastFailure();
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
export const begin = async (purpose: Purpose, before: OpenMove["before"]): Promise<OpenMove> =>
  listOf(purpose).begin(await recordOf(purpose, before));

/** It can't have moved. */
export const forget = (move: OpenMove) => listOf(move).end(move.id);
export const noteTaken = (move: OpenMove) => listOf(move).update({ ...move, isTaken: true });
/** The customer's word. */
export const close = (move: OpenMove) => loose.update({ ...move, isClosed: true });

/** The customer knows that it has moved: by an answer, or by this line. */
export async function hasMoved(move: OpenMove, line?: TransactionHistoryPayloadItem): Promise<void> {
  // Without a history from before its line can't be told: it would leave the next one like it unclear for nothing.
  const mustStay = line || move.before || (await rivalsOf(move)).some(({ isClosed }) => !isClosed);
  return mustStay ? close({ ...move, isDone: true, line: line && idOf(line) }) : forget(move);
}

/** Those of the signed-in wallet that no order looks after. */
export async function openMoves(): Promise<OpenMove[]> {
  const wallet = await SharedPrefsHelper.getSignedInMsisdn();
  return (await loose.all()).filter((move) => move.wallet === wallet && !move.isClosed);
}

export const openMovesLike = async ({ kind, amount, account }: Purpose) =>
  (await openMoves()).filter((move) => move.kind === kind && move.amount === amount && move.account === account);

/** Those of any wallet, be it signed in or not. */
export const openOrderMoves = () => forOrders.all();

/** Others that may have made a line like this one's. */
async function rivalsOf(move: OpenMove): Promise<OpenMove[]> {
  // The marketplace tells by itself which money was for which order.
  if (move.order) return [];
  const { id, wallet, kind, amount, account, isReceiver } = move;
  const alike = (await loose.all()).filter((other) => other.wallet === wallet && other.kind === kind && other.amount === amount);
  return alike.filter((other) => other.id !== id && !other.line && (!isReceiver || !other.isReceiver || other.account === account));
}

/** The lines of those that are known to have moved are no other's, though the history may list them late. */
async function nameLines(history: readonly TransactionHistoryPayloadItem[], done: readonly OpenMove[], all: readonly OpenMove[]): Promise<void> {
  for (const one of done) {
    const told = await toldLines();
    const made = madeSince(history, one.before, idOf, (line) => mayBeOf(one, line, all) && !told.has(idOf(line)));
    // The oldest: a later payment like it has a later line.
    const line = made === "unclear" ? undefined : made.at(-1);
    if (line) await close({ ...one, line: idOf(line) });
  }
}

const toldLines = async () => new Set((await loose.all()).map(({ line }) => line));

/** Looks for the money in the wallet's history. */
export async function fateOf(move: OpenMove): Promise<Fate> {
  const unclear = move.isTaken ? "on its way" : "unclear";
  const { before, wallet } = move;
  const isSignedIn = wallet === (await SharedPrefsHelper.getSignedInMsisdn());
  const done = (await rivalsOf(move)).filter(({ isDone }) => isDone);
  const isKnown = (line: TransactionHistoryPayloadItem) => [move, ...done].every((one) => one.before?.includes(idOf(line)) ?? true);
  const history = isSignedIn && (await TransactionHistoryRepository.backTo(isKnown, wallet));
  if (!history) return { is: unclear };

  await nameLines(history, done, [move, ...(await rivalsOf(move))]);
  const told = await toldLines();
  const rivals = await rivalsOf(move);
  const fits = (line: TransactionHistoryPayloadItem) => mayBeOf(move, line, [move, ...rivals]) && !told.has(idOf(line));
  const made = madeSince(history, before, idOf, fits);
  const lines = made === "unclear" ? history.filter(fits) : made;
  const others = rivals.filter((rival) => lines.some((line) => mayBeOf(rival, line, [move, ...rivals])));
  if (made === "unclear" || lines.length <= others.length) return { is: unclear, lines };
  const gone = lines.filter(({ status }) => status === settled);
  if (gone.length) return { is: "gone", lines: gone };
  return { is: lines.every(({ status }) => status === failed) ? "not gone" : "on its way", lines };
}

const settled = 0;
const failed = 8;

/** Some services write the phone, meter, account or bank into the reference, with or without the country's code. */
const isNamedIn = ({ reference }: TransactionHistoryPayloadItem, { account }: Purpose) =>
  account !== "" && reference.toLowerCase().includes(account.slice(-10).toLowerCase());

/** Where a line names one of them, it is that one's. */
const mayBeOf = (one: OpenMove, line: TransactionHistoryPayloadItem, all: readonly OpenMove[]) =>
  isLineOf(one, line) && (isNamedIn(line, one) || !all.some((other) => isNamedIn(line, other)));

function isLineOf(move: OpenMove, line: TransactionHistoryPayloadItem): boolean {
  const isMine = (move.kind === "add" ? line.to : line.from) === move.wallet;
  const isThere = !move.isReceiver || line.to === move.account;
  const isSum = [line.amount, line.amount - line.fee].some((sum) => Math.abs(sum - move.amount) < 0.005);
  return isMine && isThere && isSum && isKindOf(line, move.kind);
}

/** "payment of ৳500 to Tanvir", "deposit of ৳495 from City Bank". */
export function inWords({ kind, amount, account, name }: Purpose): string {
  const [noun, way] = kind === "add" ? ["deposit", "from"] : ["payment", "to"];
  return `${noun} of ৳${formatAmountWithoutHundredSymbol(String(amount))} ${way} ${name || account}`;
}
