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
  private lastCall = 0;

  constructor() {
    observeState(this);
  }

  /** As a number; nothing as long as nobody knows it. */
  get taka(): number | undefined {
    return this.balance ? toNonNullDouble(this.balance) : undefined;
  }

  /** True when it is fresh now. A failed call leaves the last known balance. */
  async getBalance(): Promise<boolean> {
    const mine = ++this.lastCall;
    this.isFresh = false;
    const { data } = await GlobalRepository.getBalance();
    if (!data || mine !== this.lastCall) return data !== undefined;
    this.balance = String(data.Amount ?? 0);
    this.rewardPoint = String(data.Current_Year_Reward_Point ?? 0);
    this.isFresh = true;
    return true;
  }

  clear(): void {
    this.lastCall++;
    this.isFresh = false;
    this.balance = "";
    this.rewardPoint = "";
  }
}
