import { wait } from "toolkit/clock.ts";
import { observeState } from "toolkit/view_state.ts";
import { EmiCalculation } from "../../../../utils/emi_calculation.ts";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";

/** Whether a page tells of instalments: one of its prices is high enough, or the cart is. */
export class EmiNotice {
  private isOffered = false;
  private isCartHigh = false;

  constructor() {
    observeState(this);
  }

  get isShown(): boolean {
    return this.isOffered || this.isCartHigh;
  }

  async check(prices: readonly number[]): Promise<void> {
    const threshold = await EmiCalculation.emiAmount();
    if (prices.some((price) => price >= threshold)) this.isOffered = true;
  }

  /** The cart's flag is set a moment after its totals. */
  async onCartUpdate(): Promise<void> {
    await wait(200);
    this.isCartHigh = PriceDataManager.instance.selectedTotals.isEmiAvailable;
  }
}
