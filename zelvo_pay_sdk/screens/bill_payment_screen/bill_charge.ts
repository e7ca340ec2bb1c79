import { describeDevice } from "../../global/app_and_device_info.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { type Checked, passed, refused } from "../../money/outcome.ts";
import type { BillInputs } from "./biller.ts";

interface Bill {
  destinationMsisdn: string | undefined;
  amount: string;
  referenceId?: string;
  /** Chooses the rules, "BILL" when left out. A card's gateway has its own; when that isn't known, none. */
  keyword?: string | undefined;
  pin: string;
}

/** Asks what it costs to pay a bill. The PIN is checked along with it. */
export async function checkBillCharge({ destinationMsisdn = "", referenceId = "", ...bill }: Bill): Promise<Checked<AmlData>> {
  const msisdn = await SharedPrefsHelper.getMsisdn();
  const { osVersion: phoneOs } = await describeDevice();
  const { data } = await GlobalRepository.getAml({ msisdn, destinationMsisdn, referenceId, phoneOs, keyword: "BILL", ...bill });
  const answer = data?.payload?.data;
  return answer?.ResponseCode === 100 ? passed(answer) : refused(answer?.ResponseDescription || "Something Went wrong");
}

/** How the check is told of an electricity bill. */
export const referenceOf = ({ billerType, billType, meterNo }: BillInputs) =>
  `{billerType: ${billerType ?? null}, billType: ${billType ?? null}, meterNo: ${meterNo ?? null}}`;
