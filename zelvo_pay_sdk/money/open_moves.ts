import { clock } from "toolkit/clock.ts";
import { KeptList } from "toolkit/kept_list.ts";
import { SharedPrefsHelper } from "../global_binding/shared_prefs_helper.ts";
import { find } from "../global_binding/shared.ts";
import { isKindOf, type Kind, momentOf, type TransactionHistoryPayloadItem } from "../screens/transaction_history/transaction.ts";
import { TransactionHistoryController } from "../screens/transaction_history/transaction_history_controller.ts";
import { TransactionHistoryRepository } from "../screens/transaction_history/transaction_history_repository.ts";
import { formatAmountWithoutHundredSymbol } from "../utils/number_formatter_util.ts";

/** Which money is to move: what a payment shares with its line in the history, and with a second one of its kind. */
export interface Purpose {
  kind: Kind;
  /** Taka, without the charge. */
  amount: number;
  /** The wallet, phone, meter, account or card that it is for; for "add" the one that it comes from. */
  account: string;
  /** How people call that account. */
  name?: string;
  /** The history names the account as the receiver. Most kinds go through a wallet of the service's instead. */
  isReceiver?: boolean;
}

/** Money that was asked to move. The phone remembers it until the end is known, through restarts and sign-outs. */
export interface OpenMove extends Purpose {
  id: string;
  wallet: string;
  askedAtMs: number;
  /** The history's latest lines then. It moved after them, whatever the phone's clock says. */
  known: string[];
  /** Others that look the same: so many moved before and had yet to be listed, so many moved later. */
  others: { before: number; later: number };
  /** When it pays orders of the marketplace: these, by this transaction there. */
  order?: { jobIds: readonly number[]; transactionId: string };
  /** When it is the yearly fee of a card: its id once it is paid, for the application. */
  cardFee?: { paidAs?: string };
}

export type Fate =
  /** The money has moved, as the history says: one line, unless the same was paid several times. */
  | { is: "gone"; lines: TransactionHistoryPayloadItem[] }
  | { is: "on its way" }
  /** It didn't move, and won't. */
  | { is: "not gone" }
  /** The history doesn't know of it so far. */
  | { is: "not there" }
  /** The history can't be read: it may be that of a wallet that isn't signed in. */
  | { is: "unclear" };

const list = new KeptList<OpenMove>("open_moves");

/** No payment takes longer. */
const toleranceMs = 3_600_000;
/** By so much the clocks of phone and services may differ, if the history has nothing better to go by. */
const clocksDifferMs = ({ known }: OpenMove) => (known.length ? 86_400_000 : toleranceMs);
const failed = 8;

const isSame = (one: Purpose, { kind, amount, account }: Purpose) =>
  one.kind === kind && one.amount === amount && one.account === account;

/** The history can't tell them apart. */
const isAlike = (one: Purpose, other: Purpose) => isSame(one, other.isReceiver ? other : { ...other, account: one.account });

/**
 * To be awaited before the money is asked for: the app may not live to see the answer. Gives nothing when the phone
 * can't write it down, and then nothing may be asked for.
 */
export async function remember(purpose: Purpose, more: Pick<OpenMove, "order" | "cardFee"> = {}): Promise<OpenMove | undefined> {
  const wallet = await SharedPrefsHelper.getMsisdn();
  const known = (find(TransactionHistoryController).transactionHistoryList ?? []).flatMap(({ id }) => id || []);
  const others = { before: unlistedLike(purpose), later: 0 };
  const move: OpenMove = { ...purpose, ...more, id: crypto.randomUUID(), wallet, askedAtMs: clock.nowMs(), known, others };
  return list.put(move).then(
    () => move,
    () => undefined,
  );
}

/** How many moved lately and aren't in the loaded history yet. One may be there before the phone has heard of its end. */
function unlistedLike(purpose: Purpose): number {
  const { transactionHistoryList = [], moved } = find(TransactionHistoryController);
  const alike = moved.filter((earlier) => isAlike(earlier, purpose));
  const [first] = alike;
  if (!first) return 0;
  const listed = transactionHistoryList.filter((line) => isLineOf(first, line) && !first.known.includes(line.id ?? ""));
  return Math.max(0, first.others.before + alike.length - listed.length);
}

/** It hasn't moved, or the customer has decided not to wait for the answer. */
export const forget = ({ id }: OpenMove) => list.drop(id);

