/*
 * Shows the current orders of one tab and leaves paging and drawing to the shared list state and
 * list. Each request joins the page's offset with the fixed filter of the tab.
 */
import { observer } from "mobx-react-lite";
import { useViewState } from "toolkit/view_state.ts";
import picture from "../../../assets/images/empty_ongoing_orders.svg";
import { OrderRepository } from "../../../repository/order_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { OrderListState } from "../order_list_state.ts";
import { OrderList } from "../order_list_view.tsx";

/**
 * The tabs differ in the field they send, not just in its value: one sends `filter`, the other
 * `status`.
 */
const filters = { ongoing: { filter: "ongoing" }, pending: { status: "Initiated" } } as const;
export type OrderTab = keyof typeof filters;

/**
 * The count is the size of the first page after an opening or a pull, not the total of the
 * customer's orders.
 */
const onLanding = (count: number) =>
  EventsTracker.setLogForOnGoingOrdersLanding({ medium: "from Home", "order count": count });

/** The orders that run, or those that still wait for their payment. */
export const CurrentOrderView = observer(function CurrentOrderView({ orderTab }: { orderTab: OrderTab }) {
  const state = useViewState((context) => {
    const repository = new OrderRepository();
    return new OrderListState(context, (page) => repository.getCurrentOrders({ ...page, ...filters[orderTab] }), { onLanding });
  });
  return (
    <OrderList
      state={state}
      empty={{ image: picture, title: "Let us help you!", subtitle: "Place your order and let us make your life easy." }}
    />
  );
});
