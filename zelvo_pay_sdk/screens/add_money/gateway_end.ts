import { isUnsent } from "toolkit/answer.ts";
import { isOlder, type Said, takeStep } from "toolkit/unfinished.ts";
import { queryOf } from "../../money/gateway_result.ts";
import type { OpenMove } from "../../money/open_moves.ts";
import { done, type Outcome, outcomeAtGateway, outcomeOf, reasonOf, refused, refusedBy, underProcess, unknown } from "../../money/outcome.ts";
import { hasNoVerdict } from "../../utils/networking/api_result.ts";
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

/** Has the money fetched that the customer has agreed to. */
export async function fetchDeposit(move: OpenMove, received: (transactionId?: string) => Outcome): Promise<Outcome> {
  const { from, result } = move.gatewayEnd as GatewayEnd;
  if (from === "declined") return refused("Transaction failed. Please try again.");
  if (from === "middleware") {
    const check = () => AddMoneyRepo.addMoneyMiddlewareCardCheckTrx(result.trxid ?? "");
    return outcomeAtGateway(check, ({ issuccess, payload }) => (issuccess ? received(payload?.PaymentTransectionId) : undefined));
  }
  const heard = await takeStep(move, () => execute(from, result));
  if (heard?.is === "yes") return received(heard.words);
  if (heard?.is === "pending") return underProcess();
  if (heard?.words === undefined) return unknown;
  // If the call before has fetched it, the history may take so many minutes to say so.
  return heard.is === "no" || isOlder({ begunMs: heard.sentMs }, 5) ? refused(heard.words) : unknown;
}

/** A yes comes with the id of the transaction, a no with its reason. */
async function execute(from: "bank" | "mfs", result: GatewayEnd["result"]): Promise<Said | "unsent" | undefined> {
  const reply = await AddMoneyRepo.execute(from, result);
  if (isUnsent(reply)) return "unsent";
  // The customer has agreed to it, whether or not the service has read this call.
  if (!reply.ok) return hasNoVerdict(reply) ? undefined : { is: "no", words: reply.message };
  const { ResponseCode: code, PaymentTransectionId: id } = reply.data.payload ?? {};
  const outcome = await outcomeOf(reply, (answer) => (code === 100 ? done() : refusedBy(answer, code, refused(reasonOf(answer, addMoneyFailed)))));
  if (outcome.is === "done") return { is: "yes", words: id };
  if (outcome.is === "refused") return { is: "no", words: outcome.message };
  if (outcome.is === "under process") return { is: "pending" };
  return reply.data.issuccess ? { is: "maybe" } : undefined;
}
