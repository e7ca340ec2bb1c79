/*
 * Offers add-on services as a sideways scrolling row at the checkout and opens the one that is
 * tapped. The services come from CartDataManager at each render, and the section disappears when
 * there are none. A tap runs open, which shows the add-on's screen and then fires CheckoutRefresh
 * for the checkout around it.
 */
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import icon from "../../../assets/svgs/recommanded.svg";
import type { Service } from "../../../models/service_list_response.ts";
import { CheckoutRefresh, EventBusUtils } from "../../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { AddonServiceView } from "../../screens.tsx";

/** The add-ons that the services in the cart recommend. */
export const AddonServiceList = observer(function AddonServiceList() {
  const services = CartDataManager.instance.getAddonServicesFromSelectedCartCategory();
  // Returning null here keeps the heading from standing above an empty row.
  if (!services.length) return null;
  return (
    <section aria-label="Recommended services" className="mb-2 bg-white py-4">
      <h2 className="mb-3 flex items-center gap-2 px-4 font-semibold text-ink">
        <img src={icon} alt="" width={24} height={24} />
        <span>Recommended services with these item</span>
      </h2>
      <ul className="flex gap-3 overflow-x-auto px-4">
        {services.map((service) => (
          <li key={service.id}>
            <button type="button" className="block w-32 text-left active:opacity-80" onClick={() => void open(service)}>
              <span className="block overflow-hidden rounded-lg">
                {ImageViewerUtil.showNetworkImage(service.app_thumb, 128, 128)}
              </span>
              <span className="mt-2 line-clamp-2 text-sm/[1.45] font-medium text-ink">{service.name}</span>
              <span className="mt-0.5 block text-xs text-ink-muted">Starts from {taka(service.start_price ?? 0)}</span>
            </button>
          </li>
        ))}
      </ul>
    </section>
  );
});

/**
 * A missing id becomes 0, and the screen shows its empty view if no service is found under that.
 * This function hides the browser's global open within the module.
 */
async function open({ id = 0, category_id = 0 }: Service): Promise<void> {
  const screen = <AddonServiceView serviceId={id} categoryId={category_id} />;
  // The refresh below waits for this promise, since the add-on screen is where the cart may
  // change. If the navigation rejects, no refresh is fired.
  await NavigationUtil.goToNextScreen(screen, { routeName: "AddonServiceScreen" });
  EventBusUtils.getInstance().fire(new CheckoutRefresh());
}
