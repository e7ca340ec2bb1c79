import { isUnknown, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { inTurn } from "toolkit/in_turn.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { type BillInputs, billNumberOf, paidNow } from "./biller.ts";
import { SaveBillInfoRepository } from "./save_bill_info_repository.ts";

/** How a bill is to be kept once it is paid. */
export interface SaveWish {
  name: string;
  hasReminder: boolean;
}

export interface PaidBill {
  inputs: BillInputs;
  /** Left out when it isn't to be kept, unless it is already. */
  wish?: SaveWish;
  lastPaidDate: string;
}

export const paidBill = (inputs: BillInputs, wish: SaveWish | undefined): PaidBill => ({ inputs, wish, lastPaidDate: paidNow() });

/** Notes it in the saved bill, or saves the bill now. False when that has to be tried again: it must not be saved twice. */
export const keepPaidBill = (bill: PaidBill): Promise<boolean> => inTurn("saved bills", () => keep(bill));

async function keep({ inputs, wish, lastPaidDate }: PaidBill): Promise<boolean> {
  const billNumber = billNumberOf(inputs);
  const isSaved = async () => (await soon(SaveBillInfoRepository.getSavedBill()))?.some(({ billInfo }) => billInfo?.billNumber === billNumber);
  if (!billNumber) return true;
  const isThere = await isSaved();
  if (isThere === undefined) return false;
  if (isThere) return !isUnknown(await SaveBillInfoRepository.updateSavedBill(billNumber, { lastPaidDate }));
  if (!wish) return true;
  const { amount: _, bll_period: __, ...info } = inputs;
  const reply = await SaveBillInfoRepository.saveBill({ billNumber, ...wish, lastPaidDate, info });
  if (isUnknown(reply) && !(await isSaved())) return false;
  if (reply.ok || isUnknown(reply)) ZPayToastHelper.showSuccessToast("Saved Successfully");
  else ZPayToastHelper.showError(whyNot(reply, "Save Failed"));
  return true;
}
