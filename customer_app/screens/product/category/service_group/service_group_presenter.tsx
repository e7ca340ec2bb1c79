/*
 * Loads the service groups for the customer's location and hands the outcome to a view, then opens
 * the list page for a service picked there. A load that runs to its end calls exactly one of the
 * view's callbacks for no internet, success or error.
 */
import type { Services } from "../../../../models/service_group_response.ts";
import { ProductRepository } from "../../../../repository/product_repository.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { Network } from "../../../../utils/networking/network.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { ServiceListView } from "../../../screens.tsx";
import type { ServiceGroupInterface } from "./service_group_interface.ts";

export class ServiceGroupPresenter {
  private readonly view: ServiceGroupInterface;
  private readonly repository = new ProductRepository();

  constructor(view: ServiceGroupInterface) {
    this.view = view;
  }

  async getServices(): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.onNoInternet();
    const { latitude, longitude } = await LocationUtil.checkLocation();
    this.view.showLoader(true);
    const reply = await this.repository.getServiceGroup({ latitude, longitude });
    // A reply without groups still counts as a success, with an empty list, so the view can tell
    // an empty result from a failed load.
    if (reply.ok) this.view.onServiceGroupLoadSuccess(reply.data.service_groups ?? []);
    else this.view.onServiceGroupLoadError();
  }

  async goToServiceList({ id, category_id, name }: Services): Promise<void> {
    // Awaited before the push, so the selection is cleared by the time the list page opens.
    await ServiceDataManager.instance.clearSelectedServiceData();
    const list = (
      <ServiceListView
        source="from ServiceGroup"
        categoryId={category_id!}
        name={name}
        serviceId={id}
        mode="forServiceDetail"
      />
    );
    await NavigationUtil.navigatorKey.push(list, { name: "ServiceListView", transition: "platform" });
  }
}
