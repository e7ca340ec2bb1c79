import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import type { Checked } from "../../money/outcome.ts";
import { readCharge } from "../../money/read_charge.ts";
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
  const check = { msisdn, destinationMsisdn, referenceId, tellsRelease: true, keyword: "BILL", ...bill };
  return readCharge(await GlobalRepository.getAml(check), "Something Went wrong");
}

/** How the check is told of an electricity bill. */
export const referenceOf = ({ billerType, billType, meterNo }: BillInputs) =>
  `{billerType: ${billerType ?? null}, billType: ${billType ?? null}, meterNo: ${meterNo ?? null}}`;
