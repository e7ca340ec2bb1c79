/*
 * Connects the question for past orders to the shared order list: the state gets a function that
 * fetches the page it is given, and the list gets that state, the history flag and what to show
 * when there are no orders.
 */
import { observer } from "mobx-react-lite";
import { useViewState } from "toolkit/view_state.ts";
import picture from "../../../assets/images/empty_past_orders.svg";
import { OrderRepository } from "../../../repository/order_repository.ts";
import { OrderListState } from "../order_list_state.ts";
import { OrderList } from "../order_list_view.tsx";

const empty = {
  image: picture,
  title: "No history between us 😩",
  subtitle:
    "Didn’t take any service yet from us even though we have so many services that can make your life easy?",
};

/** The orders that are over. */
export const PastOrderView = observer(function PastOrderView() {
  const state = useViewState((context) => {
    const repository = new OrderRepository();
    return new OrderListState(context, (page) => repository.getPastOrders(page));
  });
  return <OrderList state={state} isHistory empty={empty} />;
});
