import { isUnknown, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { inTurn } from "toolkit/in_turn.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import type { BillInfo } from "./bill_records.ts";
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
  /** What the saved bill said before, once it counts as paid though its payment is still on its way. */
  dayBefore?: string;
}

export const paidBill = (inputs: BillInputs, wish: SaveWish | undefined): PaidBill => ({ inputs, wish, lastPaidDate: paidNow() });

type NoteDay = (dayBefore: string) => Promise<unknown>;

/**
 * Notes it in the saved bill, or saves the bill now. False when that has to be tried again: it must not be saved twice. While the
 * payment may still fail, `noteDay` keeps what `takeBackPaidBill` needs then.
 */
export const keepPaidBill = (bill: PaidBill, noteDay?: NoteDay): Promise<boolean> => inTurn("saved bills", () => keep(bill, noteDay));

async function keep({ inputs, wish, lastPaidDate }: PaidBill, noteDay: NoteDay = async () => {}): Promise<boolean> {
  const billNumber = billNumberOf(inputs);
  if (!billNumber) return true;
  const found = await findSaved(billNumber);
  if (!found) return false;
  await noteDay(found.saved?.lastPaidDate ?? "");
  if (found.saved) return !isUnknown(await SaveBillInfoRepository.updateSavedBill(billNumber, { lastPaidDate }));
  if (!wish) return true;
  const { amount: _, bll_period: __, ...info } = inputs;
  const reply = await SaveBillInfoRepository.saveBill({ billNumber, ...wish, lastPaidDate, info });
  if (isUnknown(reply) && !(await findSaved(billNumber))?.saved) return false;
  if (reply.ok || isUnknown(reply)) ZPayToastHelper.showSuccessToast("Saved Successfully");
  else ZPayToastHelper.showError(whyNot(reply, "Save Failed"));
  return true;
}

/** Nothing when the saved bills can't be read. */
async function findSaved(billNumber: string): Promise<{ saved: BillInfo | undefined } | undefined> {
  const all = await soon(SaveBillInfoRepository.getSavedBill());
  return all && { saved: all.find(({ billInfo }) => billInfo?.billNumber === billNumber)?.billInfo };
}

/** The payment has failed after all. The day before is right again, unless the bill was paid once more since. */
export const takeBackPaidBill = (billNow: () => PaidBill | undefined): Promise<void> =>
  inTurn("saved bills", async () => {
    const { inputs = {}, lastPaidDate = "", dayBefore } = billNow() ?? {};
    if (dayBefore === undefined) return;
    const billNumber = billNumberOf(inputs);
    const found = await findSaved(billNumber);
    // The service may add a zone.
    if (found?.saved?.lastPaidDate.startsWith(lastPaidDate)) await SaveBillInfoRepository.updateSavedBill(billNumber, { lastPaidDate: dayBefore });
  });
