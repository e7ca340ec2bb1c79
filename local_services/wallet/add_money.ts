import type { Incoming } from "../route.ts";
import type { World } from "../world.ts";
import { done, gateway, middleware, refused } from "./calls.ts";
import { openGatewayPage } from "./gateway_pages.ts";
import { type Move, Refused } from "./ledger.ts";
import { linkedAccountOf, linkedAccounts } from "./linked_accounts.ts";
import { payShop } from "./merchant_payment.ts";
import { chargeFor } from "./money.ts";
import { type Wallet, wallets } from "./wallets.ts";

/** Money that a customer wants to have in the wallet. */
interface Payment {
  /** The gateway, by its name. */
  from: string;
  to: string;
  amount: number;
  /** What the customer has said on the gateway's page. */
  isAgreed?: boolean;
  /** Made once. */
  move?: Move;
}

const payments = (_world: World) => new Map<string, Payment>();

/** The charge is taken from what arrives. */
function settle(world: World, payment: Payment): Move {
  const { from, to, amount } = payment;
  const charge = chargeFor("ADDM");
  const { ledger } = world.part(wallets);
  payment.move ??= ledger.move({ from, to, amount: amount - charge, charge, keyword: "ADDM", reference: `${from} Add Money` });
  return payment.move;
}

interface Opening {
  /** Settled by the gateway at once, or else by a call of the app's. */
  settlesItself: boolean;
  yes: (id: string) => string;
  no: (id: string) => string;
  /** What the money is for, and where that leads. */
  afterwards?: (id: string) => string;
}

/** Gives the address of the page on which the customer pays. */
function open(request: Incoming, payment: Payment, { settlesItself, yes, no, afterwards }: Opening): string {
  const { world } = request;
  if (!world.part(wallets).find(payment.to)) throw new Refused(107, "No wallet has this number.");
  if (!(payment.amount >= 50)) throw new Refused(103, "Please enter a valid amount.");
  const id = `A${world.newId()}`;
  world.part(payments).set(id, payment);
  const agree = () => {
    payment.isAgreed = true;
    if (settlesItself) settle(world, payment);
    return afterwards?.(id);
  };
  const decline = () => void (payment.isAgreed = false);
  return openGatewayPage(request, { name: payment.from, amount: payment.amount, agree, decline, canBeLate: settlesItself, yes: yes(id), no: no(id) });
}

/** The older gateway's way: a page, and then a call that makes the money move. */
const older = (family: "bankinapi" | "mfsinapi") => {
  const result = (status: string) => (id: string) => `${family}/add-money?paymentId=${id}&status=${status}`;
  return [
    gateway("POST", `${family}/add-money`, (wallet: Wallet, request) => {
      const { id, Amount } = request.body;
      const link = request.world
        .part(linkedAccounts)
        .older.find((one) => String(one.id) === String(id) && one.msisdn === wallet.msisdn);
      if (!link) throw new Refused(404, "This account isn’t linked.");
      const payment = { from: link.kind === "bank" ? "MTB Bank" : "Nagad", to: wallet.msisdn, amount: Number(Amount) };
      return done({ payload: open(request, payment, { settlesItself: false, yes: result("yes"), no: result("no") }) });
    }),
    gateway("POST", `${family}/add-money/execute`, (wallet: Wallet, { world, body }) => {
      const payment = world.part(payments).get(body.paymentId);
      if (!payment?.isAgreed || payment.to !== wallet.msisdn) throw new Refused(101, "The payment was declined.");
      if (payment.move) throw new Refused(109, "This payment has been executed already.");
      const { id, status } = settle(world, payment);
      const ResponseCode = { done: 100, pending: 999, failed: 101 }[status];
      return done({ payload: { ResponseCode, PaymentTransectionId: id } });
    }),
  ];
};

export const routes = [
  ...older("bankinapi"),
  ...older("mfsinapi"),

  middleware("POST", "addmapi/v2/add-money/card/initiate", (request) => {
    const { linkedAccountId, msisdn, amount, cardType, cardNumber } = request.body;
    const linked = linkedAccountId && linkedAccountOf(request.world, linkedAccountId);
    if (!linked && !/^\d{15,16}$/.test(String(cardNumber))) return refused("This card number is wrong.");
    const payment = { from: linked ? linked.gateway.nameEn : `${cardType.toUpperCase()} card`, to: linked?.zpayUserMsisdn ?? msisdn, amount };
    const { passThrough } = request.body;
    const result = (id: string) => `cardinapi/add-money${passThrough ? "/card/redirect" : ""}?trxid=${id}`;
    // Without an id of its own the payment was not made, and the wallet keeps the money.
    const afterwards = passThrough && ((id: string) => result(id) + (payShop(request.world, passThrough) ?? ""));
    const page = open(request, payment, { settlesItself: true, yes: result, no: result, afterwards });
    // This provider's first page is no sight for customers: the app shows the one where the code is typed.
    const isSlow = cardType === "visa";
    const provider = isSlow ? { serviceProvider: "bbplc", pgwUrl: `${page}/prepare`, otpUrl: page } : { serviceProvider: "sslcz", pgwUrl: page };
    return done({ payload: { ...provider, returnUrl: `http://${request.headers.host}/wallet/results/cardinapi/add-money` } });
  }),
  middleware("POST", "addmapi/v1/add-money/mfs/initiate/nagad", (request) => {
    const { msisdn: to, amount } = request.body;
    const result = (status: string) => (id: string) =>
      `addmapi/v1/mfsapi/add-money/mfs/nagad?status=${status}&addMoneyStatus=${status.toLowerCase()}&trxid=${id}`;
    const payment = { from: "Nagad", to, amount: Number(amount) };
    return done({ payload: open(request, payment, { settlesItself: true, yes: result("Success"), no: result("Failed") }) });
  }),
  middleware("POST", "addmapi/v1/add-money/card/check-trx-status", ({ world, body }) => {
    const { move, isAgreed } = world.part(payments).get(body.zpayTransactionId) ?? {};
    if (move?.status === "done") return done({ payload: { PaymentTransectionId: move.id } });
    return refused(isAgreed === false || move?.status === "failed" ? "The payment was declined." : "The payment has not been confirmed.");
  }),
];
