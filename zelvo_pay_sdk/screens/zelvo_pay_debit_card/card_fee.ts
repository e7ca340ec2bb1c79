import { FlavourConfig } from "toolkit/flavour.ts";
import { OpenList } from "toolkit/open_list.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { type Fate, fateOf, type OpenMove, recordOf } from "../../money/open_moves.ts";
import { askWhetherToPayAgain, lookUp, wordsOf } from "../../money/unanswered.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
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
/** Its payment can't be named to the card service. */
const feeIsLost = `Your card fee has been paid already. Please contact Customer Care - ${hotline}.`;

/** For those who are about to fill in another application. */
export async function noteOfFee(): Promise<string | undefined> {
  const fee = await openFee();
  const fate = fee && (await fateOfFee(fee));
  if (fate?.is === "not gone") return void (await forgetFee());
  if (fee?.paidAs) return feeIsKept;
  return fate?.is === "gone" ? feeIsLost : undefined;
}

/** After the slide: true unless an earlier fee has gone, or may have and the customer doesn't want to pay another. */
export async function mayTakeFee(journey: ViewContext): Promise<boolean> {
  for (;;) {
    const fee = await openFee();
    if (!fee || fee.paidAs) return true;
    const fate = (await lookUp(journey, () => fateOfFee(fee))) ?? { is: "unclear" };
    if (fate.is === "gone") {
      await CustomAlertPopUp.errorAlert(feeIsLost, { mustAnswer: true });
      returnToWalletHome();
      return false;
    }
    const wish = fate.is === "not gone" ? "pay again" : await askWhetherToPayAgain(wordsOf(fee, fate));
    if (wish === "don't pay") return false;
    if (wish === "pay again") await forgetFee();
  }
}

/** Looks for it in the wallet's history. What was paid back since hasn't gone. */
async function fateOfFee(fee: Fee): Promise<Fate> {
  const fate = await fateOf(fee);
  const [paid] = fate.lines ?? [];
  if (fate.is !== "gone" || !paid) return fate;
  const since = await TransactionHistoryRepository.backTo((line) => idOf(line) === idOf(paid), fee.wallet);
  const isPaidBack = since?.some(({ from, to, amount }) => from === fee.account && to === fee.wallet && amount === paid.amount);
  return isPaidBack ? { is: "not gone" } : fate;
}
