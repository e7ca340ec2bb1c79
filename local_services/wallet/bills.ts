/*
 * Quotes, takes and lists bills over two interfaces, the older gateway's and the middleware's.
 * Both draw on the same bill book, where paying a bill hangs the ledger's move on it and the
 * histories pick it up from there. Electricity on the middleware goes in two steps: initiate
 * checks the PIN and keeps an order, and execute moves the money for it. Credit card bills skip
 * the book and go straight to the ledger.
 */
import { localTime } from "../dhaka.ts";
import type { World } from "../world.ts";
import { askForBill, type Bill, billerOf, holderOf, isPaid, paidBills, payBill } from "./bill_book.ts";
import { done, gateway, middleware, openGateway, refused } from "./calls.ts";
import { type Move, Refused } from "./ledger.ts";
import { chargeFor } from "./money.ts";
import { checkPin, wallets } from "./wallets.ts";

/** Those whose electricity bills the middleware settles; the older gateway has all the others. */
const isOnMiddleware = ({ keyword }: Bill) => /^(BREB|BPDB)_/.test(keyword);

/**
 * The Record type makes the compiler ask for a number here when Move gets another status.
 */
const historyStatus: Record<Move["status"], number> = { done: 1, failed: 2, pending: 3 };

const historyItem = ({ move, ...bill }: Bill & { move: Move }) => ({
  Id: bill.id,
  Msisdn: move.from,
  Status: historyStatus[move.status],
  CreatedAt: localTime(move.at),
  Zpay_trxid: move.id,
  bllr_id: billerOf(bill).billerId,
  chargeAmount: move.charge,
});

/** What a meter takes. */
const tokenOf = ({ id, number }: Bill) => `${number}${id.replaceAll(/\D/g, "")}`.padEnd(20, "7").slice(0, 20).replaceAll(/(\d{4})(?=\d)/g, "$1-");

/**
 * Splits the amount of a prepaid bill into its parts, so that energy and fees add up to it again.
 * For 500 taka the VAT is 25, the other fees come to 41.5, and 433.5 is left for energy.
 */
const partnerResponse = (bill: Bill) => {
  const vat = Math.round(bill.amount * 5) / 100;
  const fees = [
    { name: "Demand Charge", amount: 42 },
    { name: "Meter Rent", amount: 0 },
    { name: "Rebate", amount: -0.5 },
    { name: "VAT", amount: vat },
  ];
  // The 41.5 below is the demand charge less the rebate, 42 - 0.5. Whoever changes a fee above
  // must change it too.
  return {
    tokens: tokenOf(bill),
    meter_number: bill.number,
    energy_amount: String(bill.amount - vat - 41.5),
    convenience_fee: "0",
    fees,
  };
};

/** Bills that a customer has agreed to pay, until they are carried out. */
const initiated = (_world: World) => new Map<string, { bill: Bill; from: string }>();

