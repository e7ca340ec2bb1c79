/*
 * Wraps AddonCard for an add-on with a single price and supplies the steps before an add: terms,
 * then schedule, then analytics, then the cart. The option is an empty list, as no answers are
 * involved.
 */
import { observer } from "mobx-react-lite";
import { follow } from "toolkit/follow.ts";
import type { Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { AddonCard } from "./addon_card.tsx";

interface FixedAddonItemViewProps {
  service: Service;
  onLoading: (isLoading: boolean) => void;
}

/** An add-on with one price. */
export const FixedAddonItemView = observer(function FixedAddonItemView({ service, onLoading }: FixedAddonItemViewProps) {
  const { name, app_thumb, priceModel } = follow(service);
  const onAdd = async (add: () => void) => {
    // The result isn't read, so only a rejection stops the steps that follow.
    await ServiceDataManager.instance.checkTermsAndConditions(service);
    // Runs with the outcome of the schedule check. On false it leaves without logging or adding,
    // and the cart stays as it was.
    const onSchedule = (isChosen: boolean) => {
      if (!isChosen) return;
      EventsTracker.logForAddToCardFB({ event_name: `${service.category_name ?? ""} - ${name ?? ""}` });
      add();
    };
    // onLoading goes to the manager, which lets it drive the overlay of the page.
    await new OrderJourneyManager(onLoading).scheduleCheckFromService(onSchedule, service);
  };
  return (
    <AddonCard
      service={service}
      option={[]}
      name={name}
      picture={app_thumb}
      price={priceModel?.discountPricesWithMinQty?.unitPriceFromDiscount}
      addText="ADD"
      source="_FixedAddonItemViewState"
      onAdd={onAdd}
    />
  );
});
