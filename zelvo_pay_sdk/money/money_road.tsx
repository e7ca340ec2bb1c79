import type { ReactNode } from "react";
import type { Entry } from "toolkit/navigator.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader, type LoaderTexts } from "../global_widget/bottom_sheet_loader.tsx";
import { WaitingPicture } from "../global_widget/pictures.tsx";
import { returnToWalletHome } from "../utils/navigation_util.tsx";
import { PaymentWebView } from "./gateway_page.tsx";
import { forget, hasMoved, type OpenMove, type Purpose, remember } from "./open_moves.ts";
import { type Checked, type Outcome, type Refused, refused, unknown } from "./outcome.ts";
import { type PinCheck, PinMisses, pinNotChecked } from "./pin_check.ts";
import { refreshAfterPayment } from "./refresh_after_payment.ts";
import { mayMoveAgain, tellWhatBecameOf } from "./unanswered.tsx";

/** All that one kind of payment has of its own. */
export interface MoneyWay<Charge> {
  /** Left out where the service checks the PIN together with the charge or with the payment itself. */
  pinCheck?: PinCheck;
  /** Asks for the charge and the limits. What it passes with is the road's `charge`. */
  checkCharge(pin: string): Promise<Checked<Charge>>;
  /** The page that shows the figures over a slide: a `ReviewPage`. */
  review: ReactNode;
  /** What money is to move. Left out where a visit sees to it by itself that nothing moves twice. */
  purpose?(): Purpose | undefined;
  /** Asks for the money to move. Called once for each completed slide. */
  move(pin: string): Promise<Outcome>;
  /** The PIN is typed anew not only after a wrong one, but after a refused charge as well. */
  emptiesPin?: boolean;
  /** Shown while PIN and charge are checked. */
  checking?: LoaderTexts;
  /** Shown while the money moves. */
  moving?: LoaderTexts;
  /** Where the road ends, when that is not the wallet's home. */
  leave?(): void;
}

/**
 * The way that all money takes: PIN, charge, review, slide, the call, the outcome. Money moves under a
 * loader that lets nothing through. The phone remembers what it has asked for until the end is known: an answer that
 * never came is looked up in the history, and the same money doesn't move again without the customer's word.
 *
 * A feature makes a road when its first screen opens and says what differs. Its PIN step draws a `PinBox` and runs
 * `goToReview`; the rest follows.
 */
export class MoneyRoad<Charge> {
  pin = "";
  /** What the last passed check said. */
  charge: Charge | undefined = undefined;
  private readonly journey: ViewContext;
  private readonly way: MoneyWay<Charge>;
  private readonly misses = new PinMisses();
  private review: Entry | undefined = undefined;
  private isBusy = false;
  private isOver = false;

  /** `journey` is the context of the first screen: when that one goes, so does the road. */
  constructor(journey: ViewContext, way: MoneyWay<Charge>) {
    this.journey = journey;
    this.way = way;
    journey.whenGone(() => this.end());
    observeState(this);
  }

  get isPinComplete(): boolean {
    return this.pin.length === 6;
  }

  private get isReviewed(): boolean {
    return this.review !== undefined && this.journey.navigator.isOpen(this.review);
  }

  setPin(pin: string): void {
    this.pin = pin;
  }

  async goToReview(): Promise<void> {
    const isChecking = this.journey.navigator.top?.kind === "loader";
    if (!this.isPinComplete || this.isReviewed || this.isOver || isChecking) return;
    const loader = <BottomSheetLoader {...(this.way.checking ?? { title: "Validating PIN..." })} />;
    // Nothing moves yet: whoever turns back may ask again.
    const checked = await this.journey.whileReading(loader, () => this.check(this.pin));
    if (checked.is === "refused") return this.tell(checked);
    this.charge = checked.charge;
    const { entry, closed } = this.journey.navigator.open("page", this.way.review);
    this.review = entry;
    // Whoever comes back from the review types the PIN anew.
    void closed.then(() => (this.pin = ""));
  }

