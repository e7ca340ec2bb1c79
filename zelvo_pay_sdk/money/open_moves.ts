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
  /** What looked the same before: these lines of the history, and so many that had yet to get there. */
  earlier: { lines: string[]; unlisted: number };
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
  /** The history can't be read. */
  | { is: "unclear" };

const list = new KeptList<OpenMove>("open_moves");

/** By so much the clocks of phone and services may differ, and no payment takes longer. */
const toleranceMs = 3_600_000;
const failed = 8;

const isSame = (one: Purpose, { kind, amount, account }: Purpose) =>
  one.kind === kind && one.amount === amount && one.account === account;

/** The history can't tell them apart. */
const isAlike = (one: Purpose, other: Purpose) => isSame(one, other.isReceiver ? other : { ...other, account: one.account });

/** To be awaited before the money is asked for: the app may not live to see the answer. */
export async function remember(purpose: Purpose, more: Pick<OpenMove, "order" | "cardFee"> = {}): Promise<OpenMove> {
  const wallet = await SharedPrefsHelper.getMsisdn();
  const { transactionHistoryList: known = [], moved } = find(TransactionHistoryController);
  const unlisted = moved.filter((earlier) => isAlike(earlier, purpose)).length;
  const move: OpenMove = { ...purpose, ...more, id: crypto.randomUUID(), wallet, askedAtMs: clock.nowMs(), earlier: { lines: [], unlisted } };
  move.earlier.lines = known.filter((line) => isLineOf(move, line)).map(({ id = "" }) => id);
  await list.put(move);
  return move;
}

/** It hasn't moved, or the customer has decided not to wait for the answer. */
export const forget = ({ id }: OpenMove) => list.drop(id);

export function hasMoved(move: OpenMove): Promise<void> {
  const history = find(TransactionHistoryController);
  history.moved = [...history.moved, move];
  return forget(move);
}

export const keepFee = (move: OpenMove, paidAs: string) => list.put({ ...move, cardFee: { paidAs } });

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

/** Looks for the money in the wallet's history. */
export async function fateOf(move: OpenMove): Promise<Fate> {
  const history = await TransactionHistoryRepository.since(move.askedAtMs - toleranceMs, move.wallet);
  if (!history) return { is: "unclear" };
  const { earlier } = move;
  const alike = history.filter((line) => isLineOf(move, line) && !earlier.lines.includes(line.id ?? ""));
  // The newest come first.
  const lines = alike.slice(0, Math.max(0, alike.length - earlier.unlisted));
  const settled = lines.filter(({ status }) => status === 0);
  if (settled.length) return { is: "gone", lines: settled };
  if (lines.some(({ status }) => status !== failed)) return { is: "on its way" };
  // As long as it is young, the money may still be on its way to the history.
  return lines.length || clock.nowMs() - move.askedAtMs > toleranceMs ? { is: "not gone" } : { is: "not there" };
}

function isLineOf(move: OpenMove, line: TransactionHistoryPayloadItem): boolean {
  const isMine = (move.kind === "add" ? line.to : line.from) === move.wallet;
  const isThere = !move.isReceiver || line.to === move.account;
  // A moment that can't be read is no reason to pay twice.
  const isNear = !(Math.abs(momentOf(line) - move.askedAtMs) > toleranceMs);
  return isMine && isThere && isNear && isKindOf(line, move.kind) && [line.amount, line.amount - line.fee].includes(move.amount);
}

/** "৳500 to Tanvir", "৳500 from City Bank". */
export function inWords({ kind, amount, account, name }: Purpose): string {
  return `৳${formatAmountWithoutHundredSymbol(String(amount))} ${kind === "add" ? "from" : "to"} ${name || account}`;
}
