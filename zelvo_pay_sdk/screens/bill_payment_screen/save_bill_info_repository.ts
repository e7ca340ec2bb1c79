import { any } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import type { ZPayFailure } from "../../utils/networking/api_result.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import { type BillInfo, GetSavedBillBody, type SavedBillData } from "./bill_records.ts";

/** The customer's saved bills, kept by the business product. */
export class SaveBillInfoRepository {
  /** Nothing when they can't be loaded. */
  static async getSavedBill(): Promise<SavedBillData[] | undefined> {
    // The list goes by this name, and what is saved by another.
    const query = { customerNo: await SharedPrefsHelper.getMsisdn(), appName: "zelvo_manager" };
    const reply = await ZPayApiClient.get(ZPayUrlUtils.utilityBillInfoSave, GetSavedBillBody, { query });
    return reply.ok ? reply.data.data : undefined;
  }

  static async saveBill(bill: BillInfo) {
    const billInfo = { ...bill, customerNo: await SharedPrefsHelper.getMsisdn() };
    return ZPayApiClient.post(ZPayUrlUtils.utilityBillInfoSave, { appName: "zelvo_pay", billInfo }, any);
  }

  static async updateSavedBill(billNumber: string, changes: Partial<BillInfo>) {
    return billNumber ? ZPayApiClient.patch(ZPayUrlUtils.savedBill(billNumber), changes, any) : nameless;
  }

  static async deleteSavedBill(billNumber: string) {
    return billNumber ? ZPayApiClient.delete(ZPayUrlUtils.savedBill(billNumber), any) : nameless;
  }
}

/** Without a number the call would be for all bills at once. */
const nameless: ZPayFailure = { ok: false, kind: "refused", statusCode: 400, message: "" };
