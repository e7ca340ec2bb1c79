/*
 * Pays shops from a wallet and lets the marketplace confirm that such a payment covers an order.
 * The payment routes check the PIN, pick the destination and make a ledger move with the keyword
 * PMNT, while the aml routes run similar checks and move nothing. The marketplace route later
 * looks up the move by its id and compares it with the order's transaction. Wallets and moves are
 * shared through the world's wallets part, and usedMoves remembers which moves have already paid.
 */
import { type Incoming, route } from "../route.ts";
import { transactions } from "../seed/transactions.ts";
import type { World } from "../world.ts";
import { done, middleware, refused } from "./calls.ts";
import { type Move, Refused } from "./ledger.ts";
import { chargeFor } from "./money.ts";
import { checkPin, type Wallet, wallets, zelvosWallet } from "./wallets.ts";

/**
 * A pending move is a "success" in status; only zpayStatus and isExecuted show that it isn't
 * carried out yet.
 */
const statuses: Record<Move["status"], [status: string, zpayStatus: string]> = {
  done: ["success", "execution_success"],
  pending: ["success", "pending"],
  failed: ["failed", "execution_failed"],
};

/** A move as the payment services tell of it. */
function transactionOf({ id, amount, charge, status, from, to, reference, at }: Move) {
  const [outcome, zpayStatus] = statuses[status];
  return {
    id,
    transactionId: id,
    zpayTransactionId: id,
    amount,
    chargeAmount: charge,
    status: outcome,
    zpayStatus,
    sourceWallet: from,
    destinationWallet: to,
    reference,
    transactionType: "PAYMENT",
    isExecuted: status === "done",
    settlementDate: at.toISOString(),
    createdAt: at.toISOString(),
  };
}

/**
 * Throws instead of returning a refusal: check turns the error into a verdict, while the payment
 * routes let it pass upwards. An unknown number and a wrong PIN read the same, and the lock is
 * looked up after checkPin so that the message fits the state after this try.
 */
function payerWith(world: World, msisdn: unknown, pin: unknown): Wallet {
  const payer = world.part(wallets).find(msisdn);
  if (!payer || !checkPin(payer, pin)) throw new Refused(102, payer && payer.wrongPins >= 3 ? "Your wallet is locked." : "Your PIN is wrong.");
  return payer;
}

function pay(world: World, payer: Wallet, to: string, amount: unknown, reference: unknown) {
  const { ledger } = world.part(wallets);
  // Amount and reference come straight from the request body, so they are converted here; a
  // missing reference becomes an empty text, not "undefined".
  const move = ledger.move({ from: payer.msisdn, to, amount: Number(amount), reference: String(reference ?? ""), keyword: "PMNT" });
  return done({ data: transactionOf(move) });
}

/** The check before a payment: with the PIN, and always answered. */
function check({ world, body }: Incoming, charge: number, rules: (body: any) => void) {
  const { source, dest, pin, amount } = body;
  const verdict = (ResponseCode: number, ResponseDescription: string) => {
    // The sums go into refusals too. Adding 500 with a charge of 5 gives a ConvertedAmount of 505.
    const sums = { Amount: Number(amount), ChargeAmount: charge, ConvertedAmount: Number(amount) + charge };
    return done({ payload: { ...sums, DestinationMsisdn: dest, ResponseCode, ResponseDescription } });
  };
  try {
    payerWith(world, source, pin);
    // Written as a negation so that text that isn't a number, which becomes NaN, is refused along
    // with zero and negative amounts.
    if (!(Number(amount) > 0)) throw new Refused(103, "Please enter a valid amount.");
    // The caller's own rules come last and may rely on a right PIN and a positive amount. They
    // refuse by throwing Refused.
    rules(body);
    return verdict(100, "Successful");
  } catch (error) {
    // Only a Refused is a verdict. Other errors are thrown on, so a programming mistake doesn't
    // look like a declined payment.
    if (error instanceof Refused) return verdict(error.code, error.message);
    throw error;
  }
}

/** Sends money on that has just come in from a linked account. Gives the end of the address that tells of it. */
export function payShop(world: World, { source, dest, serviceType, bqrBody, amount, reference }: any): string | undefined {
  const { find, ledger } = world.part(wallets);
  // A bPay payment goes to the business name from the QR data, with no wallet looked up. For other
  // types dest must be a wallet of scope "M", or the value is falsy and no money moves.
  const to = serviceType === "bPay" ? bqrBody?.dest_business_name : find(dest)?.scope === "M" && dest;
  try {
    // The ledger moves the money while this text is being built. If it throws, the caller gets
    // undefined and so no id to pass on.
    return to && `&ptrxid=${ledger.move({ from: source, to, amount, reference: reference ?? "", keyword: "PMNT" }).id}`;
  } catch {
    return undefined;
  }
}

