/*
 * Prices and limits the money moves, carries them out for the wallet's owner and tells how they
 * went. A phone first asks for a verdict, then sends the order, gets an id and uses it to ask for
 * the result. The ledger in the world's wallets part holds moves and balances, so all these steps
 * see the same state. The steering routes decide in advance how moves end, or settle pending ones.
 */
import { route } from "../route.ts";
import { steering } from "../steering.ts";
import { billIn, payBill } from "./bill_book.ts";
import { done, gateway, middleware, openGateway } from "./calls.ts";
import { confirmAll } from "./gateway_pages.ts";
import { isWallet, type Move, Refused } from "./ledger.ts";
import { checkPin, wallets } from "./wallets.ts";

/** What a kind of transaction costs, and how much of it goes at once. Others are free, up to 100,000 taka. */
const rules: Record<string, { charge: number; limit: number }> = {
  CSEND: { charge: 5, limit: 25_000 },
  ADDM: { charge: 5, limit: 100_000 },
  TNSM: { charge: 5, limit: 100_000 },
  BILL: { charge: 5, limit: 100_000 },
  CCBP: { charge: 10, limit: 100_000 },
  SUBPT: { charge: 5, limit: 100_000 },
};

/**
 * A keyword without a rule, such as PMNT, costs nothing.
 */
export const chargeFor = (keyword: string) => rules[keyword]?.charge ?? 0;

/** As the older gateway tells how a transaction went. */
export const codes: Record<Move["status"], [number, string]> = {
  done: [100, "Successful"],
  pending: [999, "Transaction Under Progress"],
  failed: [101, "The transaction failed."],
};

