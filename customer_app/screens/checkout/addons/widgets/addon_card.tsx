/*
 * Draws one add-on and switches between an add button and a quantity stepper, depending on how
 * many are in the cart. The card doesn't know what must happen before an add: it hands its parent
 * a callback through onAdd, and the parent calls it when the customer may go on. Both the first
 * add and later steps end in changeQuantity, with the service and option naming the cart line.
 */
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { taka } from "toolkit/amounts.ts";
import type { Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { AddButton } from "../../../../widgets/add_btn_addon.tsx";
import { ElegantNumberButton } from "../../../../widgets/elegantnumberbuttonforaddon.tsx";
import { ImageViewerUtil } from "../../../../widgets/image_viewer_util.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { changeQuantity } from "../../../orderjourney/change_quantity.ts";

interface AddonCardProps {
  service: Service;
  /** The answers that the card stands for; none at a fixed price. */
  option: number[];
  name: string | undefined;
  picture: string | undefined;
  price: number | undefined;
  addText: string;
  /** Without a price it can be seen, not bought. */
  hasPrice?: boolean;
  /** The card's own name, for the analytics of orders that get too large. */
  source?: string;
  /**
   * Gets the function that puts the add-on into the cart, and may leave it uncalled, for example
   * when no schedule was chosen. The promise has to settle, because the card ignores further taps
   * until then.
   */
  onAdd: (add: () => void) => Promise<void>;
}

/** One add-on with its price and its way into the cart. */
export const AddonCard = observer(function AddonCard(props: AddonCardProps) {
  const { service, option, name, picture, price = 0, addText, hasPrice = true, source, onAdd } = props;
  const cart = CartDataManager.instance;
  const quantity = cart.getOrderedQty(service, option);
  // A ref changes at once and without a redraw, so a second tap is turned away even before the
  // next render. The finally below resets it after a failure too.
  const isAdding = useRef(false);
  const add = async () => {
    if (isAdding.current) return;
    isAdding.current = true;
    await onAdd(() => {
      void logEventAddToCart(service);
      // The first add starts at the service's minimum but not below 1: a min_quantity of 3 gives
      // 3, while 0 or none gives 1. Nothing is set if orderWaiting already answers for this
      // service and option.
      if (!cart.orderWaiting(service, option)) change(Math.max(1, service.min_quantity ?? 1), 0);
    }).finally(() => (isAdding.current = false));
  };
  // The stepper passes its fallback on only when it asks for the maximum order check; deleting
  // sends 0 without one.
  const change = (to: number, fallback?: number) => void changeQuantity(service, option, to, { fallback, source });
  return (
    <article aria-label={name} className="flex flex-col overflow-hidden rounded-lg border border-line bg-white">
      {ImageViewerUtil.showNetworkImage(picture, "100%", 120)}
      <div className="flex flex-1 flex-col p-3">
        <h3 className="line-clamp-2 text-sm/[1.45] font-medium text-ink">{name}</h3>
        <p className="mt-auto pt-1 text-sm font-semibold text-ink">{hasPrice ? taka(price) : "Not available"}</p>
      </div>
      {quantity < 1 ? (
        <AddButton text={addText} disabled={!hasPrice} onTap={() => void add()} />
      ) : (
        <div className="px-2 pb-2">
          <ElegantNumberButton
            fillWidth
            quantity={quantity}
            minQuantity={service.min_quantity ?? 1}
            onChanged={(to, fallback, { checkMaxOrderAmount }) => change(to, checkMaxOrderAmount ? fallback : undefined)}
            onDelete={() => change(0)}
          />
        </div>
      )}
    </article>
  );
});

/**
 * Both events wait for the location, so the caller doesn't await this and the add goes on
 * meanwhile.
 */
async function logEventAddToCart({ id, name, min_quantity = 0, min_price = 0 }: Service): Promise<void> {
  const { locationId } = await LocationUtil.checkLocation();
  EventsTracker.setLogForUserLandsOnServiceDetail({ content_id: String(id), name, quantity: min_quantity, value: min_price });
  EventsTracker.setLogForUserAddsToCart({
    contents: [{ id: String(id), quantity: String(min_quantity) }],
    service_name: name ?? "",
    location_id: String(locationId ?? 0),
    item_count: min_quantity,
    value: min_price,
  });
}
