import { queryOf } from "../../money/gateway_result.ts";
import { type Outcome, outcomeAtGateway, outcomeOf, reasonOf, refused, refusedBy, unknown } from "../../money/outcome.ts";
import { AddMoneyRepo } from "./add_money_repo.ts";

/** How a gateway's page ended, and who is to be asked about it. */
interface GatewayEnd {
  from: "bank" | "mfs" | "middleware" | "declined";
  result: Record<string, string>;
}

/** Reads it from the address that the page leads to. The first mark that is found decides. */
export function readGatewayEnd(address: string): GatewayEnd | undefined {
  const result = queryOf(address);
  if (address.includes("/addmapi/v1/mfsapi/add-money/mfs/")) {
    const isPaid = result.status === "Success" && result.addMoneyStatus === "success";
    return { from: isPaid ? "middleware" : "declined", result };
  }
  if (address.includes("mfsinapi/add-money")) return { from: "mfs", result };
  if (address.includes("cardinapi/add-money")) return result.trxid === undefined ? undefined : { from: "middleware", result };
  return address.includes("bankinapi/add-money") ? { from: "bank", result } : undefined;
}

export const addMoneyFailed = "Add money failed, Please try again later";

/** Has the money fetched that the customer has agreed to. It comes once, however often it is asked for. */
export async function fetchDeposit({ from, result }: GatewayEnd, received: (transactionId?: string) => Outcome): Promise<Outcome> {
  if (from === "declined") return refused("Transaction failed. Please try again.");
  if (from === "middleware") {
    const check = () => AddMoneyRepo.addMoneyMiddlewareCardCheckTrx(result.trxid ?? "");
    return outcomeAtGateway(check, ({ issuccess, payload }) => (issuccess ? received(payload?.PaymentTransectionId) : undefined));
  }
  const reply = await AddMoneyRepo.execute(from, result);
  // The customer has agreed to it, whether or not this call has left the phone.
  if (!reply.ok) return unknown;
  return outcomeOf(reply, (answer) => {
    const { ResponseCode: code, PaymentTransectionId: id } = answer.payload ?? {};
    return code === 100 ? received(id) : refusedBy(answer, code, refused(reasonOf(answer, addMoneyFailed)));
  });
}
