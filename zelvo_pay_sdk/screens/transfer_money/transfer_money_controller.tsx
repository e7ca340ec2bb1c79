/*
 * Holds the state of one transfer out of the wallet and leads the customer from gateway to
 * receipt. Choosing a gateway loads its linked accounts or opens a form or card checkout; sendTo
 * stores the destination and moves on to the amount, for banks by way of the transfer type.
 * MoneyRoad then handles PIN, charge, review and confirmation, calling back into this class for
 * the parts that are particular to transfers. The move itself goes through one of two services,
 * depending on the gateway's keyword, and both answers become the same kind of Outcome.
 */
import { realText } from "toolkit/model.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { AmountChoice, AmountStep } from "../../money/amount_choice.tsx";
import type { BankAccount } from "../../money/bank_account.ts";
import { withLastDigits } from "../../money/bank_card.ts";
import { chooseCardAtCheckout } from "../../money/card_checkout.ts";
import { checkGatewayCharge } from "../../money/gateway_charge.ts";
import { type GatewayChoice, GatewaySources } from "../../money/gateway_home.tsx";
import type { KnownAccount } from "../../money/known_accounts.ts";
import type { MiddlewareLinkAccountData } from "../../money/linked_account_repository.ts";
import { LinkedAccounts } from "../../money/linked_accounts.tsx";
import { MoneyRoad } from "../../money/money_road.tsx";
import { done, type Outcome, outcomeOf, pending, reasonOf, refused, refusedBy } from "../../money/outcome.ts";
import { pinOfGateway } from "../../money/pin_check.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BalanceController } from "../get_balance/balance_controller.ts";
import { TransferMoneyPinInputScreen, TransferReceiver } from "./transfer_money_pin_input_screen.tsx";
import { type TransferDestination, TransferMoneyRepo } from "./transfer_money_repo.ts";
import { TransferMoneySuccessScreen } from "./transfer_money_success_screen.tsx";
import { TransferMoneySummaryWidget } from "./transfer_money_summary.tsx";
import { LinkedDestinations, TransferToBankDetailInputScreen, TransferToMfsWalletNumberInputScreen } from "./transfer_destination.tsx";
import { TransferMoneyChoseTransferTypeScreen } from "./transfer_type_screen.tsx";

/**
 * Stands in when the service refuses without giving a reason.
 */
const failed = "Transfer money failed, Please try again later";

/** The mobile wallets that money can go to. The older gateway reaches the first two. */
const ofOlderGateway = ["BKASH", "NAGAD"];
const supported = [...ofOlderGateway, "ROCKET"];

export type TransferChannel = "instant" | "regular";

/** An account outside of the wallet, and all that the service wants to know of it. */
export interface Destination {
  title: string;
  number: string;
  /** When it was linked before. */
  linked?: MiddlewareLinkAccountData;
  /**
   * Comes from the bank form. A destination without this, a linked account or a card token is sent
   * as a mobile wallet number.
   */
  bank?: BankAccount;
  /** Stands for a card. */
  cardToken?: string;
}

