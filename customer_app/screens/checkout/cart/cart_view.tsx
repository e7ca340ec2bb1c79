/*
 * Lists the cart by category, each group with a header that selects or clears it as a whole and a
 * row for each line. CartView looks up the service and availability of each line and hands them to
 * CartItemView. The headers write isSelected on the lines themselves through onSelect, then
 * announce the change by events. A row's key joins service and option, so two options of one
 * service stay separate rows.
 */
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { follow, touched } from "toolkit/follow.ts";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import greenCheck from "../../../assets/svgs/check_circle_green.svg";
import warningIcon from "../../../assets/svgs/ic_warning_yellow.svg";
import couponIcon from "../../../assets/svgs/offer_discount_coupon.svg";
import { CheckoutRefresh, EventBusUtils, OnCartChange } from "../../../utils/event_bus_utils.ts";
import { SvgHelper } from "../../../utils/helpers/svg_helper.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import type { CategoryCartInfo } from "../../orderjourney/datamodel/model_classes_for_oder.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import { CartItemView } from "./cart_item_view.tsx";

/** The cart by category. */
export const CartView = observer(function CartView({ onLoading }: { onLoading: (isLoading: boolean) => void }) {
  const cart = CartDataManager.instance;
  // Services are looked up while drawing and may be undefined until their category is loaded, so
  // this view has to follow their manager.
  follow(ServiceDataManager.instance);
  // Runs once for each mount. React takes what an effect returns as its cleanup, and this arrow
  // passes on the result of logEventForLanding, so that method must return nothing or a cleanup
  // function.
  useEffect(() => cart.logEventForLanding(), [cart]);
  return (
    <>
      {cart.isScheduleUnavailable() && (
        <p role="status" className="flex items-center gap-2 px-4 py-3 text-sm" style={{ background: "#FFFBEB", color: "#78350F" }}>
          <img src={warningIcon} alt="" width={20} height={20} />
          Some services are unavailable, Reschedule.
        </p>
      )}
      {cart.cartItemsGroupedByCatIdList.map((group) => (
        <section key={group.categoryId} aria-label={group.categoryName} className="mb-2 bg-white px-4 pt-1.5">
          <CategoryHeader group={group} />
          <ul>
            {group.items.map((line, at) => (
              <CartItemView
                key={`${line.serviceId} ${line.option}`}
                line={line}
                service={ServiceDataManager.instance.getServiceWithId(line.categoryId, line.serviceId)}
                isAvailable={cart.checkAvailabilityForCart(line)}
                isLast={at === group.items.length - 1}
                onLoading={onLoading}
              />
            ))}
          </ul>
        </section>
      ))}
    </>
  );
});

const CategoryHeader = observer(function CategoryHeader({ group }: { group: CategoryCartInfo }) {
  const promotion = OrderDataManager.instance.selectedPromotion;
  // Lines no longer offered can't be selected, so they are left out; otherwise one of them would
  // keep the box from ever being checked.
  const orderable = group.items.filter((line) => line.isOffered);
  // The length is tested because every is true for an empty list. With three lines, one not
  // offered and the other two selected, this is true; with just one selected it is false, and a
  // tap on the name then selects all.
  const isAllSelected = orderable.length > 0 && orderable.every((line) => line.isSelected);
  // The promotion's code is shown only while its category has something selected.
  const isAnySelected = group.items.some((line) => line.isSelected);
  const select = (isSelected: boolean) => onSelect(isSelected, group);
  return (
    <div className="flex min-h-11 items-center" inert={!group.isAllAvailable}>
      <AnimatedCheckbox
        label={`Select ${group.categoryName}`}
        isChecked={isAllSelected && group.isAllAvailable}
        onChanged={select}
      />
      <button type="button" className="flex min-h-11 min-w-0 flex-1 items-center gap-1 text-left" onClick={() => select(!isAllSelected)}>
        <span className="line-clamp-2 font-semibold text-ink">{group.categoryName}</span>
        <ChevronRightIcon size={16} />
        {promotion && isAnySelected && promotion.category_id === group.categoryId && (
          <span className="ml-auto flex shrink-0 items-center gap-1 text-xs font-medium text-primary">
            {SvgHelper.fromAssets(couponIcon, { color: "var(--color-primary)", width: 16, height: 16 })}
            {promotion.code}
            <img src={greenCheck} alt="" width={16} height={16} />
          </span>
        )}
      </button>
    </div>
  );
});

/**
 * Sets the whole group to one state and announces it once, after the loop, so that listeners find
 * the flags of all its lines already set.
 */
function onSelect(isSelected: boolean, group: CategoryCartInfo): void {
  for (const line of group.items) {
    // Selecting the group leaves a line that is no longer offered unselected.
    line.isSelected = isSelected && line.isOffered;
    // The flag is written straight onto the line, so the views that follow the line have to be
    // told.
    touched(line);
    // A line without a price model gets its flag but isn't passed to updateCartItem.
    if (line.priceModel) void CartDataManager.instance.updateCartItem(line.priceModel, line.option, line);
  }
  EventBusUtils.getInstance().fire(new OnCartChange(isSelected ? "add" : "remove"));
  EventBusUtils.getInstance().fire(new CheckoutRefresh());
}
