import { whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { Loaded } from "toolkit/loaded.ts";
import { observeState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import type { IdCard } from "../../id_card/id_card_text.ts";
import { checkBack, checkFront, uploadImageApi } from "../../id_card/photographed_card.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { CommonImagePicker } from "../../global_widget/common_image_picker.tsx";
import { type Gathered, getResubmitBody } from "./card_application.ts";
import { documentOf, type DocumentName } from "./card_document.ts";
import { feeIsKept, forgetFee, forgetFeePaidBack, paidFee } from "./card_fee.tsx";
import type { ApplicationData, CardTransaction, ZelvoPayCard } from "./card_models.ts";
import {
  applicationStatusOf,
  cardStatusOf,
  type ZelvoPayCardApplicationStatus,
  type ZelvoPayCardStatus,
} from "./card_status.ts";
import { ChooseCardDesignScreen } from "./choose_card_design_screen.tsx";
import { DeliveryInformation } from "./delivery_information.tsx";
import { ZelvoPayCardOtpVerificationScreen } from "./otp_verification_screen.tsx";
import { PaymentDetailsScreen } from "./payment_details_screen.tsx";
import { PersonalInformationScreen } from "./personal_information_screen.tsx";
import { ZelvoPayCardDeliveryProvider } from "./zelvo_pay_card_delivery_provider.ts";
import { type NomineeDocumentName, ZelvoPayCardNomineeProvider } from "./zelvo_pay_card_nominee_provider.ts";
import { ZelvoPayCardPersonalInfoProvider } from "./zelvo_pay_card_personal_info_provider.ts";
import { ZelvoPayCardRepository } from "./zelvo_pay_card_repository.ts";

/** One visit to the debit card: the application as the service keeps it, and the steps of a new one. */
export class ZelvoPayCardProvider implements ViewState {
  /** Nothing until the service has said what it keeps; empty when that is nothing. */
  applicationData: ApplicationData | undefined = undefined;
  /** The first reading failed: whether there is an application is not known. */
  hasFailed = false;
  /** A later one failed: the application may have gone on since. */
  isOld = false;
  /** What is to be known of a fee that an earlier attempt has paid. */
  feeNote: string | undefined = undefined;
  /** The physical cards, each in one of its colours. Nothing until the catalogue has been loaded. */
  designCards: ZelvoPayCard[] | undefined = undefined;
  hasCatalogueFailed = false;
  selectedCard: ZelvoPayCard | undefined = undefined;
  otpReference = "";
  /** The latest. A page that shows more of them asks for more. */
  readonly transactions = new Loaded(() => this.readTransactions());
  private mostTransactions = 2;
  readonly personalInfo = new ZelvoPayCardPersonalInfoProvider();
  readonly nominee = new ZelvoPayCardNomineeProvider();
  readonly delivery = new ZelvoPayCardDeliveryProvider();
  readonly context: ViewContext;
  private lastReading = 0;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
    context.keepFresh(() => this.setApplicationStatus());
  }

  initState(): void {
    void this.setApplicationStatus();
  }

  /** Nothing while the customer has no application. */
  get applicationStatus(): ZelvoPayCardApplicationStatus | undefined {
    return this.applicationData && applicationStatusOf(this.applicationData);
  }

  get cardStatus(): ZelvoPayCardStatus | undefined {
    return this.applicationData && cardStatusOf(this.applicationData);
  }

  /** The bank has sent the application back, to be mended. */
  get isResubmission(): boolean {
    return this.applicationStatus === "bankSubmissionFailed";
  }

  /** Taka. */
  get annualCharge(): number {
    return this.selectedCard?.annualCharge ?? 0;
  }

  gathered(wallet: string): Gathered {
    const { selectedCard: card, personalInfo, nominee, delivery } = this;
    return { wallet, card, personalInfo, nominee, delivery };
  }

  /** A document of the application that has just been uploaded. */
  documentOf<Name extends DocumentName>(name: Name, address: string) {
    return documentOf(this.selectedCard, name, address);
  }

  /**
   * Reads the application as it is now. Without an answer the last one holds: a customer who has applied must not
   * be asked to apply, and pay, again.
   */
  async setApplicationStatus(): Promise<void> {
    const mine = ++this.lastReading;
    const application = await ZelvoPayCardRepository.getUserApplicationStatus();
    if (mine !== this.lastReading) return;
    this.hasFailed = !application && !this.applicationData;
    this.isOld = !application && !this.hasFailed;
    if (!application) return;
    this.applicationData = application;
    if (this.applicationStatus) return forgetFee();
    if (!this.designCards) await this.getAllCardInfo();
    await soon(forgetFeePaidBack());
    this.feeNote = (await paidFee()) && feeIsKept;
  }

  tryAgain(): void {
    this.hasFailed = false;
    void this.setApplicationStatus();
  }

  /** An application is on its way: until the service tells of it, the home must not offer another one. */
  forgetApplicationStatus(): void {
    this.applicationData = undefined;
  }

  async getAllCardInfo(): Promise<void> {
    this.hasCatalogueFailed = false;
    const reply = await ZelvoPayCardRepository.getAllCardInfo();
    // It may have been asked for twice: what has been chosen since stays.
    if (this.designCards) return;
    this.hasCatalogueFailed = !reply.ok || !reply.data.issuccess;
    if (!reply.ok || !reply.data.issuccess) return;
    this.designCards = designsOf(reply.data.data ?? []);
    this.selectedCard = this.appliedCard ?? this.designCards[0];
  }

  /** The card of the catalogue that the application is for, in its colour if there is such a one. */
  private get appliedCard(): ZelvoPayCard | undefined {
    const { cardInfoId, cardColorCode } = this.applicationData?.userInfo ?? {};
    const sameCard = this.designCards?.filter(({ id }) => id === cardInfoId) ?? [];
    return sameCard.find(({ cardColor }) => cardColor?.[0]?.value === cardColorCode) ?? sameCard[0];
  }

  selectCard(card: ZelvoPayCard | undefined): void {
    this.selectedCard = card;
  }

  chooseDesign(): void {
    void this.context.push(<ChooseCardDesignScreen card={this} />);
  }

  gotoPersonalInfoData(): void {
    if (!this.selectedCard) return void CustomAlertPopUp.errorAlert("Please Choose a card");
    this.personalInfo.prefill(find(ZPayGlobalController).userAppConfig, this.selectedCard);
    void this.context.push(<PersonalInformationScreen card={this} />);
  }

  /** Opens the steps once more, with what the refused application said. */
  async refillupAllData(): Promise<void> {
    await this.context.whileReading("Please Wait", this.getAllCardInfo);
    if (!this.designCards) return void CustomAlertPopUp.errorAlert("The cards couldn't be loaded. Please try again.");
    const { applicationData = {} } = this;
    const card = this.appliedCard ?? this.designCards[0];
    if (!card) {
      await CustomAlertPopUp.errorAlert("No cards available. Please try again later.", { mustAnswer: true });
      return returnToWalletHome();
    }
    this.selectedCard = card;
    this.personalInfo.refill(applicationData, find(ZPayGlobalController).userAppConfig, card);
    this.nominee.refill(applicationData, card);
    this.delivery.refill(applicationData);
    void this.context.push(<PersonalInformationScreen card={this} />);
  }

  /** Gives the address of a new signature once it is uploaded. */
  async chooseSignature(): Promise<string | undefined> {
    const photo = await CommonImagePicker.showImagePicker("Signature");
    return photo && uploadImageApi(this.context, photo, "The signature", "Failed to upload signature. Please try again.");
  }

  /** Reads an ID card before it is taken: the front says who the nominee is, the back must belong to it. */
  async addNomineePicture(name: NomineeDocumentName): Promise<void> {
    const photo = await CommonImagePicker.showImagePicker(name);
    if (!photo) return;
    const idCard = name === "Nominee NID Front" ? await this.readNominee(photo) : undefined;
    if (name === "Nominee NID Front" && !idCard) return;
    if (name === "Nominee NID Rear" && !(await checkBack(this.context, photo, this.nominee.idCard))) return;
    const address = await uploadImageApi(this.context, photo);
    // Name and picture change together. Until there is a picture, the back is held against what was read.
    if (idCard && (address || !this.nominee.documents[name])) this.nominee.setIdCard(idCard);
    if (address) this.nominee.setDocument(name, this.documentOf(name, address));
  }

  private async readNominee(photo: File): Promise<IdCard | undefined> {
    const idCard = await checkFront(this.context, photo);
    if (!idCard) return undefined;
    // An old card leaves out the year of birth, with which the wallet's number begins.
    if (find(ZPayGlobalController).userAppConfig.ID_Number?.endsWith(idCard.number)) {
      return void CustomAlertPopUp.errorAlert("You Cannot make yourself as nominee");
    }
    return idCard;
  }

  gotoDeliveryInformation(): void {
    // The present address may have changed since.
    if (this.delivery.sameAsPresentAddress) this.deliverToPresentAddress(true);
    void this.context.push(<DeliveryInformation card={this} />);
  }

  deliverToPresentAddress(isSame: boolean): void {
    this.delivery.toggleSameAsPresentAddress(isSame, this.personalInfo.addresses.values);
  }

  /** What the review ends with: the fee, or the mended application at once. */
  async submitRequest(): Promise<void> {
    if (!this.isResubmission) return void this.context.push(<PaymentDetailsScreen card={this} />);
    const answer = await this.context.whileLoading("Please Wait", async () => {
      const body = getResubmitBody(this.gathered(await SharedPrefsHelper.getMsisdn()), this.applicationData!);
      const reply = await ZelvoPayCardRepository.applyForCard(body);
      const read = reply.ok ? reply.data : { message: whyNot(reply, "") };
      if (!read.issuccess) await soon(this.setApplicationStatus());
      return read;
    });
    if (!answer.issuccess) {
      // It may have arrived though its answer was lost: then the home knows what is next.
      if (!this.isResubmission) return this.returnToCardHome();
      return void CustomAlertPopUp.errorAlert(answer.message || "Failed to resubmit application.");
    }
    await CustomAlertPopUp.successAlert("Application resubmitted successfully.", { mustAnswer: true });
    this.forgetApplicationStatus();
    await this.generateOtpAndGotoOtpVerificationScreen();
  }

  /** Has the bank send a code. Gives what went wrong. */
  async generateOtp(otherwise: string): Promise<string | undefined> {
    const reply = await ZelvoPayCardRepository.generateOtpForBankValidation();
    if (!reply.ok) return reply.message || otherwise;
    if (!reply.data.issuccess) return reply.data.message || otherwise;
    this.otpReference = reply.data.data?.ReferenceNum ?? "";
    return this.otpReference ? undefined : "OTP reference is not available.";
  }

  async generateOtpAndGotoOtpVerificationScreen(): Promise<void> {
    // The receipt says what the card costs, and the app may have been closed since it was chosen.
    if (!this.designCards) void this.getAllCardInfo();
    const problem = await this.context.whileLoading("Please Wait", () => this.generateOtp("An error occurred. Please try again."));
    if (problem) await CustomAlertPopUp.errorAlert(problem, { mustAnswer: true });
    // The steps are behind the customer either way: the application is with the bank.
    this.returnToCardHome();
    if (!problem) void this.context.push(<ZelvoPayCardOtpVerificationScreen card={this} />);
  }

  async getCardTransactionHistory(limit: number): Promise<void> {
    this.mostTransactions = limit;
    await this.transactions.load();
  }

  private async readTransactions(): Promise<CardTransaction[] | undefined> {
    const reply = await ZelvoPayCardRepository.getCardTransactionHistory(this.mostTransactions);
    return reply.ok && reply.data.issuccess ? (reply.data.data?.data ?? []) : undefined;
  }

  /** The application has gone a step on, and only the service can say what is next. */
  trackStatus(): void {
    this.forgetApplicationStatus();
    this.returnToCardHome();
  }

  returnToCardHome(): void {
    this.context.navigator.popUntil((entry) => entry === this.context.entry);
  }
}

function designsOf(cards: ZelvoPayCard[]): ZelvoPayCard[] {
  const physical = cards.filter(({ cardCategory }) => cardCategory?.some(({ label }) => label === "Physical"));
  return physical.flatMap((card) => (card.cardColor?.length ? card.cardColor.map((color) => ({ ...card, cardColor: [color] })) : [card]));
}
