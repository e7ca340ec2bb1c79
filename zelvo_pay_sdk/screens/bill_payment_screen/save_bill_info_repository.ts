import { any } from "toolkit/model.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { ZPayApiClient } from "../../utils/networking/api_client.ts";
import { ZPayUrlUtils } from "../../utils/networking/url_utils.ts";
import { type BillInfo, GetSavedBillBody, type SavedBillData } from "./bill_records.ts";

/** The customer's saved bills, kept by the business product. */
export class SaveBillInfoRepository {
  /** Nothing when they can't be loaded. */
  static async getSavedBill(): Promise<SavedBillData[] | undefined> {
    // The list goes by this name, and what is saved by another.
    const query = { customerNo: await SharedPrefsHelper.getMsisdn(), appName: "zelvo_manager" };
    const { data } = await ZPayApiClient.get(ZPayUrlUtils.utilityBillInfoSave, GetSavedBillBody, { query });
    return data?.data;
  }

  static async saveBill(bill: BillInfo): Promise<boolean> {
    const billInfo = { ...bill, customerNo: await SharedPrefsHelper.getMsisdn() };
    return (await ZPayApiClient.post(ZPayUrlUtils.utilityBillInfoSave, { appName: "zelvo_pay", billInfo }, any)).ok;
  }

  /** Without a number the call would be for all bills at once. */
  static async updateSavedBill(billNumber: string, changes: Partial<BillInfo>): Promise<boolean> {
    if (!billNumber) return false;
    return (await ZPayApiClient.patch(ZPayUrlUtils.savedBill(billNumber), changes, any)).statusCode === 200;
  }

  static async deleteSavedBill(billNumber: string): Promise<boolean> {
    if (!billNumber) return false;
    return (await ZPayApiClient.delete(ZPayUrlUtils.savedBill(billNumber), any)).statusCode === 200;
  }
}
