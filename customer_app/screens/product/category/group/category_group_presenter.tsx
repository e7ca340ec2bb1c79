/*
 * Loads the categories for a view and opens what is picked there. A load runs from the network
 * check through the location to the repository, and its outcome goes back through the view's
 * callbacks; the presenter keeps no categories itself.
 */
import type { Children } from "../../../../models/category_group_response.ts";
import { ProductRepository } from "../../../../repository/product_repository.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { Network } from "../../../../utils/networking/network.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { ServiceListView } from "../../../screens.tsx";
import type { CategoryGroupInterface } from "./category_group_interface.ts";

export class CategoryGroupPresenter {
  private readonly view: CategoryGroupInterface;
  private readonly repository = new ProductRepository();

  constructor(view: CategoryGroupInterface) {
    this.view = view;
  }

  async getCategories(isCategoryGroup: boolean): Promise<void> {
    // Checked before the loader is shown, so being offline leads straight to that message.
    if (!(await Network.instance.checkNetwork())) return this.view.onNoInternet();
    this.view.showLoader(true);
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = await this.repository.getCategories({ isCategoryGroup, latitude, longitude });
    // A successful reply without a list counts as an empty one, which the view treats as no data
    // and not as an error.
    if (reply.ok) this.view.onCategoryGroupLoadSuccess(reply.data.categories ?? []);
    else this.view.onCategoryGroupLoadError();
  }

  async goToServiceList({ id, name }: Children): Promise<void> {
    // Waited for, so that the earlier selection is gone before the next list opens.
    await ServiceDataManager.instance.clearSelectedServiceData();
    await NavigationUtil.goToNextScreen(
      <ServiceListView source="ServiceListView" categoryId={id!} name={name} serviceId={-999} />,
      { routeName: "ServiceListView" },
    );
  }

  navigateToCarRental(insideCity: boolean): Promise<void> {
    return NavigationUtil.navigateToCarRental(insideCity);
  }
}