export const routes = [
  middleware("POST", "umapi/v1/zelvo-pay/config/aml", ({ world, body }) => {
    const { ledger, find } = world.part(wallets);
    const { msisdn, destinationMsisdn, keyword, amount, referenceId, pin } = body;
    const charge = chargeFor(keyword);
    const receiver = find(destinationMsisdn);
    // Every outcome goes through here, so a refusal also carries charge, balance and sums. For
    // CSEND and 500 they are a charge of 5, Amount "500" and ConvertedAmount "505", both amounts
    // as text.
    const verdict = (ResponseCode: number, ResponseDescription: string) => {
      const name = receiver ? `${receiver.firstName} ${receiver.lastName}` : "";
      const to = { DestinationMsisdn: destinationMsisdn, DestinationFullName: name };
      // isWallet guards the balance lookup, as msisdn may be something other than a wallet; the
      // balance is then given as 0.
      const sums = { CurrentBalance: isWallet(msisdn) ? ledger.balanceOf(msisdn) : 0, ChargeAmount: charge, Amount: String(amount), ConvertedAmount: String(Number(amount) + charge) };
      const data = { Keyword: keyword, Msisdn: msisdn, ReferenceId: referenceId, ...to, ...sums, ResponseCode, ResponseDescription };
      // Wrapped twice: the data sits in an answer of its own inside the payload.
      return done({ payload: done({ data }) });
    };
    const payer = find(msisdn);
    // The PIN is checked only if one was sent, so a verdict can be had before the user has typed
    // it.
    if (payer && pin && !checkPin(payer, pin)) return verdict(102, "Your PIN is wrong.");
    const sum = Number(amount);
    // NaN fails the comparison as well, so an amount that isn't a number stops here and never
    // reaches the limit or the balance.
    if (!(sum > 0)) return verdict(103, "Please enter a valid amount.");
    // The limit itself is allowed: CSEND passes with 25,000 and gets 106 with 25,001. The charge
    // doesn't count towards it.
    if (sum > (rules[keyword]?.limit ?? 100_000)) return verdict(106, "This amount is above your limit.");
    if (keyword === "CSEND" && receiver?.scope !== "C") return verdict(107, "No wallet has this number.");
    // Here the charge does count: sending 500 by CSEND needs a balance of 505.
    if (payer && ledger.balanceOf(msisdn) < sum + charge) return verdict(105, "You don’t have sufficient balance.");
    return verdict(100, "Successful");
  }),
  openGateway("POST", "registration/accountregistration/PINVALIDATE", ({ world, body }) => {
    const wallet = world.part(wallets).find(body.Username);
    // The double negation makes a missing wallet a plain false and keeps checkPin from being
    // called without one.
    const Passwordmatch = !!wallet && checkPin(wallet, body.Pin);
    // Evaluated after the PIN check, so a lock caused by this very try already shows as 6.
    return { Passwordmatch, AccountStatus: wallet && wallet.wrongPins >= 3 ? 6 : 1, Wallet_Code: 100 };
  }),
  gateway("GET", "v1/accservice/account/balance/:msisdn", (wallet, { world, params }) => {
    if (params.msisdn !== wallet.msisdn) throw new Refused(403, "This isn’t your wallet.");
    const Amount = world.part(wallets).ledger.balanceOf(wallet.msisdn);
    return { Wallet_MSISDN: wallet.msisdn, Amount, Current_Year_Reward_Point: 0, MembershipId: null };
  }),
  gateway("POST", "remittance/transfer/send", (wallet, { world, body }) => {
    const { SOURCEMSISDN, DESTMSISDN, REFERENCEID, KEYWORD, AMOUNT, PIN } = body;
    // The gateway hands over the caller's wallet, and the source named in the body must be that
    // one. This comes before the PIN, so a wrong source costs no PIN try.
    if (SOURCEMSISDN !== wallet.msisdn) throw new Refused(403, "This isn’t your wallet.");
    if (!checkPin(wallet, PIN)) throw new Refused(102, "Your PIN is wrong.");
    const [{ ledger }, charge] = [world.part(wallets), chargeFor(KEYWORD)];
    const order = { from: wallet.msisdn, to: DESTMSISDN, amount: Number(AMOUNT), keyword: KEYWORD, reference: REFERENCEID, charge };
    // A bill goes through payBill together with the bill found by its reference; the rest go
    // straight to the ledger. Both give a move, of which only the id is passed on.
    const { id } = KEYWORD === "BILL" ? payBill(ledger, billIn(world, REFERENCEID), order) : ledger.move(order);
    // The move's status isn't part of this answer; GetTransactionResult gives it for the id.
    return { TransactionId: id, ResponseCode: 100, ResponseDescription: "Successful" };
  }),
  gateway("POST", "jrxapi/JsonRx/GetTransactionResult", (wallet, { world, body }) => {
    const { ledger } = world.part(wallets);
    const move = ledger.byId(body.TransactionId);
    // Either side of a move may ask about it. Others get the same answer as for an unknown id,
    // which doesn't reveal that the move exists.
    if (!move || ![move.from, move.to].includes(wallet.msisdn)) throw new Refused(404, "This transaction is unknown.");
    const [ResponseCode, ResponseDescription] = codes[move.status];
    return {
      TransactionId: move.id,
      TransactionDate: move.at.toISOString(),
      TransactionAmount: move.amount,
      ChargeAmount: move.charge,
      CurrentBalance: ledger.balanceOf(wallet.msisdn),
      ResponseCode,
      ResponseDescription,
      StatusMsg: ResponseDescription,
    };
  }),
  // The next moves stay pending, or fail; a pending one is settled later, by its id or with all others. Late banks confirm, too.
  steering("moves", { status: ["done", "pending", "failed"], times: "number" }, ({ status = "done", times = 1 }, { world }) => {
    // Adds to the plan without clearing it: "failed" with times 3 queues three entries behind
    // those already waiting.
    world.part(wallets).ledger.planned.push(...Array.from({ length: times }, () => status));
  }),
  steering("settle", { id: "string", status: ["done", "failed"] }, ({ id, status = "done" }, { world }) => {
    if (!id) confirmAll(world);
    const { ledger } = world.part(wallets);
    // Without an id every move is handed to settle, not only the pending ones, so what happens to
    // finished moves is up to the ledger.
    for (const move of ledger.moves) if (!id || move.id === id) ledger.settle(move.id, status);
  }),
  route("GET", "/_control/balances", ({ world }) => {
    const { all, ledger } = world.part(wallets);
    return Object.fromEntries(all.map(({ msisdn }) => [msisdn, ledger.balanceOf(msisdn)]));
  }),
];
