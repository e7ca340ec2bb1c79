/*
 * Draws orders as cards that can be pulled to refresh and that grow by further pages. The list
 * state owns the orders and the paging. On each draw they are grouped by invoice and flattened
 * again, so orders of one invoice stand together even when they came on different pages. An empty
 * list shows the caller's picture and texts with a button to the services.
 */
import { observer } from "mobx-react-lite";
import { LoadMore } from "toolkit/ui/load_more.tsx";
import { PullToRefresh } from "toolkit/ui/pull_to_refresh.tsx";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import { CustomerContentView } from "../../widgets/customer_content.tsx";
import { CategoryGroupView } from "../screens.tsx";
import { OrderCard } from "./order_card.tsx";
import { getGroupedOrders, modifyGroupedOrders } from "./order_groups.ts";
import type { OrderListState } from "./order_list_state.ts";

interface OrderListProps {
  state: OrderListState;
  isHistory?: boolean;
  empty: { image: string; title: string; subtitle: string };
}

export const OrderList = observer(function OrderList({ state, isHistory = false, empty }: OrderListProps) {
  // The loader below the rows exists only while there is a next offset. That offset is also its
  // key, so React mounts a new one after each page instead of keeping the one that was already
  // seen.
  const { pages } = state;
  return (
    <CustomerContentView
      content={state.content}
      empty={<NoOrders {...empty} />}
    >
      {(orders) => (
        <PullToRefresh onRefresh={state.refresh} className="bg-surface-strong px-4 pt-4 pb-6">
          {modifyGroupedOrders(getGroupedOrders(orders)).map(({ order, orderType }, at) => (
            <OrderCard key={order.job_id ?? at} order={order} orderType={orderType} isHistory={isHistory} />
          ))}
          {pages.nextOffset !== undefined && <LoadMore key={pages.nextOffset} hasFailed={pages.hasPageFailed} onSeen={() => void pages.loadMore()} />}
        </PullToRefresh>
      )}
    </CustomerContentView>
  );
});

function NoOrders({ image, title, subtitle }: OrderListProps["empty"]) {
  const showServices = () =>
    void NavigationUtil.goToNextScreen(<CategoryGroupView isCategoryGroup={false} masterCatId={-999} />);
  return (
    <CommonNoDataFoundView
      image={image}
      title={title}
      subtitle={subtitle}
      stokeBttnText="View all Services"
      onTapStrokeutton={showServices}
    />
  );
}
