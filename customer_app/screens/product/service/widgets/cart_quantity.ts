import { wait } from "toolkit/clock.ts";
import type { Service } from "../../../../models/service_list_response.ts";
import { showMaxOrderSheet } from "../../../../widgets/max_order_sheet.tsx";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";

/** Puts so many into the cart; `onDone` follows once the totals are new. */
export type Price = (quantity: number, onDone?: () => void) => Promise<void>;

interface Change {
  /** What takes its place when the order would cost too much. Without one the quantity stays. */
  fallback?: number;
  checkMaxOrderAmount?: boolean;
  onAboveMaximum?: () => void;
}

/** Services whose customer is being told that the order costs too much. */
const told = new WeakSet<Service>();

/**
 * Changes the quantity of a service or an answer in the cart. An order above the most that its category
 * takes is explained, and then the fallback is put into the cart without looking again: it may itself
 * be above when other lines are.
 */
export async function changeQuantity(
  service: Service,
  price: Price,
  quantity: number,
  { fallback, checkMaxOrderAmount = true, onAboveMaximum }: Change = {},
): Promise<void> {
  let isAbove = false;
  await price(quantity, () => (isAbove = PriceDataManager.instance.selectedTotals.isAboveMaxOrderAmount));
  // More taps before the sheet is there go back to where the first one began.
  if (!isAbove || !checkMaxOrderAmount || told.has(service)) return;
  told.add(service);
  try {
    await wait(100);
    onAboveMaximum?.();
    await showMaxOrderSheet(ServiceDataManager.instance.getCategory(service.category_id)?.max_order_amount);
  } finally {
    told.delete(service);
  }
  if (fallback !== undefined) await price(fallback);
}

/** What the stepper of a service or an answer does. */
export class QuantityStepping {
  private quantityAtEdit = 0;
  private readonly minQuantity: number;
  private readonly current: () => number;
  private readonly change: (quantity: number, change?: Change) => Promise<void>;

  constructor(minQuantity: number, current: () => number, change: (quantity: number, change?: Change) => Promise<void>) {
    this.minQuantity = minQuantity;
    this.current = current;
    this.change = change;
  }

  onChanged = (quantity: number, fallback: number, { checkMaxOrderAmount }: { checkMaxOrderAmount: boolean }): void => {
    // Half-typed numbers must not take the line out of the cart.
    if (quantity < this.minQuantity) return;
    void this.change(quantity, { fallback, checkMaxOrderAmount });
  };

  onDelete = (): void => void this.change(0);

  /** Leaving the sheet without a result undoes what was typed in it. */
  onEditSheet = (isOpen: boolean): void => {
    if (isOpen) this.quantityAtEdit = this.current();
    else if (this.quantityAtEdit !== this.current()) void this.change(this.quantityAtEdit, { fallback: this.quantityAtEdit });
  };
}

export const minQuantityOf = ({ min_quantity }: Service): number => (min_quantity && min_quantity > 0 ? min_quantity : 1);
