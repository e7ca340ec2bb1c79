/*
 * Answers two questions about a wallet's past from the same ledger moves: a paged report for the
 * older gateway, with names and numeric states, and a shorter list for the middleware, filtered by
 * status. Both start from `movesOf`, so the newest move comes first, and neither changes the
 * ledger.
 */
import { localTime } from "../dhaka.ts";
import { done, gateway, middleware } from "./calls.ts";
import { isWallet, type Move } from "./ledger.ts";
import { wallets } from "./wallets.ts";

/** Of the kinds that the wallet has no name of its own for. */
const descriptions: Record<string, string> = { SUBPT: "Yearly card fee", CARD: "Card payment" };
/**
 * Keyed by the ledger's own status type, so a status added there won't compile until it has a
 * number here.
 */
const status: Record<Move["status"], number> = { done: 0, pending: 2, failed: 8 };

export const routes = [
  gateway("POST", "fapprs/report/usertransectionreport", (wallet, { world, body }) => {
    const { ledger, find } = world.part(wallets);
    // An account without a wallet, such as "Bank", is shown by the text that the ledger holds.
    const nameOf = (account: string) => {
      const owner = find(account);
      return owner ? `${owner.firstName} ${owner.lastName}` : account;
    };
    const pageSize = Number(body.PageSize);
    // Pages count from 1: page 2 of 10 takes moves 10 to 19, counted from 0. A page past the end
    // is empty.
    const moves = ledger.movesOf(wallet.msisdn).slice((body.Page - 1) * pageSize, body.Page * pageSize);
    const payload = moves.map((move) => ({
      Transaction_ID: move.id,
      Keyword: move.keyword,
      Keyword_Description: descriptions[move.keyword] ?? move.keyword,
      Source_Wallet_ID: move.from,
      Source_Name: nameOf(move.from),
      Source_Image: "",
      Dest_Wallet_ID: move.to,
      Dest_Name: nameOf(move.to),
      Dest_Image: "",
      // Of a yearly fee, the service tells the sum with its charge.
      Amount: move.amount + (move.keyword === "SUBPT" ? move.charge : 0),
      // Nobody outside pays one: it is taken from what arrives.
      Transaction_Fee: move.from === wallet.msisdn || !isWallet(move.from) ? move.charge : 0,
      Transaction_Comm: 0,
      Created_Date: localTime(move.at),
      Status: status[move.status],
      Reference_ID: move.reference,
    }));
    return { issuccess: true, statusCode: 200, payload, message: "Successful" };
  }),

  middleware("GET", "trxapi/v1/transactions", ({ world, query }) => {
    const pending = world.part(wallets).ledger.movesOf(query.zpayUserWallet!).filter(({ status }) => status === query.status);
    const transactions = pending.map(({ id, keyword, amount, at }) => ({
      id,
      transactionId: id,
      transactionType: keyword,
      amount,
      createdAt: localTime(at),
    }));
    return done({ data: { transactions, pagination: { totalCount: pending.length, page: 1, pageSize: 25, totalPages: 1 } } });
  }),
];
