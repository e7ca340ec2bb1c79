import { wait } from "toolkit/clock.ts";
import type { Service } from "../../models/service_list_response.ts";
import { showMaxOrderSheet } from "../../widgets/max_order_sheet.tsx";
import { logMaxOrderAmount } from "../product/service/widgets/cart_events.ts";
import { CartDataManager } from "./cart_data_manager.ts";
import { isOptionsService } from "./price_calculation.ts";
import { PriceDataManager } from "./price_data_manger.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

interface Change {
  /** What takes its place when the order would cost too much. Without one the quantity stays. */
  fallback?: number;
  checkMaxOrderAmount?: boolean;
  /** The screen, for the analytics. Without one they don't hear of too large an order. */
  source?: string;
}

/** Services whose customer is being told that the order costs too much. */
const told = new WeakSet<Service>();

/**
 * Orders another quantity of a service, or of one combination of its answers. The cart has it at once. An order above
 * the most that its category takes is explained, and then the fallback is put into the cart without looking again: it
 * may itself be above when other lines are.
 */
export async function changeQuantity(
  service: Service,
  option: number[],
  quantity: number,
  { fallback, checkMaxOrderAmount = fallback !== undefined, source }: Change = {},
): Promise<void> {
  const cart = CartDataManager.instance;
  const set = (wanted: number) =>
    isOptionsService(service)
      ? cart.updateOptionServicePrice(service, option, wanted)
      : cart.updateFixedServicePrice(service, wanted);
  void set(quantity);
  const totals = PriceDataManager.instance.selectedTotals;
  // More taps before the sheet is there go back to where the first one began.
  if (!checkMaxOrderAmount || !totals.isAboveMaxOrderAmount || told.has(service)) return;
  told.add(service);
  try {
    await wait(100);
    if (source) logMaxOrderAmount(service, source, totals);
    await showMaxOrderSheet(ServiceDataManager.instance.getCategory(service.category_id)?.max_order_amount);
  } finally {
    told.delete(service);
  }
  if (fallback !== undefined) void set(fallback);
}

/** What the stepper of a service or an answer does on the catalogue's screens. */
export class QuantityStepping {
  private quantityAtEdit = 0;
  private readonly service: Service;
  private readonly option: number[];
  private readonly source: string | undefined;

  constructor(service: Service, option: number[], source?: string) {
    this.service = service;
    this.option = option;
    this.source = source;
  }

  private change(quantity: number, change: Change): void {
    void changeQuantity(this.service, this.option, quantity, { ...change, source: this.source });
  }

  private get current(): number {
    return CartDataManager.instance.getOptionCartQty(this.service, this.option);
  }

  onChanged = (quantity: number, fallback: number, { checkMaxOrderAmount }: { checkMaxOrderAmount: boolean }): void => {
    // Half-typed numbers must not take the line out of the cart.
    if (quantity >= minQuantityOf(this.service)) this.change(quantity, { fallback, checkMaxOrderAmount });
  };

  onDelete = (): void => this.change(0, { checkMaxOrderAmount: true });

  /** Leaving the sheet without a result undoes what was typed in it. */
  onEditSheet = (isOpen: boolean): void => {
    if (isOpen) this.quantityAtEdit = this.current;
    else if (this.quantityAtEdit !== this.current) this.change(this.quantityAtEdit, { fallback: this.quantityAtEdit });
  };
}

export const minQuantityOf = ({ min_quantity }: Service): number => (min_quantity && min_quantity > 0 ? min_quantity : 1);
