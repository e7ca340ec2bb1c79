/*
 * Wraps AddonCard for one answer of an add-on's question. At each render it works out the full
 * option for that answer and its unit price, taking into account how many are already in the cart.
 * Adding goes through the terms and the schedule popup before the card's callback is run.
 */
import { observer } from "mobx-react-lite";
import type { Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { PriceCalculation } from "../../../orderjourney/price_calculation.ts";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { ScheduleConfirmPopup } from "../../schedule/schedule_confirm_popup.tsx";
import { AddonCard } from "./addon_card.tsx";

interface OptionsAddonItemViewProps {
  service: Service;
  /** Of the answer to the service's first question. */
  index: number;
  answer: string;
  onLoading: (isLoading: boolean) => void;
}

/** One answer of an add-on that is priced by answers. */
export const OptionsAddonItemView = observer(function OptionsAddonItemView(props: OptionsAddonItemViewProps) {
  const { service, index, answer, onLoading } = props;
  // Belongs to the answer by position, so answer_contents must keep the order of the answers.
  // Without an image here the card shows the service's own thumbnail.
  const content = service.questions?.[0]?.answer_contents?.[index]?.content;
  // Further questions are answered the cheapest way.
  const optionPrice = PriceCalculation.getOptionPricesFromTempAns([index], service.option_prices);
  // If no option comes back, the answer stands alone: index 1 gives [1]. An empty option is kept
  // as it is, and the card then reads "Not available" with its button disabled.
  const option = optionPrice.option ?? [index];
  const { discountPricesWithMinQty } = PriceCalculation.updateServicePriceModel(service.serviceWithPriceModel, {
    fromService: false,
    isLatOption: true,
    optionPrice,
    cartQuantity: CartDataManager.instance.getOptionCartQty(service, option),
  });
  const onAdd = async (add: () => void) => {
    await ServiceDataManager.instance.checkTermsAndConditions(service);
    // Logs and adds only after a schedule was chosen; otherwise the cart isn't touched.
    const onSchedule = (isChosen: boolean) => {
      if (!isChosen) return;
      EventsTracker.logForAddToCardFB({
        event_name: `${service.category_name ?? ""} - ${service.name ?? ""} - ${answer}`,
        price: PriceDataManager.instance.selectedTotals.discountedTotal,
      });
      add();
    };
    await ScheduleConfirmPopup.show(service, onSchedule, onLoading);
    // The popup got the same onLoading, so the overlay is switched off here whether or not a
    // schedule was chosen.
    onLoading(false);
  };
  return (
    <AddonCard
      service={service}
      option={option}
      name={answer}
      picture={content?.image || service.app_thumb}
      price={discountPricesWithMinQty?.unitPriceFromDiscount}
      addText="Add"
      hasPrice={option.length > 0}
      onAdd={onAdd}
    />
  );
});