/** One visit: money from this wallet to a bank account, a mobile wallet or a card. */
export class TransferMoneyControllerV3 {
  readonly sources = new GatewaySources("TRANSFER_MONEY");
  readonly linked: LinkedAccounts;
  /**
   * An unknown balance counts as infinite, so it refuses nothing here. The comparison is strict,
   * which lets a customer transfer the whole balance.
   */
  readonly amount = new AmountChoice((taka) =>
    taka > (find(BalanceController).taka ?? Infinity) ? "You do not have sufficient balance in your account." : "",
  );
  readonly road: MoneyRoad<AmlData>;
  choice: GatewayChoice | undefined = undefined;
  to: Destination = { title: "", number: "" };
  channel: TransferChannel | undefined = undefined;
  reference = "";
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    this.linked = new LinkedAccounts(context);
    // The road is built before anything has been chosen. Its callbacks read choice, to and amount
    // when they are called, so they see the values of that moment.
    this.road = new MoneyRoad(context, {
      pinCheck: { ...pinOfGateway, sayLeft: (left) => `\n${left} more attempt left. \n\n` },
      emptiesPin: true,
      checkCharge: () => this.amlForMiddleWareTransferMoney(),
      review: <TransferMoneySummaryWidget visit={this} />,
      purpose: () => {
        const { title, number: account } = this.to;
        // Somebody's accounts all go by their owner. A mobile wallet has a name of its own, and without one the whole number is named.
        const name = !title || this.choice?.kind === "MFS" ? title : withLastDigits(title, account);
        return { kind: "transfer", amount: this.amount.taka, account, name };
      },
      move: (pin) => this.transfer(pin),
      checking: { title: "Please Wait" },
    });
    // Comes last, when linked and road have been assigned and all the state is in place.
    observeState(this);
  }

  /**
   * Loads just the gateways. Linked accounts depend on the chosen gateway and wait for choose.
   */
  initState(): void {
    void this.sources.all.load();
  }

  get gateway() {
    return this.choice?.way.featureGateway;
  }

  private get keyword(): string {
    return this.gateway?.keyword ?? "";
  }

  /**
   * Decides two things: which linked accounts choose asks for, and which service carries the
   * transfer.
   */
  get isOverOlderGateway(): boolean {
    return ofOlderGateway.includes(this.keyword);
  }

  /**
   * Zero as long as the road has no charge, so totalAmount then equals the bare amount.
   */
  get charge(): number {
    return this.road.charge?.ChargeAmount ?? 0;
  }

  get totalAmount(): string {
    return realText(this.amount.taka + this.charge);
  }

  /**
   * Filters first and cuts afterwards, so removed characters don't use up the ten places: "ab-12
   * c" becomes "ab c".
   */
  setReference(typed: string): void {
    this.reference = typed.replaceAll(/[^A-Za-z ]/g, "").slice(0, 10);
  }

  setChannel(channel: TransferChannel): void {
    this.channel = channel;
  }

  /**
   * Takes a gateway and opens the page that follows from it. An unsupported mobile wallet is
   * turned away before anything is stored, so an earlier choice stays as it was.
   */
  async choose(choice: GatewayChoice): Promise<void> {
    const { kind, way } = choice;
    const { keyword = "", id = "" } = way.featureGateway ?? {};
    if (kind === "MFS" && !supported.includes(keyword)) return void CustomAlertPopUp.notAvailable("Sorry! This Service not available");
    this.choice = choice;
    // A channel picked for an earlier gateway must not go out with this one. Mobile wallets never
    // set it again.
    this.channel = undefined;
    if (kind === "CARD") return this.chooseCard();
    // This reads the keyword through this.choice, which therefore has to be set by now. The
    // accounts are awaited because the next page depends on whether there are any.
    await this.linked.getMiddlewareLinkedAccountList(this.isOverOlderGateway ? "ISNOTVERIFIED" : "ALL", String(id));
    // Where they couldn't be loaded, their page says so. An empty form would look as if there were none.
    if (this.linked.accounts.length || this.linked.hasFailed) void this.context.push(<LinkedDestinations visit={this} />);
    else this.addAccount();
  }

  addAccount(): void {
    const isBank = this.choice?.kind === "BANK";
    void this.context.push(isBank ? <TransferToBankDetailInputScreen visit={this} /> : <TransferToMfsWalletNumberInputScreen visit={this} />);
  }

  /**
   * Replaces the whole destination, so no linked id, bank record or card token remains from an
   * earlier one. For a bank it preselects instant when the gateway offers it, otherwise regular,
   * otherwise nothing, and opens the type page. Wallets and cards go straight to the amount.
   */
  sendTo(destination: Destination): void {
    this.to = destination;
    if (this.choice?.kind !== "BANK") return void this.goToAmount();
    const { instantTransferActive, regularTransferActive } = this.gateway ?? {};
    this.channel = instantTransferActive ? "instant" : regularTransferActive ? "regular" : undefined;
    void this.context.push(<TransferMoneyChoseTransferTypeScreen visit={this} />);
  }

  unlink(account: KnownAccount): void {
    void this.linked.remove(account);
  }

  /** The card gateway has the customer enter a card, and gives what stands for it. */
  private async chooseCard(): Promise<void> {
    const gatewayId = this.choice?.way.id;
    const chosen = await chooseCardAtCheckout(this.context, { gatewayId, transferChannel: "instant", cardType: "VISA_DEBIT" });
    if (!chosen) return;
    // The token defaults to an empty string and not to undefined, since its mere presence is what
    // marks the destination as a card later on.
    const { maskedCardNumber: number = "", cardToken = "" } = chosen.card;
    // Set here because choose has just cleared the channel and sendTo fills it in for banks alone.
    this.channel = "instant";
    this.sendTo({ title: "Visa debit card", number, cardToken });
  }

  async goToAmount(): Promise<void> {
    const { amount } = this;
    const goOn = () => {
      // Emptied on each way forward, so a customer who goes back to the amount and continues finds
      // a blank reference.
      this.reference = "";
      void this.context.push(<TransferMoneyPinInputScreen visit={this} />);
    };
    await this.context.push(
      <AmountStep title="Transfer Money" amount={amount} onSuggested={amount.take} onContinue={goOn}>
        <TransferReceiver visit={this} />
      </AmountStep>,
    );
    // Runs once the push above has settled. The amount must last until then, because the later
    // steps and the transfer still read it.
    amount.clear();
  }

  /**
   * Asks for the charge on the present amount and channel. The road calls it, and its result feeds
   * charge and totalAmount.
   */
  private async amlForMiddleWareTransferMoney() {
    const msisdn = await SharedPrefsHelper.getMsisdn();
    return checkGatewayCharge({
      sourceGatewayId: this.choice?.way.id ?? "",
      transferChannel: this.channel,
      // The destination number comes from the gateway check itself and is the merchant's, not the
      // account that the customer entered.
      describe: ({ zelvoPayMerchantNumber: destinationMsisdn = "" }) => ({
        msisdn,
        destinationMsisdn,
        referenceId: this.reference.trim(),
        amount: this.amount.text,
      }),
    });
  }

  /**
   * Sends the money once the PIN is given. BKASH and NAGAD leave at the first line; banks, cards
   * and ROCKET go on to the newer service. A choice must exist by now, as it is asserted.
   */
  private async transfer(userPin: string): Promise<Outcome> {
    if (this.isOverOlderGateway) return this.legacyMFSTransferMoney(userPin);
    const kind = this.choice!.kind;
    // An empty reference is replaced by one made from the keyword, such as "ROCKET Transfer". The
    // ten letter limit applies to typed text and not to this.
    const transfer = {
      amount: this.amount.taka,
      userPin,
      reference: this.reference || `${this.keyword} Transfer`,
      gatewayId: String(this.gateway?.id ?? ""),
      transactionDestinationType: ({ BANK: "bank", MFS: "mfs", CARD: "card" } as const)[kind],
      transferChannel: this.channel,
    };
    return outcomeOf(await TransferMoneyRepo.middlewareTransferMoneyToBankOrMfs(transfer, this.destination), ({ issuccess, data }) => {
      // A refused card transfer leads home, while the other kinds are given no place to go.
      if (!issuccess) return refused(data?.messageEn ?? failed, { leadsTo: kind === "CARD" ? "home" : undefined });
      // An accepted transfer whose status isn't "success" gives a pending receipt and not a
      // refusal, since the money may already be on its way.
      return this.receipt(data?.zpayTransactionId, data?.status === "success", data?.messageEn);
    });
  }

  /**
   * The order of the tests decides how the account is named. A linked account goes by id alone,
   * even if title and number are filled in; then come the card token, a plain wallet number and
   * the full bank details.
   */
  private get destination(): TransferDestination {
    const { linked, bank, cardToken, number, title } = this.to;
    // The service gets the id as a number, so "901" becomes 901. An id that is missing or holds
    // anything but digits becomes null.
    if (linked) return { linkedAccountNo: /^\d+$/.test(linked.id ?? "") ? Number(linked.id) : null };
    if (cardToken !== undefined) return { maskedCardNumber: number, encryptedCardNumber: cardToken, cardType: "visa" };
    if (!bank) return { mfsAccountNumber: number };
    return { bankAccountNumber: number, bankAccountHolderName: title.trim(), bankRoutingNumber: bank.routing, bankName: "" };
  }

  /**
   * This request has no place for the channel or the reference. Code 100 means accepted, and the
   * status then tells whether the money has arrived; other codes go to refusedBy with a fallback
   * that leads home.
   */
  private async legacyMFSTransferMoney(pin: string): Promise<Outcome> {
    const order = { keyword: this.keyword, amount: this.amount.taka, number: this.to.number, pin };
    return outcomeOf(await TransferMoneyRepo.msfTransferMoney(order), (answer) => {
      const { ResponseCode: code, referenceNo, status } = answer.payload ?? {};
      if (code === 100) return this.receipt(referenceNo, status === "COMPLETED");
      return refusedBy(answer, code, refused(reasonOf(answer, failed), { leadsTo: "home" }));
    });
  }

  /**
   * Both services end here. The same receipt page is wrapped as done or as pending, and a missing
   * transaction id becomes an empty text.
   */
  private receipt(transactionId = "", hasArrived: boolean, message?: string): Outcome {
    const receipt = <TransferMoneySuccessScreen visit={this} transactionId={transactionId} hasArrived={hasArrived} message={message} />;
    return (hasArrived ? done : pending)(receipt, transactionId);
  }
}
