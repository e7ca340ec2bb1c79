import { toNonNullDouble } from "toolkit/model.ts";
import { SharedPreference } from "./shared_preference/shared_preference.ts";

/** Instalments are offered for amounts above a threshold that the marketplace sets. */
export class EmiCalculation {
  static async emiAmount(): Promise<number> {
    return toNonNullDouble((await SharedPreference.getValue("emi_price")) ?? "5000");
  }

  static async emiCheck(amount: number | null | undefined): Promise<boolean> {
    return (amount ?? 0) > (await EmiCalculation.emiAmount());
  }
}
