import { wait } from "toolkit/clock.ts";
import { realText } from "toolkit/model.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import type { AmlData } from "../../global_model/money.ts";
import { AmountChoice, AmountStep } from "../../money/amount_choice.tsx";
import type { BankAccount } from "../../money/bank_account.ts";
import { type BankCard, maskNumberAfter4 } from "../../money/bank_card.ts";
import { checkGatewayCharge } from "../../money/gateway_charge.ts";
import { type AccountKind, type GatewayChoice, GatewaySources } from "../../money/gateway_home.tsx";
import { type KnownAccount, sourceType } from "../../money/known_accounts.ts";
import type { MiddlewareLinkAccountData } from "../../money/linked_account_repository.ts";
import { LinkedAccounts } from "../../money/linked_accounts.tsx";
import { MoneyRoad } from "../../money/money_road.tsx";
import { atGateway, done, notBegun, type Outcome, reasonOf, refused } from "../../money/outcome.ts";
import { pinOfGateway } from "../../money/pin_check.ts";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { knowsCustomer, linkBankAccount, linkMfsAccount, nameMfsAccount } from "./account_linking.tsx";
import { AddMoneyBankInfoInputScreen, AddMoneyCardInfoInputScreen } from "./account_entry.tsx";
import { AddMoneyLinkedItemsScreen } from "./add_money_linked_items_screen.tsx";
import { AddMoneyPinInputScreen, AddMoneySource } from "./add_money_pin_input_screen.tsx";
import { AddMoneyRepo } from "./add_money_repo.ts";
import { AddMoneySuccessScreen } from "./add_money_success_screen.tsx";
import { AddMoneySummaryWidget } from "./add_money_summary.tsx";
import { addMoneyFailed, fetchDeposit, readGatewayEnd } from "./gateway_end.ts";

const checkoutFailed = "কিছু একটা সমস্যা হয়েছে, দয়া করে আবার চেষ্টা করুন";

/** The banks and the mobile wallets that money can come from. Of the cards, all can. */
const supported: Partial<Record<AccountKind, string>> = { BANK: "MTB", MFS: "NAGAD" };

