/*
 * Lists the addresses already held by the shared `OrderDataManager` and sends no request for them
 * itself. A tap gives the order journey a callback that puts the address into the order, and the
 * journey decides where to go next. The component is no observer: it reads the list when it
 * renders and does not follow later changes on its own.
 */
import { useState } from "react";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import icon from "../../assets/images/home_circle.svg";
import type { Address } from "../../models/address_list_response.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { AddressRow } from "../address/address_row.tsx";
import { OrderDataManager } from "../orderjourney/order_data_manager.ts";
import { OrderJourneyManager } from "../orderjourney/order_journey_manager.tsx";

/** All addresses that the order can go to. A tap takes one and goes on. */
export function SavedAddressView({ cameFromCheckout }: { cameFromCheckout: boolean }) {
  const [isLoading, setLoading] = useState(false);
  // Unlike the short chooser, there is no marking first and no button to confirm. The receiver is
  // not touched here, as the chooser stored it before opening this list.
  const choose = (address: Address) => {
    // Deferred, so the order keeps its former address until the journey runs this.
    const useAddress = () => OrderDataManager.instance.chooseAddress(address);
    // `setLoading` lets the manager cover the page while it works.
    return new OrderJourneyManager(setLoading).proceedCheckoutOnSelectedAddress(cameFromCheckout, useAddress);
  };
  return (
    <Page appBar={CommonAppBar.getAppBar("All Saved Addresses")} overlay={isLoading && <LoadingViewTransparent isVisible />}>
      <div className="p-4">
        <h2 className="mb-3 text-sm font-semibold">All Saved Address</h2>
        <ul className="divide-y divide-dotted divide-line-strong overflow-hidden rounded-xl border border-line">
          {OrderDataManager.instance.deliveryAddresses.map((address) => (
            <li key={address.id}>
              <AddressRow
                icon={icon}
                name={address.name || "Address"}
                address={address.address ?? "no address"}
                onTap={() => void choose(address)}
              />
            </li>
          ))}
        </ul>
      </div>
    </Page>
  );
}
