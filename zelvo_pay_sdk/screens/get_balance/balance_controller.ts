import { toNonNullDouble } from "toolkit/model.ts";
import { somethingChanged } from "toolkit/moments.ts";
import { observeState } from "toolkit/view_state.ts";
import { leaveIfSignedOut } from "../../global/signed_out.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";

/** The signed-in customer's balance: `find(BalanceController)`. */
export class BalanceController implements Shared {
  /** Without a currency sign; "" until it is known. */
  balance = "";
  rewardPoint = "";
  /** False once money has moved, until the new balance is there. */
  isFresh = false;
  /** The last question got no answer: the balance may be another one by now. */
  hasFailed = false;
  private lastCall = 0;
  private lastAnswered = 0;

  constructor() {
    observeState(this);
  }

  /** As a number; nothing as long as nobody knows it. One that may be old refuses no payment. */
  get taka(): number | undefined {
    return this.balance && !this.hasFailed ? toNonNullDouble(this.balance) : undefined;
  }

  /** To be said where it is shown: it couldn't be read since money has moved, or at all. */
  get isMissing(): boolean {
    return this.hasFailed && !this.isFresh;
  }

  /** Gives whether it is known now. A failed call leaves the last known balance. */
  async getBalance(): Promise<boolean> {
    const mine = ++this.lastCall;
    const reply = await GlobalRepository.getBalance();
    // What was asked for later is there already.
    if (mine < this.lastAnswered) return reply.ok;
    this.lastAnswered = mine;
    this.hasFailed = !reply.ok;
    if (!reply.ok) {
      void leaveIfSignedOut(reply.statusCode);
      return false;
    }
    this.isFresh = true;
    this.balance = String(reply.data.Amount ?? 0);
    this.rewardPoint = String(reply.data.Current_Year_Reward_Point ?? 0);
    return true;
  }

  /** Whatever the wallet's screens know is from before. */
  moneyHasMoved(): void {
    this.isFresh = false;
    this.dropAnswers();
    void this.getBalance();
    somethingChanged();
  }

  private dropAnswers(): void {
    this.lastAnswered = ++this.lastCall;
  }

  clear(): void {
    this.dropAnswers();
    this.isFresh = this.hasFailed = false;
    this.balance = "";
    this.rewardPoint = "";
  }
}
