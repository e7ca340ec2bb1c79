import { wait } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { lookUndisturbed, undisturbed } from "toolkit/unfinished.ts";
import { observeState } from "toolkit/view_state.ts";
import { isAwaited } from "../../deeds/payments.ts";
import { noAnswer } from "../../repository/answer_of.ts";
import type { Failure } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { type EarlierPayments, earlierPayments, tellArrived } from "./earlier_payments.ts";
import type { Confirmed, OrderPayment } from "./order_payment.ts";
import { logBill } from "./payment_events.ts";

/**
 * What the payment page does now. It decides what is shown, and what a tap or a way back may do:
 *
 *     loading    nothing can be shown yet
 *     ready      something can be ordered or paid. The bill may be read anew meanwhile: a tap waits for it
 *     acting     orders or pays: nobody may leave, and taps are dropped
 *     reading    finds out what has come of it
 *     unclear    nobody can say whether an earlier payment was made
 *     failed, offline
 */
type PageState = "loading" | "ready" | "reading" | "acting" | "unclear" | "failed" | "offline";

const shownAs: Record<PageState, ScreenStates> = {
  loading: ScreenStates.LOADING_START,
  ready: ScreenStates.HAS_DATA,
  reading: ScreenStates.HAS_DATA,
  acting: ScreenStates.HAS_DATA,
  unclear: ScreenStates.ON_ERROR,
  failed: ScreenStates.ON_ERROR,
  offline: ScreenStates.NO_INTERNET,
};

/** What a look at the bill, and at the payments before, has found. */
export interface Reading {
  state: PageState;
  earlier: EarlierPayments;
}

/** Reads what the page shows, and lets the customer act on it, one at a time. */
export class PaymentPage {
  state: PageState = "loading";
  /** For the customer, when only a wallet that they aren't signed in to knows of a payment before. */
  walletToAsk: string | undefined = undefined;
  private readonly payment: OrderPayment;
  /** While the bill is read anew. */
  private reading: Promise<Reading> | undefined = undefined;
  /** Nothing that moves money has been sent, and nobody waits for it any more. */
  private hasTurnedBack = false;

  constructor(payment: OrderPayment) {
    this.payment = payment;
    observeState(this);
  }

  /** Only with `HAS_DATA` can anything be paid. */
  get screenState(): ScreenStates {
    return shownAs[this.state];
  }

  /** Loads everything. */
  async load(): Promise<void> {
    const wasUnclear = this.state === "unclear";
    this.state = "loading";
    this.state = await this.loadAll({ wasUnclear });
  }

  private async loadAll({ wasUnclear }: { wasUnclear: boolean }): Promise<PageState> {
    const methods = await this.payment.loadMethods();
    if (!methods.ok) {
      const state = await this.fail(methods);
      // Nobody knows more than before: the warning stays.
      return wasUnclear ? "unclear" : state;
    }
    await wait(500);
    if (!this.payment.beforeOrderPlace) return (await this.read()).state;
    this.payment.offerMethods();
    return "ready";
  }

  /** Something may have been paid, added or cancelled meanwhile, or the network is back. Nobody waits for it, unless they have acted. */
  async refresh({ hasActed = false } = {}): Promise<void> {
    if (this.state === "failed" || this.state === "offline") return this.load();
    // What a payment has come to is told where the customer sees it.
    if ((this.state !== "ready" && this.state !== "unclear") || !this.payment.context.isSeen) return;
    if (!hasActed) void this.payment.refreshCredit();
    if (this.payment.beforeOrderPlace) return;
    if (hasActed && this.state === "ready") this.state = "reading";
    const before = this.state;
    if (!hasActed && this.reading) {
      // Its answer may be older than what has changed just now.
      await this.reading;
      if (this.state !== before || !this.payment.context.isSeen) return;
    }
    const { state } = await this.look();
    // A tap may have waited for it. What can't be read leaves the page as it is, unless somebody waits: paying looks again.
    if (this.state === before && (hasActed || state === "ready")) this.state = state;
  }

  /** One at a time. What the customer has turned back from changes nothing any more. */
  private look(): Promise<Reading> {
    if (this.reading) return this.reading;
    const isWanted = () => this.reading === reading;
    const reading: Promise<Reading> = this.read(isWanted).finally(() => isWanted() && (this.reading = undefined));
    return (this.reading = reading);
  }

  /**
   * Finds out how the payments before stand, and reads the bill. Tells of a payment that has arrived. As long as either is
   * unknown, nothing more can be paid without the customer's word.
   */
  private read(isWanted = () => true): Promise<Reading> {
    return lookUndisturbed(() => this.readNow(isWanted));
  }

  private async readNow(isWanted: () => boolean): Promise<Reading> {
    const { payment } = this;
    const earlier = await earlierPayments(payment.jobIds);
    const { arrived, unknown, open, walletToAsk } = earlier;
    this.walletToAsk = walletToAsk;
    // After a yes it is only the bill that isn't known.
    if (!arrived.length && unknown.length) return { state: unknown.every(({ yes }) => yes) ? await this.fail(noAnswer) : "unclear", earlier };
    const before = payment.bill;
    const reply = await payment.repository.getBillAndUnpaid(payment);
    if (!isWanted()) return { state: this.state, earlier };
    if (!reply.ok) return { state: await this.fail(reply), earlier };
    if (payment.leaveOutCancelled(reply.data.bill)) return this.readNow(isWanted);
    ({ bill: payment.bill, unpaid: payment.unpaid } = reply.data);
    payment.isAwaited = open.some(isAwaited);
    if (before.due === undefined) logBill(payment);
    if (arrived.length) await tellArrived(payment, earlier, before);
    payment.offerMethods();
    return { state: "ready", earlier };
  }

  private async fail({ message }: Failure): Promise<PageState> {
    // A page that stays as it is has nothing to say.
    if (this.state !== "ready" && this.state !== "unclear") this.tell(message);
    return (await Network.instance.checkNetwork()) ? "failed" : "offline";
  }

  tell(message: string): void {
    if (!this.payment.context.mounted) return;
    toast.dismiss();
    toast.show(message);
  }

  /**
   * Orders or pays, one at a time, under a loader that nobody leaves. Afterwards the page shows what is due now. A tap that comes
   * while the bill is read anew waits for it, and hears what was found.
   */
  async act(action: (found: Reading | undefined) => Promise<unknown>): Promise<void> {
    const { context } = this.payment;
    if ((this.state !== "ready" && this.state !== "reading") || !context.mounted) return;
    this.state = "acting";
    this.hasTurnedBack = false;
    const actOnFound = async () => {
      const found = this.reading && (await this.unlessLeft(this.look));
      if (!this.hasTurnedBack) await action(found);
    };
    try {
      await undisturbed(() => context.navigator.whileLoading("Please wait...", actOnFound), context);
    } finally {
      if (this.state === "acting") this.state = "ready";
    }
    await this.refresh({ hasActed: !this.hasTurnedBack });
  }

  /** As long as nothing that moves money has been sent, the customer may turn back. */
  async unlessLeft<T>(work: () => Promise<T>): Promise<T | undefined> {
    const answer = await this.payment.context.navigator.unlessLeft(work);
    this.hasTurnedBack = answer === undefined;
    if (this.hasTurnedBack) this.reading = undefined;
    return answer;
  }

  /** Finds out what has changed since the tap. Nothing when the customer turns back. */
  async lookAnew({ credit }: Confirmed): Promise<Reading | undefined> {
    const [reading] = (await this.unlessLeft(() => Promise.all([this.look(), credit !== undefined && this.payment.refreshCredit()]))) ?? [];
    return reading;
  }
}
