import { wait } from "toolkit/clock.ts";
import type { Service } from "../../../models/service_list_response.ts";
import { showMaxOrderSheet } from "../../../widgets/max_order_sheet.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { isOptionsService } from "../../orderjourney/price_calculation.ts";
import { PriceDataManager } from "../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import { logMaxOrderAmount } from "../../product/service/widgets/cart_events.ts";

interface Change {
  service: Service;
  /** The answers that the line stands for. */
  option: number[];
  quantity: number;
  /** Goes back to this when the order would cost more than its category allows. None: the order may cost anything. */
  fallback?: number;
  /** The screen, for the analytics. Without one they don't hear of too large an order. */
  source?: string;
}

let isExplaining = false;

/** Orders another quantity of a service. The cart has it at once; what is too much is taken back after a word. */
export async function changeQuantity({ service, option, quantity, fallback, source }: Change): Promise<void> {
  const set = (wanted: number) =>
    isOptionsService(service)
      ? CartDataManager.instance.updateOptionServicePrice(service, option, wanted)
      : CartDataManager.instance.updateFixedServicePrice(service, wanted);
  void set(quantity);
  const totals = PriceDataManager.instance.selectedTotals;
  // A second tap right after the first one belongs to the same explanation.
  if (fallback === undefined || !totals.isAboveMaxOrderAmount || isExplaining) return;
  isExplaining = true;
  try {
    await wait(100);
    if (source) logMaxOrderAmount(service, source, totals);
    await showMaxOrderSheet(ServiceDataManager.instance.getCategory(service.category_id)?.max_order_amount);
  } finally {
    isExplaining = false;
  }
  void set(fallback);
}
