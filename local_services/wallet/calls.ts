import { Answer, type Incoming, type Route, route } from "../route.ts";
import { Refused } from "./ledger.ts";
import { type Wallet, wallets } from "./wallets.ts";

/** What each part of the middleware is called with. The build's settings hold the same values. */
const tokens: Record<string, string[]> = {
  user_management: ["Bearer local.user-management"],
  customer_sdk_app: ["Bearer local.features"],
  zelvo_qiv_app: ["Bearer local.money-requests"],
  electricity_bill: ["Bearer local.bills", "Bearer local.bill-history"],
  credit_card_payment: ["Bearer local.card-bills"],
};
const gatewayModule = "bG9jYWxnYXRld2F5";
const uploadModule = "bG9jYWx1cGxvYWRz";

const unauthorised = new Answer(401, { issuccess: false, statusCode: 401, message: "Unauthorised" });

/** The middleware's good answer. */
export const done = (content: object) => ({ issuccess: true, statusCode: 200, message: "Successful", ...content });

/** Its refusal: an error status, and a body that reads like any other. */
export const refused = (message: string, statusCode = 400, content: object = {}) =>
  new Answer(statusCode, { issuccess: false, statusCode, message, ...content });

/**
 * A call of the middleware: `middleware("POST", "tnsmapi/v1/transfer", handle)`. Whoever calls must know the
 * credentials of one of its services. Money that can't move is refused with the ledger's words.
 */
export function middleware(method: string, path: string, handle: (request: Incoming) => unknown): Route {
  return route(method, `/wallet/middleware/${path}`, async (request) => {
    const { servicename = "", authorization = "", module } = request.headers;
    if (!tokens[servicename]?.includes(authorization) && module !== gatewayModule) return unauthorised;
    try {
      return await handle(request);
    } catch (error) {
      if (error instanceof Refused) return refused(error.message);
      throw error;
    }
  });
}

export const hasModule = ({ headers }: Incoming) => headers.module === gatewayModule;

/** A call of the older gateway that wants no customer. It never answers with an error status of its own. */
export function openGateway(method: string, path: string, handle: (request: Incoming) => unknown): Route {
  return route(method, `/wallet/gateway/${path}`, async (request) => {
    if (![gatewayModule, uploadModule].includes(request.headers.module ?? "")) return unauthorised;
    try {
      return await handle(request);
    } catch (error) {
      if (!(error instanceof Refused)) throw error;
      return { ResponseCode: error.code, ResponseDescription: error.message, issuccess: false, message: error.message };
    }
  });
}

/** A call of the older gateway for the wallet that is signed in. */
export function gateway(method: string, path: string, handle: (wallet: Wallet, request: Incoming) => unknown): Route {
  return openGateway(method, path, (request) => {
    const { authorization } = request.headers;
    const wallet = request.world.part(wallets).all.find(({ binding }) => binding && `Basic ${binding.basicToken}` === authorization);
    return wallet ? handle(wallet, request) : unauthorised;
  });
}
