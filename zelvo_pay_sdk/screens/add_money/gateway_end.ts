import { queryOf } from "../../money/gateway_result.ts";

/** How a gateway's page ended, and who is to be asked about it. */
export interface GatewayEnd {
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
