import { taka } from "toolkit/amounts.ts";
import maxOrder from "../../assets/images/max_order.svg";
import minOrder from "../../assets/images/min_order.svg";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { CommonModalBottomSheetUtils } from "../../widgets/common_modal_bottom_sheet_utils.tsx";
import type { CategoryOrderAmountLimitsResult } from "./datamodel/model_classes_for_oder.ts";
import { PriceDataManager } from "./price_data_manger.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/** Says why the order can't be placed as it is: too little of a category, or too much. */
export async function showOrderAmountSheet(limits: CategoryOrderAmountLimitsResult): Promise<void> {
  const { selectedTotals } = PriceDataManager.instance;
  const { currentCategory } = ServiceDataManager.instance;
  const event = {
    cart_quantity: selectedTotals.itemCount,
    cart_amount: selectedTotals.discountedTotal,
    secondary_category_id: currentCategory?.id,
    secondary_category_name: currentCategory?.name,
  };
  const category = limits.categoryName ? <strong className="font-semibold">{limits.categoryName}</strong> : "this category";
  if (limits.isBelowMinOrderAmount) {
    EventsTracker.setLogForMinOrderAmount(event);
    const amount = taka(limits.minOrderAmount ?? 0);
    await CommonModalBottomSheetUtils.showDialogue({
      image: minOrder,
      title: `Order more than ${amount}`,
      message: (
        <>
          Minimum order amount required for {category} is {amount} for order place. Please, Add more items to your cart.
        </>
      ),
      buttonText: "Add More",
      action: (close) => close(),
    });
  } else {
    EventsTracker.setLogForMaxOrderAmount({ ...event, source: "OrderDataManager" });
    const amount = taka(limits.maxOrderAmount ?? 0);
    await CommonModalBottomSheetUtils.showDialogue({
      image: maxOrder,
      title: `Order less than ${amount}`,
      message: (
        <>
          Sorry! Maximum bill per order for {category} is {amount} (Including vat & service charges). Please, place a
          separate order if necessary.
        </>
      ),
      buttonText: "Okay, I understand",
      action: (close) => close(),
    });
  }
}