/** Payments to shops: those with a wallet here, and those of other institutions by their QR code. */
export const routes = [
  middleware("GET", "umapi/v1/zelvo-pay/:msisdn/has-merchant-wallet", ({ world, params }) =>
    done({ payload: world.part(wallets).find(params.msisdn)?.scope === "M" ? {} : null }),
  ),

  middleware("POST", "walletpayapi/v1/wallet-transactions/payment/aml", (request) =>
    check(request, 0, ({ source, dest, serviceType, amount }) => {
      const { find, ledger } = request.world.part(wallets);
      // Only mPay needs a shop with a wallet here; other service types pass without a lookup of
      // dest.
      if (serviceType === "mPay" && find(dest)?.scope !== "M") throw new Refused(107, "No shop has this number.");
      // The charge is 0 on this route, so the amount alone is compared, and a balance equal to it
      // is enough.
      if (ledger.balanceOf(source) < Number(amount)) throw new Refused(105, "You don’t have sufficient balance.");
    }),
  ),
  middleware("POST", "addmapi/v1/add-money/payment/aml", (request) =>
    check(request, chargeFor("ADDM"), ({ cardType, amount }) => {
      // Exactly 50 is accepted, and a missing amount fails the comparison. The source's balance
      // plays no part in this check.
      if (!cardType || !(amount >= 50)) throw new Refused(103, "At least ৳50 must be added.");
    }),
  ),

  middleware("POST", "walletpayapi/v1/wallet-transactions/payment", ({ world, body }) => {
    const { sourceWallet, sourceWalletPin, destinationWallet, amount, reference } = body;
    const payer = payerWith(world, sourceWallet, sourceWalletPin);
    // The shop is looked up again at payment, since this call doesn't depend on an earlier aml
    // check.
    if (world.part(wallets).find(destinationWallet)?.scope !== "M") return refused("No shop has this number.");
    return pay(world, payer, destinationWallet, amount, reference);
  }),

  middleware("POST", "walletpayapi/v1/wallet-transactions/payment/bqr", ({ world, body }) => {
    const { source_pan, pin, dest_pan, dest_business_name, amount, emvData } = body;
    const payer = payerWith(world, source_pan, pin);
    // The shop's number must have 16 to 19 digits even when a business name is given and the money
    // is booked to that name.
    if (!/^\d{16,19}$/.test(dest_pan) || !emvData?.emvqr) return refused("This QR code can’t be paid.");
    return pay(world, payer, dest_business_name || dest_pan, amount, "Bangla QR");
  }),

  middleware("GET", "trxapi/v1/transactions/:id", ({ world, params }) => {
    const move = world.part(wallets).ledger.byId(params.id!);
    return move ? done({ data: transactionOf(move) }) : refused("This transaction is unknown.", 404);
  }),

  /** The marketplace looks at the money itself: it must have arrived, be enough, and pay for one order alone. It says yes once. */
  route("POST", "/marketplace/v2/orders/payments/zelvo-pay", ({ world, body }) => {
    const { status, tran_id, details } = body;
    const all = world.part(transactions);
    const transaction = all.byId(tran_id);
    // transactionOf gives the move's id under both names, so either may come back.
    const move = world.part(wallets).ledger.byId(details?.zpayTransactionId ?? details?.transactionId);
    if (status !== "success" || transaction?.method !== "zelvo_pay" || !move) return { status: "failed" };
    // usedMoves is declared below this list. That works because it is read when a request comes
    // in, after the module has loaded.
    const used = world.part(usedMoves);
    const isPaid = move.status === "done" && move.to === zelvosWallet.msisdn && move.amount >= transaction.amount;
    // charge stands last so that it runs only for a fitting, unused move. If it says no, the move
    // isn't marked and can still pay.
    if (!isPaid || used.has(move.id) || !all.charge(transaction)) return { status: "failed" };
    // Marked before settle, so the move counts as used even when settling fails.
    used.add(move.id);
    return { status: all.settle(transaction) ? "success" : "failed" };
  }),
];

/** Those that have paid an order. */
const usedMoves = (_world: World) => new Set<string>();
