import { FlavourConfig } from "toolkit/flavour.ts";
import { finish, type Stand, Unfinished } from "toolkit/unfinished.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { failed, type Fate } from "../../money/fate.ts";
import { goInWallet } from "../../money/money_news.tsx";
import type { OpenMove, Purpose } from "../../money/open_moves.ts";
import { hotline } from "../../wallet_settings.ts";
import { DebitCardHome } from "../screens.tsx";
import { idOf, type TransactionHistoryPayloadItem } from "../transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../transaction_history/transaction_history_repository.ts";
import { applicationStatusOf } from "./card_status.ts";
import { ZelvoPayCardRepository } from "./zelvo_pay_card_repository.ts";

/**
 * The yearly fee is paid before the application is sent, and an application can fail: a fee that is paid stays here until one
 * has been accepted, and the next attempt goes with it.
 */
export interface Fee {
  wallet: string;
  /** Its id for the application. */
  paidAs: string;
  /** Its answer got lost: the id is that of its line in the history, by which the card service may not know it. */
  isFound?: boolean;
  /** What the history had before it was paid. */
  before?: OpenMove["before"];
}

const fees = new Unfinished("card fee");

/** Only an application ends it, which the customer has to send. */
export const carryOn = async (): Promise<Stand> => ({ is: "not so far" });

export const feeOf = (amount: number): Purpose => {
  const account = FlavourConfig.text("cardFeeWallet");
  return { kind: "pay", amount, account, name: "Zelvo for your card", isReceiver: true, isCardFee: true };
};

/** The one that the signed-in wallet has paid, and no application has taken along. */
export async function paidFee() {
  const wallet = await SharedPrefsHelper.getSignedInMsisdn();
  return (await fees.all()).find((fee) => fee.wallet === wallet);
}

/** By the id of its payment, so that it is kept once. Fails when the phone can't write it down. */
export const keepFee = ({ id, wallet, before }: OpenMove, paidAs: string, isFound?: boolean) =>
  fees.begin({ id: `fee ${id}`, wallet, paidAs, isFound, before });

export async function forgetFee(): Promise<void> {
  const fee = await paidFee();
  if (fee) await finish(fee);
}

/** For the service it is none any more: the next application brings its own. */
export async function forgetFeePaidBack(): Promise<void> {
  const fee = await paidFee();
  if (!fee) return;
  const { wallet, before = [] } = fee;
  const isOld = (line: TransactionHistoryPayloadItem) => before.includes(idOf(line));
  const isFee = ({ from, to }: TransactionHistoryPayloadItem) => from === wallet && to === FlavourConfig.text("cardFeeWallet");
  const history = await TransactionHistoryRepository.backTo((lines) => lines.some((line) => isFee(line) || isOld(line)), wallet);
  const paid = history?.find(isFee);
  // The history may be late, and an earlier one may have come back.
  if (paid && !isOld(paid) && hasComeBack(paid, history!)) await finish(fee);
}

export const feeIsKept = "You have paid the card fee with an earlier attempt. It won't be taken again.";

export const isWithBank = "Your application is with the bank";
export const onlyCodeIsLeft = "Your yearly fee is paid, and the bank has your application. Only its code is left: ask for it once more on your card's page.";

/** For one that is in the history, though its answer got lost or the app was closed before the application had one. */
export async function standOfCard(move: OpenMove, line: TransactionHistoryPayloadItem): Promise<Stand> {
  if (!(await paidFee())) await keepFee(move, idOf(line), true);
  const application = await ZelvoPayCardRepository.getUserApplicationStatus();
  if (!application) return { is: "unknown" };
  const go = () => void goInWallet(<DebitCardHome />);
  if (!applicationStatusOf(application)) {
    return { is: "done", news: { message: feeIsKept, toDo: { title: "Your card isn’t ordered yet", button: "Order card", go } } };
  }
  await forgetFee();
  return { is: "done", news: { message: onlyCodeIsLeft, toDo: { title: isWithBank, button: "View card", go } } };
}

export const isPaidBack = ({ is, lines: [paid] }: Fate, history: readonly TransactionHistoryPayloadItem[]) => is === "gone" && hasComeBack(paid!, history);

/** With its charge or without, by a line of its own or by that of the payment. */
const hasComeBack = (paid: TransactionHistoryPayloadItem, history: readonly TransactionHistoryPayloadItem[]) =>
  paid.status === failed ||
  history
    .slice(0, history.indexOf(paid))
    .some(({ from, to, amount }) => from === paid.to && to === paid.from && [paid.amount, paid.amount - paid.fee].includes(amount));

/** What is said of an application that was refused. With a fee that was found, the card service may be looking for it in vain. */
export async function withWordOfFee(refusal: string): Promise<string> {
  const isFound = (await paidFee())?.isFound;
  return isFound ? `${refusal}\nYour card fee has been paid already. Please contact Customer Care - ${hotline}.` : refusal;
}
