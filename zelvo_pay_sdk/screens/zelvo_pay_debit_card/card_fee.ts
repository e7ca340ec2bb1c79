import { FlavourConfig } from "toolkit/flavour.ts";
import { soon } from "toolkit/ask_again.ts";
import { OpenList } from "toolkit/open_list.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { type Fate, fateOf, type OpenMove, recordOf } from "../../money/open_moves.ts";
import { askWhetherToPayAgain, lookUp, wordsOf } from "../../money/unanswered.tsx";
import { storageFull } from "../../utils/networking/api_result.ts";
import { hotline } from "../../wallet_settings.ts";
import { idOf } from "../transaction_history/transaction.ts";
import { TransactionHistoryRepository } from "../transaction_history/transaction_history_repository.ts";

/**
 * The yearly fee is paid before the application is sent, and an application can fail: the phone remembers it until one
 * has been accepted, and the next attempt goes with it.
 */
interface Fee extends OpenMove {
  /** Its id once it is paid, for the application. */
  paidAs?: string;
  /** Its answer got lost: the id is that of its line in the history, by which the card service may not know it. */
  isFound?: boolean;
}

const fees = new OpenList<Fee>("card_fees", 365 * 86_400_000);

/** The one that the signed-in wallet has paid, or was asked for. */
export async function openFee(): Promise<Fee | undefined> {
  const wallet = await SharedPrefsHelper.getSignedInMsisdn();
  return (await fees.all()).find((fee) => fee.wallet === wallet);
}

/** To be awaited before the money is asked for, as `begin` is. */
export async function feeIsAskedFor(amount: number, before: OpenMove["before"]): Promise<Fee> {
  const account = FlavourConfig.text("cardFeeWallet");
  return fees.begin(await recordOf({ kind: "pay", amount, account, name: "Zelvo for your card", isReceiver: true }, before));
}

export const feeIsPaid = (fee: Fee, paidAs: string) => fees.update({ ...fee, paidAs });

/** An application has it, or no money has moved. */
export async function forgetFee(): Promise<void> {
  const fee = await openFee();
  if (fee) await fees.end(fee.id);
}

export const feeIsKept = "You have paid the card fee with an earlier attempt. It won't be taken again.";

/** What is said of an application that was refused. With a fee that was found, the card service may be looking for it in vain. */
export async function withWordOfFee(refusal: string): Promise<string> {
  const isFound = (await openFee())?.isFound;
  return isFound ? `${refusal}\nYour card fee has been paid already. Please contact Customer Care - ${hotline}.` : refusal;
}

/** For those who are about to fill in another application. */
export async function noteOfFee(): Promise<string | undefined> {
  const fee = await openFee();
  const fate = fee && (await fateOfFee(fee));
  if (fate?.is === "not gone") return void (await forgetFee());
  return (await openFee())?.paidAs && feeIsKept;
}

/** After the slide: true unless an earlier fee may have gone, and the customer doesn't want to pay another. */
export async function mayTakeFee(journey: ViewContext): Promise<boolean> {
  for (;;) {
    const fee = await openFee();
    if (!fee || fee.paidAs) return true;
    const fate = (await lookUp(journey, () => fateOfFee(fee))) ?? { is: "unclear" };
    if (fate.is === "gone") {
      if ((await openFee())?.paidAs) return true;
      // Its application would lack it, and another one must not be taken.
      await CustomAlertPopUp.errorAlert(storageFull);
      return false;
    }
    const wish = fate.is === "not gone" ? "pay again" : await askWhetherToPayAgain(wordsOf(fee, fate));
    if (wish === "don't pay") return false;
    if (wish === "pay again") await forgetFee();
  }
}

/** Gives the id of a fee whose answer has just got lost, when the history has it already. */
export async function findFee(fee: Fee): Promise<string | undefined> {
  await soon(fateOfFee(fee));
  return (await openFee())?.paidAs;
}

/** Looks for it in the wallet's history, and notes it as paid when it is there. What was paid back since hasn't gone. */
async function fateOfFee(fee: Fee): Promise<Fate> {
  const fate = await fateOf(fee);
  const [paid] = fate.lines ?? [];
  if (fate.is !== "gone" || !paid) return fate;
  const since = await TransactionHistoryRepository.backTo((line) => idOf(line) === idOf(paid), fee.wallet);
  if (!since) return { ...fate, is: "unclear" };
  const isPaidBack = since.some(({ from, to, amount }) => from === fee.account && to === fee.wallet && amount === paid.amount);
  if (isPaidBack) return { is: "not gone" };
  if (!fee.paidAs) await fees.update({ ...fee, paidAs: idOf(paid), isFound: true });
  return fate;
}
