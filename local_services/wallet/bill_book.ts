import type { World } from "../world.ts";
import { allBillers } from "./billers.ts";
import { type Ledger, type Move, Refused } from "./ledger.ts";
import { wallets } from "./wallets.ts";

/** What somebody owes a biller, or wants to put on a meter. */
export interface Bill {
  id: string;
  keyword: string;
  /** By which the biller knows the customer. */
  number: string;
  /** "yyyy-MM" */
  month: string;
  amount: number;
  /** Bills are paid once. */
  move?: Move;
}

const bills = (_world: World) => new Map<string, Bill>();

const numberIn = (inputs: Record<string, string>) =>
  inputs.bllr_accno ?? inputs.meter_no ?? inputs.bll_no ?? inputs.meterNo ?? inputs.billNo ?? "";

export const billerOf = ({ keyword }: Pick<Bill, "keyword">) => allBillers.find((biller) => biller.keyword === keyword)!;

const holders = ["Kamal Uddin", "Rokeya Begum", "Shahid Alam", "Nusrat Jahan", "Tanvir Ahmed", "Bilkis Ara", "Mizanur Rahman"];

/** In whose name the meter or account stands. */
export const holderOf = ({ number }: Pick<Bill, "number">) => holders[Number(number.slice(-4)) % holders.length]!;

/** The bill that a customer asks for: one for each month, or a new one for an amount of the customer's own. */
export function askForBill(world: World, inputs: Record<string, string>): Bill {
  const { keyword = "", bll_period: month = world.day().slice(0, 7), amount } = inputs;
  const number = numberIn(inputs);
  if (!billerOf({ keyword }) || !/^\d{5,}$/.test(number)) throw new Refused(404, "No bill was found for this number.");
  const book = world.part(bills);
  const id = amount ? `P${world.newId()}` : `${keyword}.${number}.${month}`;
  let bill = book.get(id);
  // Somebody's bill is the same whenever it is asked for.
  const owed = 200 + ((Number(number.slice(-4)) * 7 + Number(month.slice(-2)) * 90) % 1500);
  if (!bill) book.set(id, (bill = { id, keyword, number, month, amount: Number(amount ?? owed) }));
  return bill;
}

export const isPaid = ({ move }: Bill) => move !== undefined && move.status !== "failed";

export function payBill(ledger: Ledger, bill: Bill | undefined, order: Pick<Move, "from" | "amount" | "charge">): Move {
  if (!bill) throw new Refused(404, "This bill is unknown.");
  if (isPaid(bill)) throw new Refused(108, "This bill has been paid.");
  if (order.amount !== bill.amount) throw new Refused(103, "This isn’t the amount of the bill.");
  const { from, amount, charge } = order;
  bill.move = ledger.move({ from, to: billerOf(bill).nameEn, amount, charge, keyword: "BILL", reference: bill.number });
  return bill.move;
}

/** The bill that a transfer of the older gateway is for. */
export function billIn(world: World, reference: string): Bill | undefined {
  const id = /"trx_id":"([^"]+)"/.exec(reference)?.[1] ?? "";
  return world.part(bills).get(id);
}

/** What a wallet has paid, the newest first. */
export function paidBills(world: World, msisdn: string): (Bill & { move: Move })[] {
  const moves = world.part(wallets).ledger.movesOf(msisdn);
  const paid = [...world.part(bills).values()].filter((bill): bill is Bill & { move: Move } => moves.includes(bill.move!));
  return paid.toSorted((one, other) => moves.indexOf(one.move) - moves.indexOf(other.move));
}
