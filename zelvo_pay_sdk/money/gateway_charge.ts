import type { AmlData, GetAmlBody } from "../global_model/money.ts";
import { GlobalRepository } from "../global_repository/global_repository.ts";
import type { Settlement } from "./card_checkout.ts";
import { type Checked, refused } from "./outcome.ts";
import { chargeNotChecked, readCharge } from "./read_charge.ts";

interface GatewayCharge {
  /** Of the gateway as this feature uses it, not of the gateway itself. */
  sourceGatewayId: string;
  /** "instant" or "regular" for money that goes out. */
  transferChannel?: string;
  /** The payment, now that the wallet on the gateway's side is known. */
  describe: (settlement: Settlement) => Omit<GetAmlBody, "keyword">;
}

/** Asks what it costs to move money through a gateway, and whether it may go. */
export async function checkGatewayCharge({ sourceGatewayId, transferChannel, describe }: GatewayCharge): Promise<Checked<AmlData>> {
  const wallet = await GlobalRepository.getAmlIntegrationData(sourceGatewayId, transferChannel);
  if (!wallet.ok) return chargeNotChecked;
  if (!wallet.data.issuccess) return refused("An error occurred.");
  const settlement = wallet.data.data ?? {};
  return readCharge(await GlobalRepository.getAml({ ...describe(settlement), keyword: settlement.paymentKeyword }));
}