  /** What a completed slide does. Ends when the slide may go back. */
  async confirm(): Promise<void> {
    if (this.isBusy || this.isOver || !this.isReviewed) return;
    this.isBusy = true;
    const purpose = this.way.purpose?.();
    if (!purpose || (await mayMoveAgain(this.journey, purpose))) await this.send(purpose);
    this.isBusy = false;
  }

  private async send(purpose: Purpose | undefined): Promise<void> {
    const move = purpose && (await remember(purpose));
    // What the phone can't remember it doesn't begin.
    if (purpose && !move) return this.tell(refused("An error occurred."));
    await this.arrive(await this.ask(() => this.way.move(this.pin)), move);
  }

  private async check(pin: string): Promise<Checked<Charge>> {
    try {
      const { pinCheck, emptiesPin } = this.way;
      const miss = pinCheck && (await this.misses.check(pinCheck, pin));
      const checked = miss ?? (await this.way.checkCharge(pin));
      const isToBlame = miss ? miss.message !== pinNotChecked : emptiesPin && checked.is === "refused";
      // Meanwhile another one may have been typed.
      if (isToBlame && pin === this.pin) this.pin = "";
      return checked;
    } catch (error) {
      console.warn("The check before a payment failed:", String(error));
      return refused("An error occurred.");
    }
  }

  private ask(step: () => Promise<Outcome>): Promise<Outcome> {
    const loader = <BottomSheetLoader {...(this.way.moving ?? { title: "Please Wait", message: "Processing your request..." })} />;
    return this.journey.whileLoading(loader, async () => {
      try {
        return await step();
      } catch (error) {
        console.warn("A payment was left without an answer:", String(error));
        return unknown;
      }
    });
  }

  private async arrive(outcome: Outcome, move: OpenMove | undefined): Promise<void> {
    if (move && outcome.is === "done") await hasMoved(move);
    if (move && outcome.is === "refused") await forget(move);
    switch (outcome.is) {
      case "refused":
        return this.tell(outcome);
      case "at a gateway": {
        const result = await this.journey.push(<PaymentWebView {...outcome.page} />);
        if (result !== undefined) return this.arrive(await this.ask(() => outcome.settle(result)), move);
        // Whoever leaves the page may have paid there all the same.
        return move ? this.arrive(unknown, move) : this.leave();
      }
      case "done":
        this.end();
        refreshAfterPayment();
        if (!outcome.receipt) return this.leave();
        return void this.journey.navigator.open("page", outcome.receipt);
      case "pending":
        this.end();
        await CustomAlertPopUp.showSuccessPopUp();
        return this.leave();
      case "under process":
        this.end();
        await CustomAlertPopUp.errorAlert(outcome.message || "TRANSACTION Under Process", stillOpen);
        return this.leave();
      case "unknown": {
        if (!move) {
          this.end();
          await CustomAlertPopUp.errorAlert(noAnswer, stillOpen);
          return this.leave();
        }
        const hasGone = await tellWhatBecameOf(this.journey, move);
        if (hasGone === false) return;
        if (hasGone) refreshAfterPayment();
        this.leave();
      }
    }
  }

  private async tell({ message, title, leadsTo }: Refused): Promise<void> {
    await CustomAlertPopUp.errorAlert(message, { title, mustAnswer: leadsTo !== undefined });
    if (leadsTo === "home") this.leave();
    if (leadsTo === "pin") this.backToPin();
  }

  backToPin(): void {
    this.journey.navigator.close(this.review);
  }

  private leave(): void {
    this.end();
    if (this.way.leave) this.way.leave();
    else returnToWalletHome();
  }

  private end(): void {
    this.isOver = true;
    this.pin = "";
  }
}

/** Red would say that the money hasn't moved. */
const stillOpen = { title: "Something went wrong", mustAnswer: true, picture: <WaitingPicture /> };
const noAnswer = "We could not find out whether your money has moved. Please look at your history before you try again.";
