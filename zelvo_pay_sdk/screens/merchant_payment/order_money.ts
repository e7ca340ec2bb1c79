import { taka } from "toolkit/amounts.ts";
import { askAgain } from "toolkit/ask_again.ts";
import type { News } from "toolkit/news.tsx";
import { type Heard, isOlder, type Said, type Stand, takeStep } from "toolkit/unfinished.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { Fate } from "../../money/fate.ts";
import { failed, notFound } from "../../money/money_news.tsx";
import { claim, movesOf, note, type OpenMove } from "../../money/open_moves.ts";
import { hotline } from "../../wallet_settings.ts";
import { ZelvoPay } from "../../zelvo_pay.ts";
import { detailsOf, MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** Money that the history doesn't have may take so long to get there. */
const mostMinutes = { wallet: 5, bank: 24 * 60 };

/** Money for an order leaves the wallet first, then the marketplace is told of it. */
export async function carryOrderOn(move: OpenMove, look: () => Promise<Fate | undefined>): Promise<Stand> {
  if (move.yes) return endOf(move, move.yes);
  if (move.details) return endOf(move, await tellMarketplace(move, move.details), notTaken(move));
  const fate = await look();
  const unclear: Stand = { is: "unknown", isAbandoned: !isAwaited(move) };
  if (!fate) return (await isSignedIn(move)) ? unclear : withoutWallet(move, unclear);
  const { is, lines } = fate;
  if (is === "not gone") return { is: "not done", news: failed(move) };
  // Another order may have cost the same: its money is refused here, if the marketplace has got it.
  for (const { id, amount, createdAt } of lines.filter(({ status }) => status === 0)) {
    if (await isLeftToAnother(move, id)) return unclear;
    const transaction = { transactionId: id, zpayTransactionId: id, amount, status: "success", zpayStatus: "execution_success" };
    const wallets = { sourceWallet: move.wallet, destinationWallet: move.account, settlementDate: createdAt };
    const details = detailsOf({ ...transaction, ...wallets }, "wallet");
    const heard = await tellMarketplace(move, details, id);
    // It may have been told before, though the phone was too full to note it: the bill decides.
    const isRefused = heard?.is === "no";
    const end = await endOf(move, isRefused ? { ...heard, is: "maybe" } : heard);
    // Beside others, one that was refused may be another order's.
    if (end.is === "done" && id && (!isRefused || lines.length === 1)) await claim(move, id);
    if (end.is !== "not done") return end;
  }
  const isYoung = !isOlder(move, mostMinutes[move.fill ? "bank" : "wallet"]);
  if (is === "on its way") return { is: "unknown" };
  if (is === "unclear" && isYoung) return unclear;
  if (!isAwaited(move)) return { is: "not done" };
  // Money that the marketplace has refused may be this one's.
  return is === "gone" ? { is: "not done", isLost: true, news: notFound(move) } : { is: "not done", news: failed(move) };
}

/**
 * The marketplace can't know whose money it is told of: an order that is paid already, or that nobody comes to any more, leaves
 * it to one that still needs it.
 */
async function isLeftToAnother(move: OpenMove, line = ""): Promise<boolean> {
  const { wallet, customerId, account, amount } = move;
  const rivals = (await movesOf(wallet)).filter(({ before = [], others = [], ...one }) => {
    const isAlike = one.customerId === customerId && one.account === account && one.amount === amount;
    return one.id !== move.id && one.order && isAlike && !one.yes && !one.details && ![...before, ...others].includes(line);
  });
  if (!rivals.length) return false;
  const [own, ...needs] = await Promise.all([move, ...rivals].map(needOf));
  return own === "unknown" || (own === "nothing" && needs.some((need) => need === "money" || need === "unknown"));
}

/** What an order needs by its bill. "has it": the bill has got this money. */
async function needOf(move: OpenMove): Promise<"money" | "nothing" | "has it" | "unknown"> {
  const { is, news } = await ZelvoPay.host.endOfPayment({ ...move.order!, amount: move.amount, said: "maybe", missed: failed(move) });
  if (is === "not done") return news ? "money" : "nothing";
  return is === "done" ? "has it" : "unknown";
}

/** Whoever has left a bank's page, or wants to pay anyway, doesn't wait for it. */
const isAwaited = ({ isWaived, fill, gatewayEnd }: OpenMove) => !isWaived && (!fill || Boolean(gatewayEnd));

const isSignedIn = async ({ wallet }: OpenMove) => wallet === (await SharedPrefsHelper.getSignedInMsisdn());

/** Only its own history tells. Whoever hasn't signed in to it for a week isn't warned any more. */
function withoutWallet(move: OpenMove, unclear: Stand): Stand {
  if (isOlder(move, 7 * 24 * 60)) return { is: "not done", news: isAwaited(move) ? notFound(move) : undefined };
  const number = move.wallet.replace(/^88/, "");
  const message = `Only your wallet ${number} can tell whether your money has moved. Please sign in to it before you pay, so that you don’t pay twice.`;
  return { ...unclear, news: { message } };
}

/** `line` names the money where it was found in the history, and may be another order's. */
export function tellMarketplace(move: OpenMove, details: object, line?: string): Promise<Heard | undefined> {
  const send = async (): Promise<Said | undefined> => {
    const validation = { status: "success", tran_id: move.order!.transactionId || null, details } as const;
    const isValid = await MerchantPaymentRepository.validateServicePaymentWithZelvoPay(validation);
    if (isValid) await claimOnBill(move);
    return isValid === undefined ? undefined : { is: isValid ? "yes" : "no" };
  };
  return askAgain(() => takeStep(move, send, line), Boolean);
}

/** What the bill has got from this one is no sign that another payment of it has arrived. */
async function claimOnBill({ id, wallet, amount, jobIds = [] }: OpenMove): Promise<void> {
  for (const other of await movesOf(wallet)) {
    const { order } = other;
    if (other.id === id || !order?.jobIds.some((jobId) => jobIds.includes(jobId))) continue;
    await note(other, { order: { ...order, paidBefore: (order.paidBefore ?? 0) + amount } });
  }
}

async function endOf({ order, amount }: OpenMove, heard: Heard | undefined, missed?: News): Promise<Stand> {
  if (!heard) return { is: "unknown" };
  return ZelvoPay.host.endOfPayment({ ...order!, amount, said: heard.is, paidAt: new Date(heard.sentMs), missed, hasLeft: true });
}

const notTaken = ({ amount }: OpenMove): News => ({
  message: `${taka(amount)} have left your wallet, but your order didn’t get them. Please call us at ${hotline}.`,
  toDo: { title: "Your order isn’t paid", button: "Ok", go() {} },
});
