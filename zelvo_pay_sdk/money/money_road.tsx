import type { ReactNode } from "react";
import { soon } from "toolkit/ask_again.ts";
import type { Entry, EntryOptions } from "toolkit/navigator.ts";
import { finish, undisturbed } from "toolkit/unfinished.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { find } from "../global_binding/shared.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader, type LoaderTexts } from "../global_widget/bottom_sheet_loader.tsx";
import { WaitingPicture } from "../global_widget/pictures.tsx";
import { BalanceController } from "../screens/get_balance/balance_controller.ts";
import { returnToWalletHome } from "../utils/navigation_util.tsx";
import { PaymentWebView } from "./gateway_page.tsx";
import { begin, linesSoFar, note, type OpenMove, type Purpose } from "./open_moves.ts";
import { type Checked, notNoted, type Outcome, type Refused, refused, unknown } from "./outcome.ts";
import { type PinCheck, PinMisses, pinNotChecked } from "./pin_check.ts";
import { chargeNotChecked } from "./read_charge.ts";
import { mayMoveAgain, tellWhatBecameOf } from "./unanswered.tsx";

/** All that one kind of payment has of its own. */
export interface MoneyWay<Charge> {
  /** Left out where the service checks the PIN together with the charge or with the payment itself. */
  pinCheck?: PinCheck;
  /** Wrong PINs that are counted on beyond this road. */
  misses?: PinMisses;
  /** Asks for the charge and the limits. What it passes with is the road's `charge`. */
  checkCharge(pin: string): Promise<Checked<Charge>>;
  /** The page that shows the figures over a slide: a `ReviewPage`. */
  review: ReactNode;
  /** What money is to move. Nothing where none does. */
  purpose?(): Purpose | undefined | Promise<Purpose | undefined>;
  /** Asked right before the money is: a text says why it may not go. */
  mayGo?(): Promise<string | undefined>;
  /** Asked whenever the customer comes back to a gateway's page: with true, it closes. */
  isOutdated?(): Promise<boolean>;
  /** Asks for the money. Called once for each completed slide. `asked` is what the phone has written down of the payment. */
  move(pin: string, asked: OpenMove | undefined): Promise<Outcome>;
  /** The PIN is typed anew after a refused charge as well. By itself so without a `pinCheck`: the charge is refused for a wrong PIN, too. */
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
  private readonly misses: PinMisses;
  private review: Entry | undefined = undefined;
  private before: Promise<OpenMove["before"]> = Promise.resolve(undefined);
  private asked: OpenMove | undefined = undefined;
  private isBusy = false;
  private isOver = false;

  /** `journey` is the context of the first screen: when that one goes, so does the road. */
  constructor(journey: ViewContext, way: MoneyWay<Charge>) {
    this.journey = journey;
    this.way = way;
    this.misses = way.misses ?? new PinMisses();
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
    this.readHistory();
    // Nothing moves yet: whoever turns back may ask again.
    const checked = await this.journey.whileReading(loader, () => this.check(this.pin));
    if (checked.is === "refused") return this.tell(checked);
    this.charge = checked.charge;
    const { entry, closed } = this.journey.navigator.open("page", this.way.review);
    this.review = entry;
    // Whoever comes back from the review types the PIN anew.
    void closed.then(() => (this.pin = ""));
  }

  /** Reads what the history holds before the payment, whose own line will be a new one. Nobody waits for the answer. */
  private readHistory(): void {
    this.before = linesSoFar();
  }

  /** What a completed slide does. Ends when the slide may go back. */
  async confirm(): Promise<void> {
    if (this.isBusy || this.isOver || !this.isReviewed) return;
    this.isBusy = true;
    const { pin } = this;
    await undisturbed(async () => {
      const purpose = await this.way.purpose?.();
      const mayMove = !purpose || (await mayMoveAgain(this.journey, purpose));
      // Who has gone back meanwhile doesn't want to pay any more.
      const outcome = mayMove && this.isReviewed ? await this.ask(() => this.send(pin)) : undefined;
      if (outcome) await this.arrive(outcome);
    }, this.journey);
    this.isBusy = false;
  }

  /** Gives nothing when the customer goes back while `mayGo` is being asked: no money has been asked for by then. */
  private async send(pin: string): Promise<Outcome | undefined> {
    const look = async () => ({ objection: await this.way.mayGo?.() });
    const looked = await this.journey.navigator.unlessLeft(look);
    if (!looked) return undefined;
    if (looked.objection) return refused(looked.objection, { title: "Nothing was paid", leadsTo: "home" });
    const before = await soon(this.before);
    // Asked anew: an earlier payment that was found just now may leave nothing to move.
    const purpose = await this.way.purpose?.();
    this.asked = purpose && (await begin(purpose, before).catch(() => undefined));
    return purpose && !this.asked ? notNoted : this.way.move(pin, this.asked);
  }

