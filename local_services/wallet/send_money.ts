import type { World } from "../world.ts";
import { done, middleware, refused } from "./calls.ts";
import { Refused } from "./ledger.ts";
import { chargeFor } from "./money.ts";
import { checkPin, nusratsWallet, tanvirsWallet, type Wallet, wallets } from "./wallets.ts";

/** Money from one customer to another. */
function send(world: World, order: { from: unknown; to: unknown; pin: unknown; amount: number; reference?: string }) {
  const { find, ledger } = world.part(wallets);
  const [payer, receiver] = [find(order.from), find(order.to)];
  if (!payer || !checkPin(payer, order.pin)) throw new Refused(102, "Your PIN is wrong.");
  if (receiver?.scope !== "C") throw new Refused(107, "No wallet has this number.");
  const { amount, reference } = order;
  return ledger.move({ from: payer.msisdn, to: receiver.msisdn, amount, reference, charge: chargeFor("CSEND"), keyword: "SEND" });
}

/** Somebody asks for money: the sender of a request is the one who gets it. */
export interface MoneyRequest {
  id: string;
  senderMsisdn: string;
  senderName: string;
  receiverMsisdn: string;
  receiverName: string;
  amountRequested: number;
  note: string;
  requestDate: string;
  status: "pending" | "accepted" | "rejected" | "expired";
  transactionId: string | null;
}

const nameOf = ({ firstName, lastName }: Wallet) => `${firstName} ${lastName}`;

export const moneyRequests = (world: World) => {
  const ask = (from: Wallet, of: Wallet, amountRequested: number, note: string, daysAgo: number): MoneyRequest => ({
    id: `R${world.newId()}`,
    senderMsisdn: from.msisdn,
    senderName: nameOf(from),
    receiverMsisdn: of.msisdn,
    receiverName: nameOf(of),
    amountRequested,
    note,
    requestDate: new Date(world.now().getTime() - daysAgo * 86_400_000).toISOString(),
    status: "pending",
    transactionId: null,
  });
  return [
    ask(tanvirsWallet, nusratsWallet, 250, "Bus tickets", 3),
    ask(tanvirsWallet, nusratsWallet, 480, "Lunch on Sunday", 1),
    ask(nusratsWallet, tanvirsWallet, 1200, "Books", 5),
  ];
};

export const routes = [
  middleware("POST", "walletpayapi/v1/wallet-transactions/send/c2c", ({ world, body }) => {
    const { sourceWallet, destinationWallet, sourceWalletPin, amount, eventTag } = body;
    const order = { from: sourceWallet, to: destinationWallet, pin: sourceWalletPin, amount: Number(amount), reference: eventTag ?? "" };
    const { id } = send(world, order);
    return done({ data: { zpayTransactionId: id, zpayResponseCode: "100", zpayResponseDetails: "Successful" } });
  }),

  middleware("GET", "reqmapi/v1/request-money/:msisdn/received", ({ world, params }) =>
    done({ payload: world.part(moneyRequests).filter(({ receiverMsisdn }) => receiverMsisdn === params.msisdn) }),
  ),
  middleware("GET", "reqmapi/v1/request-money/:msisdn/sent", ({ world, params }) =>
    done({ payload: world.part(moneyRequests).filter(({ senderMsisdn }) => senderMsisdn === params.msisdn) }),
  ),
  middleware("POST", "reqmapi/v1/request-money/:id/accept", ({ world, params, body }) => {
    const request = world.part(moneyRequests).find(({ id }) => id === params.id);
    if (request?.status !== "pending") return refused("This request can't be paid any more.");
    const { receiverMsisdn: from, senderMsisdn: to, amountRequested: amount, note: reference } = request;
    const move = send(world, { from, to, pin: body.Pin, amount, reference });
    Object.assign(request, { status: "accepted", transactionId: move.id });
    return done({ payload: { receivedMoneyRequest: request } });
  }),
];
