import { toNonNullDouble } from "toolkit/model.ts";
import { observeState } from "toolkit/view_state.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";

/** The signed-in customer's balance: `find(BalanceController)`. */
export class BalanceController implements Shared {
  /** Without a currency sign; "" until it is known. */
  balance = "";
  rewardPoint = "";
  /** False from the moment that a new balance is asked for until it is there. */
  isFresh = false;
  /** The last question got no answer: the balance may be another one by now. */
  hasFailed = false;
  private lastCall = 0;

  constructor() {
    observeState(this);
  }

  /** As a number; nothing as long as nobody knows it, or after a change that couldn't be read. */
  get taka(): number | undefined {
    return this.balance && !this.hasFailed ? toNonNullDouble(this.balance) : undefined;
  }

  /** True when it is fresh now. A failed call leaves the last known balance. */
  async getBalance(): Promise<boolean> {
    const mine = ++this.lastCall;
    this.isFresh = false;
    const reply = await GlobalRepository.getBalance();
    if (mine !== this.lastCall) return reply.ok;
    this.isFresh = reply.ok;
    this.hasFailed = !reply.ok;
    if (!reply.ok) return false;
    this.balance = String(reply.data.Amount ?? 0);
    this.rewardPoint = String(reply.data.Current_Year_Reward_Point ?? 0);
    return true;
  }

  clear(): void {
    this.lastCall++;
    this.isFresh = this.hasFailed = false;
    this.balance = "";
    this.rewardPoint = "";
  }
}
