import { FlavourConfig } from "toolkit/flavour.ts";
import { int, looseReal, looseText, maybe, type Model, model, or, text } from "toolkit/model.ts";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";

/** One line of the wallet's report. Numbers and ids come as numbers or as texts. */
export const TransactionHistoryPayloadItem = model({
  id: ["Transaction_ID", maybe(looseText)],
  /** The kind: "SEND", "BILL", "ITNSM" … */
  keyword: ["Keyword", or(text, "")],
  keywordDescription: ["Keyword_Description", or(text, "")],
  from: ["Source_Wallet_ID", maybe(looseText)],
  to: ["Dest_Wallet_ID", maybe(looseText)],
  amount: ["Amount", or(looseReal, 0)],
  fee: ["Transaction_Fee", or(looseReal, 0)],
  commission: ["Transaction_Comm", or(looseReal, 0)],
  createdAt: ["Created_Date", or(text, "")],
  /** 0 completed, 2 pending, 8 failed. */
  status: ["Status", maybe(int)],
  reference: ["Reference_ID", or(text, "")],
  fromName: ["Source_Name", or(text, "")],
  fromImage: ["Source_Image", or(text, "")],
  toName: ["Dest_Name", or(text, "")],
  toImage: ["Dest_Image", or(text, "")],
});
export type TransactionHistoryPayloadItem = Model<typeof TransactionHistoryPayloadItem>;

/** For telling lines apart. */
export const idOf = ({ id, createdAt }: TransactionHistoryPayloadItem) => id ?? createdAt;

export type Kind = "send" | "pay" | "bill" | "recharge" | "add" | "transfer";

/** The names of each kind: as the payer sees it, and as the receiver does. */
const names: Record<string, [kind: Kind, mine: string, theirs?: string]> = {
  send: ["send", "Send Money", "Received Money"],
  csend: ["send", "Send Money", "Received Money"],
  pmnt: ["pay", "Make Payment", "Received Payment"],
  bill: ["bill", "Pay Bill"],
  gptp: ["recharge", "Mobile Recharge"],
  tpup: ["recharge", "Mobile Recharge"],
  cbltp: ["recharge", "Mobile Recharge"],
  addm: ["add", "Add Money"],
  tnsm: ["transfer", "Transfer Money"],
};

/** To or from a bank, which only the reference names. */
const isWithBank = ({ keyword }: TransactionHistoryPayloadItem) => keyword === "ITNSM" || keyword === "RTNSM";

/** Nothing for one of another name: it may be of any kind. */
export const kindOf = (line: TransactionHistoryPayloadItem): Kind | undefined =>
  isWithBank(line) ? "transfer" : names[line.keyword.toLowerCase()]?.[0];

const credits = new Set(["send", "addmp", "csend", "addm", "bill", "tnsm", "pmnt", "beftn", "cback", "fback"]);

/** The same transaction reads differently to the two wallets in it: this is the side of one of them. */
export class SideOf {
  readonly transaction: TransactionHistoryPayloadItem;
  private readonly wallet: string;

  constructor(transaction: TransactionHistoryPayloadItem, wallet: string) {
    this.transaction = transaction;
    this.wallet = wallet;
  }

  private get key(): string {
    return this.transaction.keyword.toLowerCase();
  }

  private get isPayer(): boolean {
    return this.transaction.from === this.wallet;
  }

  private get isReceiver(): boolean {
    return this.transaction.to === this.wallet;
  }

  get kind(): Kind {
    return kindOf(this.transaction) ?? "transfer";
  }

  /** What it is called. */
  get paymentName(): string {
    const [, mine, theirs = mine] = names[this.key] ?? [];
    return (this.isPayer ? mine : theirs) ?? this.transaction.keywordDescription;
  }

  /** Money that came in. */
  get isCredit(): boolean {
    return !this.isPayer && credits.has(this.key);
  }

  /** The other wallet. */
  get otherNumber(): string {
    return (this.isReceiver ? this.transaction.from : this.transaction.to) ?? "";
  }

  get otherName(): string {
    return this.isReceiver ? this.transaction.fromName : this.transaction.toName;
  }

  get otherImage(): string {
    const image = (this.isReceiver ? this.transaction.fromImage : this.transaction.toImage).trim();
    const isReplaced = FlavourConfig.text("replacedIcons").split(" ").some((old) => old && image.includes(old));
    return isReplaced ? FlavourConfig.text("replacingIcon") : image;
  }

  /** When it was. A text that is no moment stays as it is. */
  get moment(): string {
    return ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(this.transaction.createdAt) || this.transaction.createdAt;
  }

  get isWithBank(): boolean {
    return isWithBank(this.transaction);
  }
}