export const routes = [
  openGateway("POST", "ublpinapi/bill-pay/get-Bill", ({ world, body }) => {
    // Asking also writes the bill into the book when it is new. A refusal thrown in here reaches
    // the caller as an ordinary body with a ResponseCode.
    const bill = askForBill(world, body);
    const biller = billerOf(bill);
    const amount = bill.amount.toFixed(2);
    const lines = [
      ["bllr_accno", "Account Number", bill.number],
      ["bll_cstnm", "Customer", holderOf(bill)],
      ["bll_month", "Month", bill.month],
    ];
    // The trx_id is the bill's key in the book. billIn finds the bill by it when a transfer
    // carries it in its reference.
    const payload = {
      trx: { trx_id: bill.id, trx_tms: localTime(world.now()) },
      bllr_inf: { bllr_accno: bill.number, bll_amnt_ttl: amount, is_bll_pd: isPaid(bill) ? "Y" : "N", bllr_id: biller.billerId },
      resp_status: { rsp_cd: "0000", rsp_msg: "Successful" },
      bill_amount: String(bill.amount),
      dest_msisdn: biller.integrationWalletMsisdn,
      ref: bill.number,
      common_resp: lines.map(([key_name, key_label, key_value]) => ({ key_name, key_label, key_value })),
    };
    return done({ payload });
  }),
  gateway("GET", "ublpinapi/bill-pay/get-billhistory", (wallet, { world, query }) => {
    // Pages count from 1: page 2 with a limit of 10 takes items 10 to 19. Without these numbers
    // the list is empty.
    const [page, limit] = [Number(query.page), Number(query.limit)];
    // Filtered before it is cut into pages, so that a page isn't short of the bills that the other
    // history shows.
    const paid = paidBills(world, wallet.msisdn).filter((bill) => !isOnMiddleware(bill));
    const payload = paid.slice((page - 1) * limit, page * limit).map((bill) => {
      const amount = bill.amount.toFixed(2);
      const sums = { bll_amnt: amount, bll_amnt_ttl: (bill.amount + bill.move.charge).toFixed(2), bll_vat: "0.00" };
      return { ...historyItem(bill), full_nm: billerOf(bill).nameEn, bllr_accno: bill.number, ...sums };
    });
    return done({ payload });
  }),

  middleware("GET", "trxapi/v1/transactions/bill-history/:msisdn", ({ world, params }) => {
    const paid = paidBills(world, params.msisdn!).filter(isOnMiddleware);
    const payload = paid.map((bill) => ({
      ...historyItem(bill),
      full_nm: bill.keyword.split("_")[0],
      meter_no: bill.number,
      totalPaidAmount: bill.amount + bill.move.charge,
      ...(bill.keyword.endsWith("PREPAID") && { partner_res: partnerResponse(bill) }),
    }));
    return done({ payload });
  }),
  middleware("POST", "ebillapi/v1/electricity-bill/get-bill", ({ world, body }) => {
    // The body goes in whole, so keyword, number and bll_period must stand in it under the names
    // that askForBill reads.
    const bill = askForBill(world, body);
    const [billYear, billMonth] = bill.month.split("-");
    const data = {
      status: isPaid(bill) ? "paid" : "not_paid",
      message: isPaid(bill) ? "This bill has been paid." : "Successful",
      billProvider: body.billerType,
      billType: body.billType,
      billNo: bill.number,
      amount: bill.amount,
      totalPaidAmount: bill.amount,
      chargeAmount: chargeFor("BILL"),
      billMonth,
      billYear,
      dueDate: "২৮ ডিসেম্বর ২০২৬",
      trxId: bill.id,
    };
    return done({ data });
  }),
  middleware("POST", "ebillapi/v1/electricity-bill/initiate", ({ world, body }) => {
    const { sourceWallet, pin, billerType, billType, meterNo, billNo, amount, billYear, billMonth } = body;
    const payer = world.part(wallets).find(sourceWallet);
    // An unknown wallet and a wrong PIN get the same answer, and both stop before a bill or an
    // order is made.
    if (!payer || !checkPin(payer, pin)) throw new Refused(102, "Your PIN is wrong.");
    const keyword = `${billerType}_${billType}`;
    // A meter number with an amount gives a new bill each time. A bill number with its month leads
    // back to the very bill that was quoted, since these make up its id.
    const inputs: Record<string, string> = meterNo ? { keyword, meterNo, amount } : { keyword, billNo, bll_period: `${billYear}-${billMonth}` };
    const bill = askForBill(world, inputs);
    // The comparison is strict: an amount sent as the text "500" is refused, for the bill holds
    // the number 500.
    if (bill.amount !== amount || isPaid(bill)) return refused("This bill can’t be paid.");
    const zpayTransactionId = `E${world.newId()}`;
    // No money has moved yet. The order also stays here after execute, which lets a repeated call
    // find it.
    world.part(initiated).set(zpayTransactionId, { bill, from: payer.msisdn });
    return done({ data: { zpayTransactionId, amount, message: "Successful" } });
  }),
  middleware("POST", "ebillapi/v1/electricity-bill/execute", ({ world, body }) => {
    const order = world.part(initiated).get(body.zpayTransactionId);
    if (!order) return refused("This payment is unknown.");
    const { bill, from } = order;
    const charge = chargeFor("BILL");
    // A repeated execute gets the move of the first one, even a failed one, instead of paying
    // again or running into payBill's refusal of paid bills.
    const move = bill.move ?? payBill(world.part(wallets).ledger, bill, { from, amount: bill.amount, charge });
    const sums = { chargeAmount: charge, commissionAmount: 0, amount: bill.amount, totalPaidAmount: bill.amount + charge };
    const common = { zpayTransactionId: move.id, biller_trx_id: bill.id, ...sums };
    // A failed prepaid payment is refused outright, while a failed postpaid one gets a good answer
    // whose status says so.
    if (bill.keyword.endsWith("PREPAID")) {
      if (move.status === "failed") return refused("The meter could not be charged.");
      return done({ data: { ...common, status: "success", data: partnerResponse(bill) } });
    }
    const [billYear, billMonth] = bill.month.split("-");
    const status = { done: "payment_success", pending: "pending", failed: "failed" }[move.status];
    const about = { full_nm: holderOf(bill), billNo: bill.number, bll_type: "POSTPAID", billMonth, billYear };
    return done({ data: { ...common, ...about, status, timestamp: localTime(move.at).slice(0, 16).replace("T", " ") } });
  }),

  middleware("POST", "ccbpapi/v1/credit-cards/bill-payments", ({ world, body }) => {
    const { zpayWalletNumber, walletPin, amount, cardMaskNumber, cardToken } = body;
    // find is taken off its object here and called alone.
    const { find, ledger } = world.part(wallets);
    const payer = find(zpayWalletNumber);
    if (!payer || !checkPin(payer, walletPin)) return refused("Your PIN is wrong.", 400, { data: { messageEn: "Your PIN is wrong." } });
    if (!cardToken) return refused("The card is missing.");
    const order = { from: payer.msisdn, to: "Visa Credit Card", amount, charge: chargeFor("CCBP"), keyword: "BILL" };
    const { id, status } = ledger.move({ ...order, reference: cardMaskNumber });
    const messageEn = status === "failed" ? "The bank declined the payment." : "Successful";
    // A payment that the bank declines is answered with 200 too. The status and messageEn tell it
    // apart.
    return done({ data: { status: status === "done" ? "success" : status, messageEn, zpayTransactionId: id } });
  }),
];