export async function hasMoved(move: OpenMove): Promise<void> {
  const history = find(TransactionHistoryController);
  history.moved = [...history.moved, move];
  for (const rival of await rivalsOf(move)) {
    const { others } = rival;
    if (rival.askedAtMs <= move.askedAtMs) await list.put({ ...rival, others: { ...others, later: others.later + 1 } });
  }
  await forget(move);
}

export const keepFee = (move: OpenMove, paidAs: string) => list.put({ ...move, cardFee: { paidAs } });

/** Those of every wallet that was signed in on this phone. */
export const allMoves = () => list.all();

/** Those of the signed-in wallet, whose history alone can tell how they ended. */
export async function openMoves(): Promise<OpenMove[]> {
  const moves = await list.all();
  if (!moves.length || !(await SharedPrefsHelper.getBasicToken())) return [];
  const wallet = await SharedPrefsHelper.getMsisdn();
  return moves.filter((move) => move.wallet === wallet);
}

/** Those that no order and no card looks after. */
export const looseMoves = async () => (await openMoves()).filter(({ order, cardFee }) => !order && !cardFee);

export const openMovesLike = async (purpose: Purpose) => (await looseMoves()).filter((move) => isSame(move, purpose));

/** Other loose ones that have no answer, either, and whose line could pass for this one's. */
const rivalsOf = async (move: OpenMove) => (await looseMoves()).filter((other) => other.id !== move.id && isAlike(move, other));

/** Looks for the money in the wallet's history. */
export async function fateOf(move: OpenMove): Promise<Fate> {
  const { known, others, order, askedAtMs, wallet } = move;
  if (wallet !== (await SharedPrefsHelper.getSignedInMsisdn())) return { is: "unclear" };
  const isEarlier = (line: TransactionHistoryPayloadItem) =>
    known.length ? known.includes(line.id ?? "") : momentOf(line) < askedAtMs - toleranceMs;
  const history = await TransactionHistoryRepository.until(isEarlier, wallet);
  if (!history) return { is: "unclear" };
  // The marketplace tells by itself which money was for which order.
  const rivals = order ? [] : await rivalsOf(move);
  const alike = history.filter((line) => isLineOf(move, line) && !rivals.some((rival) => isNamedIn(line, rival)));
  // The newest come first.
  const lines = alike.slice(others.later, Math.max(others.later, alike.length - others.before));
  // One of several has moved, and nothing tells which.
  if (lines.length && lines.length <= rivals.length && !lines.some((line) => isNamedIn(line, move))) return { is: "unclear" };
  const settled = lines.filter(({ status }) => status === 0);
  if (settled.length) return { is: "gone", lines: settled };
  if (lines.some(({ status }) => status !== failed)) return { is: "on its way" };
  // As long as it is young, the money may still be on its way to the history.
  return lines.length || clock.nowMs() - move.askedAtMs > toleranceMs ? { is: "not gone" } : { is: "not there" };
}

/** Money that its history doesn't know may take so long to get there. */
const youngMs = 5 * 60_000;

/** True when the money may have moved, or may still do so, although the history doesn't say so. */
export function mayStillMove(move: OpenMove, fate: Fate): boolean {
  if (fate.is === "not there") return clock.nowMs() - move.askedAtMs <= youngMs;
  return fate.is === "on its way" || fate.is === "unclear";
}

/** Some services write the phone, meter or account into the reference, with or without the country's code. */
const isNamedIn = ({ reference }: TransactionHistoryPayloadItem, { account }: Purpose) =>
  account !== "" && reference.includes(account.slice(-10));

function isLineOf(move: OpenMove, line: TransactionHistoryPayloadItem): boolean {
  const isMine = (move.kind === "add" ? line.to : line.from) === move.wallet;
  const isThere = !move.isReceiver || line.to === move.account;
  // A moment that can't be read is no reason to pay twice.
  const isNear = !(Math.abs(momentOf(line) - move.askedAtMs) > clocksDifferMs(move));
  const isSum = [line.amount, line.amount - line.fee].some((sum) => Math.abs(sum - move.amount) < 0.005);
  return isMine && isThere && isNear && isSum && isKindOf(line, move.kind);
}

/** "payment of ৳500 to Tanvir", "deposit of ৳495 from City Bank". */
export function inWords({ kind, amount, account, name }: Purpose): string {
  const [noun, way] = kind === "add" ? ["deposit", "from"] : ["payment", "to"];
  return `${noun} of ৳${formatAmountWithoutHundredSymbol(String(amount))} ${way} ${name || account}`;
}
