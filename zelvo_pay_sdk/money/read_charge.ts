import type { AmlData, GetAmlResponseModel } from "../global_model/money.ts";
import type { ZPayApiResult } from "../utils/networking/api_result.ts";
import { type Checked, passed, type Refused, refused } from "./outcome.ts";

/** Nobody knows whether the money may move, nor what it costs. */
export const chargeNotChecked = refused("The charge couldn't be checked. Please try again.");

/** What the check of limits and charge says. `otherwise` stands in for a refusal without words. */
export function readCharge(reply: ZPayApiResult<GetAmlResponseModel>, otherwise = "An error occurred.", more?: Omit<Refused, "is" | "message">): Checked<AmlData> {
  if (!reply.ok) return chargeNotChecked;
  const answer = reply.data.payload?.data;
  return answer?.ResponseCode === 100 ? passed(answer) : refused(answer?.ResponseDescription || otherwise, more);
}
