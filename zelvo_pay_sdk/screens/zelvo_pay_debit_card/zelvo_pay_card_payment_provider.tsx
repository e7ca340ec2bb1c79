/*
 * Takes a PIN through the charge check, the payment of the fee, the application and the request
 * for a code, with MoneyRoad driving the first steps through the callbacks given to it. The record
 * behind paidFee ties the attempts together: it is kept once the payment has an id and dropped
 * once the application is known to have arrived. An attempt that finds it skips the payment and
 * applies with the id stored there.
 */
import { whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { clock } from "toolkit/clock.ts";
import { formatDate } from "toolkit/dates.ts";
import { FlavourConfig } from "toolkit/flavour.ts";
import { realText } from "toolkit/model.ts";
import { standSoon } from "toolkit/unfinished.ts";
import { observeState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { MoneyRoad } from "../../money/money_road.tsx";
import type { OpenMove } from "../../money/open_moves.ts";
import { type Checked, type Outcome, outcomeOf, passed, refused, type Refused, unknown } from "../../money/outcome.ts";
import { chargeNotChecked } from "../../money/read_charge.ts";
import { getCardOnboardingBody } from "./card_application.ts";
import { feeOf, forgetFee, isWithBank, keepFee, onlyCodeIsLeft, paidFee, withWordOfFee } from "./card_fee.tsx";
import { ZelvoPayCardOtpVerificationScreen } from "./otp_verification_screen.tsx";
import { PaymentConfirm } from "./payment_confirm.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";
import { ZelvoPayCardRepository } from "./zelvo_pay_card_repository.ts";

/** Pays the yearly fee, sends the application with it, and has the bank send its code. */
export class ZelvoPayCardPaymentProvider implements ViewState {
  /** The charge on top, as the check gave it. */
  readonly road: MoneyRoad<string>;
  /** An earlier attempt has paid it, and its application failed. */
  isFeePaid = false;
  private readonly card: ZelvoPayCardProvider;

  constructor(context: ViewContext, card: ZelvoPayCardProvider) {
    this.card = card;
    this.road = new MoneyRoad(context, {
      checking: { title: "Please Wait", message: "Processing your request..." },
      checkCharge: (pin) => this.amlCall(pin),
      review: <PaymentConfirm payment={this} />,
      moving: {},
      // No purpose when a fee is already on record. payAndApply depends on this: without an open
      // move it reads the record and takes for granted that there is one. Otherwise the total is
      // cut to whole units, so 580.75 is looked up as 580.
      purpose: async () => ((await paidFee()) ? undefined : feeOf(Math.trunc(this.totalAmount))),
      move: (pin, asked) => this.payAndApply(pin, asked),
    });
    observeState(this);
  }

  async initState(): Promise<void> {
    this.isFeePaid = (await paidFee()) !== undefined;
  }

  /** What is still to be paid of it. */
  get fee(): number {
    return this.isFeePaid ? 0 : this.card.annualCharge;
  }

  get totalAmount(): number {
    // The charge is text, so without Number the plus would join instead of add: 575 and "5.75"
    // make 580.75. Before the check there is no charge and the fee stands alone.
    return this.fee + Number(this.road.charge ?? 0);
  }

  private async amlCall(pin: string): Promise<Checked<string>> {
    // Who has paid may have nothing left to pay with.
    if (this.isFeePaid) return passed("0.0");
    const reply = await GlobalRepository.getAml({
      msisdn: await SharedPrefsHelper.getMsisdn(),
      destinationMsisdn: FlavourConfig.text("cardFeeWallet"),
      referenceId: "",
      keyword: "SUBPT",
      amount: realText(this.fee),
      pin,
      tellsRelease: true,
    });
    // No answer to the check is kept apart from a refusal, which carries the service's own
    // message.
    if (!reply.ok) return chargeNotChecked;
    if (!reply.data.issuccess) return refused(reply.data.message || "An error occurred. Please try again.");
    const { ChargeAmount: charge, ResponseCode: code, ResponseDescription: reason } = reply.data.payload?.data ?? {};
    // Whatever else is wrong, the payment says.
    if (code === wrongPin) return refused(reason || "Pin verification error");
    // A reply that names no charge counts as a charge of zero.
    return passed(charge === undefined ? "0" : realText(charge));
  }

  /**
   * The order matters: the application needs the id of the payment, and the code is asked for only
   * once the application is there. Each early return before forgetFee leaves the fee on record for
   * the next attempt.
   */
  private async payAndApply(pin: string, asked: OpenMove | undefined): Promise<Outcome> {
    const wallet = await SharedPrefsHelper.getMsisdn();
    const paid = asked ? await this.subscribeForCardChargesAnnually(wallet, pin, asked) : { id: (await paidFee())!.paidAs };
    // Only an Outcome has "is"; a payment that went through has just its id.
    if ("is" in paid) return paid;
    // Emptied before applying, so that whatever is there after the new reading below is fresh.
    // With the old data left in place, a reading without an answer would look like news.
    this.card.forgetApplicationStatus();
    const reply = await ZelvoPayCardRepository.applyForCard(getCardOnboardingBody(this.card.gathered(wallet), paid.id));
    const answer = reply.ok ? reply.data : {};
    if (!answer.issuccess) {
      // It may have arrived though its answer was lost.
      await soon(this.card.setApplicationStatus());
      // Three cases after the reading. No data: nobody knows whether it arrived. Data without a
      // status: it did not, and the customer is told about the fee. Data with a status: it arrived
      // after all, and the steps go on as after a success.
      if (!this.card.applicationData) return failed(whyNot(reply, unclear));
      if (!this.card.applicationStatus) {
        return failed(await withWordOfFee(answer.message || "Failed to apply for card. Please try again."));
      }
    }
    await forgetFee();
    const problem = await this.card.generateOtp("Failed to generate OTP. Please try again.");
    // The application is with the bank by now, so a missing code leads to the status and not to
    // another attempt at paying.
    if (problem) return refused(`${problem}\n${onlyCodeIsLeft}`, { title: isWithBank, leadsTo: this.card.trackStatus });
    return { is: "done", next: <ZelvoPayCardOtpVerificationScreen card={this.card} /> };
  }

  /** Gives the id of the payment. */
  private async subscribeForCardChargesAnnually(wallet: string, pin: string, asked: OpenMove): Promise<{ id: string } | Outcome> {
    const startDate = clock.now();
    // A fixed 365 days, not a calendar year: 1 March 2023 gives 29 February 2024. The time of day
    // is dropped when both dates are written out.
    const endDate = new Date(startDate.getTime() + 365 * 86_400_000);
    const reply = await ZelvoPayCardRepository.subscriptionTransaction({
      source: wallet,
      pin,
      amount: asked.amount,
      serviceName: "subscription",
      purpose: "Zelvo Card Onboarding",
      userId: await SharedPrefsHelper.getUserid(),
      userType: "Customer",
      startDate: formatDate(startDate, "yyyy-MM-dd 12:00:00"),
      endDate: formatDate(endDate, "yyyy-MM-dd 12:00:00"),
      paymentMethod: "zPayWallet",
    });
    // False or undefined unless the reply is a success with an id, so a success without one takes
    // the doubtful way below.
    const id = reply.ok && reply.data.issuccess && reply.data.data?.id;
    if (id) {
      // The application goes with it at once, so it may go on without.
      await keepFee(asked, id).catch(() => {});
      return { id };
    }
    // Another slide would send the same PIN.
    const refusal = refused((reply.ok && reply.data.message) || "We Couldn't find your subscription. Please try again.", { leadsTo: "pin" });
    // A success without an id must not count as refused, since the money may have gone.
    const outcome = await outcomeOf(reply, ({ issuccess }) => (issuccess ? unknown : refusal), refusal);
    if (outcome.is === "refused") return outcome;
    // The history may have it already.
    await standSoon(asked);
    // Only a recorded payment lets the application go on. Without one the outcome stays unknown,
    // and nothing is sent to the bank.
    const found = await paidFee();
    return found ? { id: found.paidAs } : unknown;
  }
}

const wrongPin = 102;
const unclear = "We don't know yet whether the bank has your application. The card's page will tell, and the fee won't be taken twice.";

/** Behind the payment. The way leads home, and the next attempt goes with the same fee. */
const failed = (message: string): Refused => refused(message, { title: "Something went wrong", leadsTo: "home" });