  private async check(pin: string): Promise<Checked<Charge>> {
    try {
      const { pinCheck, emptiesPin = !pinCheck } = this.way;
      const miss = pinCheck && (await this.misses.check(pinCheck, pin));
      const checked = miss ?? (await this.way.checkCharge(pin));
      const isToBlame = checked.is === "refused" && (miss || emptiesPin) && ![pinNotChecked, chargeNotChecked.message].includes(checked.message);
      // Meanwhile another one may have been typed.
      if (isToBlame && pin === this.pin) this.pin = "";
      return checked;
    } catch (error) {
      console.warn("The check before a payment failed:", String(error));
      return refused("An error occurred.");
    }
  }

  private ask<T>(step: () => Promise<T>): Promise<T | Outcome> {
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

  private async arrive(outcome: Outcome, { wasAtGateway = false } = {}): Promise<void> {
    const { asked, journey } = this;
    // The order's page finds out the rest.
    if (asked?.order && ["unknown", "pending", "under process"].includes(outcome.is)) return this.leave();
    switch (outcome.is) {
      case "refused":
        await this.nothingMoved();
        return this.tell(outcome);
      case "at a gateway": {
        const result = await journey.push(<PaymentWebView {...outcome.page} isOutdated={this.way.isOutdated} ifNeverLoaded={neverLoaded} />);
        if (result === neverLoaded) return this.nothingMoved();
        // Whoever leaves the page may have paid there all the same.
        if (result === undefined) return this.arrive(unknown, { wasAtGateway: true });
        if (asked) this.asked = await note(asked, { gatewayEnd: result });
        return this.arrive(await this.ask(() => outcome.settle(result, this.asked)), { wasAtGateway: true });
      }
      case "done":
        await this.hasHeard("done", outcome.line);
        return outcome.next ? this.goOn(outcome.next) : this.showReceipt(outcome.receipt);
      case "pending":
        await this.hasHeard("pending", outcome.line);
        if (!outcome.receipt) await CustomAlertPopUp.showSuccessPopUp();
        return this.showReceipt(outcome.receipt);
      case "under process":
        await this.hasHeard("pending", outcome.line);
        await CustomAlertPopUp.errorAlert(outcome.message || "TRANSACTION Under Process", stillOpen);
        return this.leave();
      case "unknown":
        if (asked) return this.findOut(asked, wasAtGateway);
        this.end();
        await CustomAlertPopUp.errorAlert(noAnswer, stillOpen);
        return this.leave();
    }
  }

  /** Should the payment end otherwise after all, the customer is told that, too. */
  private async hasHeard(heard: OpenMove["heard"], line: OpenMove["line"]): Promise<void> {
    this.end();
    if (this.asked && !this.asked.order) await note(this.asked, line ? { heard, line } : { heard });
  }

  private showReceipt(receipt: ReactNode): void {
    if (receipt) this.goOn(receipt, { name: "walletReceipt" });
    else this.leave();
  }

  private goOn(page: ReactNode, options?: EntryOptions): void {
    find(BalanceController).moneyHasMoved();
    this.journey.navigator.open("page", page, options);
  }

  private async findOut(asked: OpenMove, wasAtGateway: boolean): Promise<void> {
    const { is, goOn } = await tellWhatBecameOf(this.journey, asked, { wasAtGateway });
    // What a linked account has paid would be paid again.
    if (is === "not gone" && !asked.fill) return this.readHistory();
    this.leave(goOn);
  }

  /** The slide may be tried again. */
  private async nothingMoved(): Promise<void> {
    if (this.asked) await finish(this.asked);
    this.asked = undefined;
    this.readHistory();
  }

  private async tell({ message, title, leadsTo }: Refused): Promise<void> {
    await CustomAlertPopUp.errorAlert(message, { title, mustAnswer: leadsTo !== undefined });
    if (leadsTo === "pin") this.backToPin();
    else if (leadsTo) this.leave(leadsTo);
  }

  backToPin(): void {
    this.journey.navigator.close(this.review);
  }

  private leave(to: "home" | (() => void) = "home"): void {
    this.end();
    find(BalanceController).moneyHasMoved();
    if (to !== "home") to();
    else if (this.way.leave) this.way.leave();
    else returnToWalletHome();
  }

  private end(): void {
    this.isOver = true;
    this.pin = "";
  }
}

const neverLoaded = Symbol("never loaded");

/** Red would say that the money hasn't moved. */
const stillOpen = { title: "Something went wrong", mustAnswer: true, picture: <WaitingPicture /> };
const noAnswer = "We could not find out whether your money has moved. Please look at your history before you try again.";
