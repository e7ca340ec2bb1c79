import { type Begun, Unfinished } from "toolkit/unfinished.ts";
import { ofSession } from "toolkit/session.ts";
import { SharedPrefsHelper, ZPaySharedPreference } from "../global_binding/shared_prefs_helper.ts";
import type { PaidBill } from "../screens/bill_payment_screen/keep_paid_bill.ts";
import { idOf, type Kind } from "../screens/transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../screens/transaction_history/transaction_history_repository.ts";
import { ZPayDateTimeUtils } from "../utils/datetime_utils.ts";
import { formatAmountWithoutHundredSymbol } from "../utils/number_formatter_util.ts";
import type { PaidOrders } from "../zelvo_pay.ts";
import type { Fate } from "./fate.ts";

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
  /** A linked account fills the wallet first, with a line of its own in the history. What doesn't go on from there stays in it. */
  fill?: Deposit;
  /** To be kept with the saved bills once it is paid. */
  bill?: PaidBill;
  /** For whoever has no receipt: what only that would have told. It stands in the history of bills. */
  whenPaid?: string;
  /** The yearly fee of the debit card, which an application takes along. */
  isCardFee?: boolean;
  /** When it pays orders of the marketplace: these, by this transaction there. */
  order?: PaidOrders & { transactionId: string };
}

type Deposit = Pick<Purpose, "amount" | "account" | "name">;

/** Money that was asked to move. It is written down before, and followed until its line in the history is final. */
export interface Move extends Purpose {
  wallet: string;
  /** Of the host, who hears what became of their orders. */
  customerId?: string;
  /** The latest lines of the history before: all below them are older still. Nothing when it couldn't be read. */
  before?: readonly string[];
  /** Lines that are known to be of other payments. */
  others?: readonly string[];
  /** Of a deposit: what linked accounts were asked to fill the wallet with while it was open. Its record may outlast theirs. */
  fills?: readonly Deposit[];
  /** What the service has said, and the customer has heard. Nothing when no answer came. */
  heard?: "pending" | "done";
  /** The id of its transaction, by which the history lists it. Nothing as long as that isn't sure. */
  line?: string;
  /** What the gateway's page ended with. The money is asked for by it. */
  gatewayEnd?: any;
  /** What the history said last. */
  seen?: { is: Fate["is"]; at?: string };
  /** Of the money for an order that has left: what the marketplace is told of it. */
  details?: object;
}
export type OpenMove = Move & Begun;

const moves = new Unfinished("money");

/** What the history holds before a payment. Nothing when it can't be read. */
export async function linesSoFar(): Promise<string[] | undefined> {
  const lines = await TransactionHistoryRepository.backTo(() => true, await SharedPrefsHelper.getSignedInMsisdn());
  return lines?.map(idOf);
}

/** Lines that are known to be of a payment. One that begins now may have read the history before they were there. */
class KnownLines extends Set<string> {}

/** To be awaited before the money is asked for. Fails when the phone can't write it down: then nothing may be asked for. */
export async function begin(purpose: Purpose, before: OpenMove["before"]): Promise<OpenMove> {
  const wallet = await SharedPrefsHelper.getSignedInMsisdn();
  const customerId = await hostCustomer();
  const open = await movesOf(wallet);
  const fills = purpose.kind === "add" ? open.flatMap(({ fill }) => fill ?? []) : undefined;
  const move = await moves.begin({ ...purpose, jobIds: purpose.order?.jobIds, wallet, customerId, before, others: [...ofSession(KnownLines)], fills });
  for (const deposit of open) if (purpose.fill && deposit.fills) await note(deposit, { fills: [...deposit.fills, purpose.fill] });
  return move;
}

const hostCustomer = () => ZPaySharedPreference.getValue("user_id");

/** The marketplace can be told of an order's money without the wallet, but another customer has no part in it. */
export const isOfCustomer = async ({ customerId }: OpenMove) => !customerId || customerId === (await hostCustomer());

/** Gives it with what is known by now. */
export async function note(move: OpenMove, news: Partial<Move>): Promise<OpenMove> {
  await moves.update({ id: move.id, ...news });
  return { ...move, ...news };
}

/** All of one wallet, the oldest first. */
export const movesOf = async (wallet: string) => (await moves.all()).filter((move) => move.wallet === wallet);

/** The line is this one's: none of the others can have made it. */
export async function claim(move: OpenMove, line: string): Promise<void> {
  ofSession(KnownLines).add(line);
  for (const { id, others = [] } of await movesOf(move.wallet)) {
    if (id !== move.id && !others.includes(line)) await moves.update({ id, others: [...others, line] });
  }
}

/** Its end is known, and is being told. */
export const hasEnded = ({ seen }: OpenMove) => seen?.is === "gone" || seen?.is === "not gone";

/** The customer waits for its end, and wants no other one beside it. The marketplace's orders say so by themselves. */
const isAwaited = ({ heard, isWaived, order }: OpenMove) => heard !== "done" && !isWaived && !order;

/** Those of the signed-in wallet. */
export const awaited = async () => (await movesOf(await SharedPrefsHelper.getSignedInMsisdn())).filter(isAwaited);

/** Those that went through, as a message has said a moment ago. It went by itself: whoever was busy may not have read it. */
export async function foundJustNow() {
  const wallet = await SharedPrefsHelper.getSignedInMsisdn();
  return moves.toldWithin(2).filter(({ begun }) => begun.wallet === wallet && !begun.order);
}

export const isLike = ({ kind, amount, account }: Purpose, move: Purpose) =>
  move.kind === kind && move.amount === amount && move.account === account;

/** What is on its way or unclear, to be drawn: observable. Of the card's fee its own page speaks. */
export const awaitedNow = (wallet: string) =>
  moves.latest.filter((move) => move.wallet === wallet && isAwaited(move) && !hasEnded(move) && !move.isCardFee);

/** With what was found out since. */
export const asKnownNow = (move: OpenMove): OpenMove => moves.latest.find(({ id }) => id === move.id) ?? move;

/** What is known of one that hasn't ended, as a sentence. */
export function wordsOf(move: OpenMove): string {
  const { is, at } = move.seen ?? {};
  if (is === "on its way" || (move.heard && !at)) return `Y${inWords(move)} is on its way.`;
  const hint = at ? ` Your history has one like it: ${at}.` : is ? " Your history doesn't have it so far." : "";
  return `We don't know yet whether y${inWords(move)} went through.${hint}`;
}

export const momentOf = (line: { createdAt: string }) => ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(line.createdAt);

/** "[Y]our payment of ৳500 to Tanvir", "[y]our deposit of ৳495 from City Bank". */
export function inWords({ kind, amount, account, name }: Purpose): string {
  const [noun, way] = kind === "add" ? ["deposit", "from"] : ["payment", "to"];
  return `our ${noun} of ৳${formatAmountWithoutHundredSymbol(String(amount))} ${way} ${name || account}`;
}