/** One visit: money from a bank, a card or a mobile wallet into this wallet. */
export class AddMoneyBaseController {
  readonly sources = new GatewaySources("ADD_MONEY");
  readonly linked: LinkedAccounts;
  readonly amount = new AmountChoice();
  readonly road: MoneyRoad<AmlData>;
  choice: GatewayChoice | undefined = undefined;
  /** Where the money comes from: a linked account, or a card typed for this time. */
  account: MiddlewareLinkAccountData | undefined = undefined;
  card: BankCard | undefined = undefined;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    this.linked = new LinkedAccounts(context);
    this.road = new MoneyRoad(context, {
      pinCheck: pinOfGateway,
      emptiesPin: true,
      checkCharge: () => this.amlForMiddleWareAddMoney(),
      review: <AddMoneySummaryWidget visit={this} />,
      purpose: () => ({ kind: "add", amount: Number(this.moneyIn), account: this.payer.number || this.keyword, name: this.gatewayName }),
      move: () => this.begin(),
    });
    observeState(this);
  }

  initState(): void {
    void this.sources.all.load();
  }

  get gateway() {
    return this.choice?.way.featureGateway;
  }

  get gatewayName(): string {
    return this.gateway?.nameEn ?? "";
  }

  private get keyword(): string {
    return this.gateway?.keyword ?? "";
  }

  /** Who the money comes from. Without a linked account or a card the gateway itself asks. */
  get payer(): { title: string; number: string } {
    const { account, card } = this;
    if (card) return { title: card.holder, number: maskNumberAfter4(card.number) };
    if (!account) return { title: this.gatewayName, number: "" };
    const { mfsAccountName = "Linked Wallet", mfsAccountNumber = "" } = account;
    if (this.choice?.kind === "MFS") return { title: mfsAccountName, number: mfsAccountNumber };
    if (this.choice?.kind === "CARD") return { title: account.cardHolderName ?? "", number: account.cardNumberMask ?? "" };
    return { title: account.bankAccountHolderName ?? "", number: account.bankAccountNumber ?? "" };
  }

  get charge(): number {
    return this.road.charge?.ChargeAmount ?? 0;
  }

  /** What arrives. */
  get moneyIn(): string {
    return realText(this.amount.taka - this.charge);
  }

  async choose(choice: GatewayChoice, fromAll: boolean): Promise<void> {
    const { kind, way } = choice;
    this.choice = choice;
    this.account = this.card = undefined;
    await this.linked.getMiddlewareLinkedAccountList(sourceType(this.keyword), String(this.gateway?.id ?? ""));
    if (kind in supported && supported[kind] !== this.keyword) {
      const words = fromAll ? "দুঃখিত! এই সার্ভিসটি বন্ধ আছে।" : "Sorry! This service is currently unavailable.";
      return void CustomAlertPopUp.notAvailable(words);
    }
    if (kind === "MFS" && way.linkedAccountEnabled === false) return this.goToAmount();
    void this.context.push(<AddMoneyLinkedItemsScreen visit={this} />);
  }

  chooseAccount(account: MiddlewareLinkAccountData): void {
    this.account = account;
    this.card = undefined;
    this.goToAmount();
  }

  chooseCard(card: BankCard): void {
    this.card = card;
    this.account = undefined;
    this.goToAmount();
  }

  async addAccount(): Promise<void> {
    if (this.choice?.kind === "CARD") return void this.context.push(<AddMoneyCardInfoInputScreen visit={this} />);
    if (this.choice?.kind === "BANK") {
      if (await knowsCustomer(this.context)) void this.context.push(<AddMoneyBankInfoInputScreen visit={this} />);
      return;
    }
    const linked = await linkMfsAccount(this.context, this.gateway);
    if (!linked) return;
    const account = await nameMfsAccount(this.context, linked);
    if (!account) return;
    await CustomAlertPopUp.successAlert("Account link success", { title: "Success" });
    this.chooseAccount(account);
  }

  /** `closeForm` runs once the account is linked: there is no way back to what has been done. */
  async linkBank(bank: BankAccount, closeForm: () => void): Promise<void> {
    const account = await linkBankAccount(this.context, this.gateway, bank);
    if (!account) return;
    closeForm();
    this.chooseAccount(account);
    await wait(2000);
    if (this.context.mounted) void CustomAlertPopUp.successAlert("Account link success", { title: "Success" });
  }

  unlink(account: KnownAccount): void {
    void this.linked.remove(account, this.choice?.kind === "BANK" ? "Account delete succeed" : undefined);
  }

  private async goToAmount(): Promise<void> {
    const goOn = () => void this.context.push(<AddMoneyPinInputScreen visit={this} />);
    await this.context.push(
      <AmountStep title={`Add money from ${this.gatewayName}`} amount={this.amount} onSuggested={this.amount.type} onContinue={goOn}>
        <AddMoneySource visit={this} />
      </AmountStep>,
    );
    this.amount.clear();
  }

  private async amlForMiddleWareAddMoney() {
    const destinationMsisdn = await SharedPrefsHelper.getMsisdn();
    return checkGatewayCharge({
      sourceGatewayId: this.choice?.way.id ?? "",
      describe: ({ zelvoPayMerchantNumber: msisdn = "", zelvoPayMerchantPin: pin }) => ({
        msisdn,
        destinationMsisdn,
        referenceId: `${this.keyword} Add Money`,
        amount: this.amount.text,
        pin,
      }),
    });
  }

  /** Asks for the page where the customer pays. No money moves before that, so it may be asked for again. */
  private async begin(): Promise<Outcome> {
    const { account, amount } = this;
    if (this.choice?.kind === "CARD") return this.beginWithCard();
    if (this.choice?.kind === "BANK") return this.openPage(await AddMoneyRepo.addMoneyFromBank(account?.zpayId ?? "", amount.text), addMoneyFailed);
    if (account) return this.openPage(await AddMoneyRepo.addMoneyMFS(account.zpayId ?? "", amount.taka), addMoneyFailed);
    const checkout = await AddMoneyRepo.addMoneyMiddlewareNagadCheckOut(amount.text);
    return checkout.ok ? this.openPage(checkout, checkoutFailed) : notBegun(checkout, refused(checkoutFailed));
  }

  private openPage(reply: ZPayApiResult<{ issuccess?: boolean; payload?: string; message?: string }>, otherwise: string): Outcome {
    if (!reply.ok) return notBegun(reply);
    const { issuccess, payload } = reply.data;
    return issuccess && payload ? this.atPage(payload) : refused(reasonOf(reply.data, otherwise));
  }

  private async beginWithCard(): Promise<Outcome> {
    const { card, account, amount } = this;
    const payment = { amount: amount.taka, linkedAccountEnabled: this.choice?.way.linkedAccountEnabled ?? false, brand: this.keyword };
    const reply = await (card ? AddMoneyRepo.fromCard(card, payment) : AddMoneyRepo.fromLinkedCard(account?.id ?? "", payment));
    if (!reply.ok) return notBegun(reply, refused(addMoneyFailed));
    const { issuccess, payload } = reply.data;
    const { serviceProvider, pgwUrl, otpUrl } = payload ?? {};
    if (!issuccess || !pgwUrl) return refused(reasonOf(reply.data, addMoneyFailed));
    return this.atPage(pgwUrl, serviceProvider === "bbplc" ? otpUrl : undefined);
  }

  private atPage(address: string, coveredUntil?: string): Outcome {
    const title = `Add money from ${this.gatewayName}`;
    return atGateway({ title, address, coveredUntil, readResult: readGatewayEnd }, (_, asked) => fetchDeposit(asked!, this.receipt));
  }

  private receipt(transactionId = ""): Outcome {
    return done(<AddMoneySuccessScreen visit={this} transactionId={transactionId} />, transactionId);
  }
}
