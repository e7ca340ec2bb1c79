/*
 * Shows one add-on service as a grid of cards: one card for each answer of its first question if
 * it is priced by answers, otherwise a single card. The cards do the adding themselves and report
 * back through onLoading, which drives the one overlay that lies over the page.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { isOptionsService } from "../../orderjourney/price_calculation.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import { FixedAddonItemView } from "./widgets/fixed_addon_item_view.tsx";
import { OptionsAddonItemView } from "./widgets/options_addon_item_view.tsx";

export interface AddonServiceViewProps {
  serviceId: number;
  categoryId: number;
}

/** Where an add-on goes into the cart, as a whole or by one of its answers. */
export const AddonServiceView = observer(function AddonServiceView({ serviceId, categoryId }: AddonServiceViewProps) {
  const [isLoading, setLoading] = useState(false);
  // The category comes first, then the service. Both are numbers, so the compiler won't notice if
  // they are swapped.
  const service = ServiceDataManager.instance.getServiceWithId(categoryId, serviceId);
  // Answers ["A", "B"] give two cards with index 0 and 1, and that index is what identifies the
  // choice later on. An options service without questions ends up with the single fixed card.
  const question = isOptionsService(service) ? service?.questions?.[0] : undefined;
  return (
    <Page
      appBar={CommonAppBar.getAppBar(service?.name ?? "")}
      overlay={<LoadingViewTransparent isVisible={isLoading} />}
      className="p-4"
    >
      {!service && <EmptyView />}
      {question && <h2 className="mb-4 font-semibold text-ink">{question.question}</h2>}
      {service && (
        <div className="grid grid-cols-2 gap-3">
          {question ? (
            question.answers.map((answer, index) => (
              <OptionsAddonItemView key={answer} service={service} index={index} answer={answer} onLoading={setLoading} />
            ))
          ) : (
            <FixedAddonItemView service={service} onLoading={setLoading} />
          )}
        </div>
      )}
    </Page>
  );
});
