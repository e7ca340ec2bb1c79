import { ProductRepository } from "../../../../repository/product_repository.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { Network } from "../../../../utils/networking/network.ts";
import type { ServiceDetailInterface } from "./service_detail_interface.ts";

export class ServiceDetailPresenter {
  private readonly view: ServiceDetailInterface;
  private readonly repository = new ProductRepository();

  constructor(view: ServiceDetailInterface) {
    this.view = view;
  }

  async getServiceDetail(serviceId: number): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.onNoInternet();
    const { latitude, longitude } = await LocationUtil.checkLocation();
    await this.repository.getServiceDetail(
      serviceId,
      () => this.view.onServiceDetailLoadError(),
      (reply) => (reply.service ? this.view.onServiceDetailLoadSuccess(reply) : this.view.onServiceDetailLoadError()),
      latitude!,
      longitude!,
    );
  }

  async getCategoryRatingAndReview(categoryId: number): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.onNoInternet();
    await this.repository.getCategoryRatingAndReview(
      categoryId,
      (message) => this.view.onCategoryRatingAndReviewLoadError(message),
      (reply) => {
        if (reply.reviews) this.view.onCategoryRatingAndReviewLoadSuccess(reply);
        else this.view.onCategoryRatingAndReviewLoadError(reply.message ?? "");
      },
    );
  }
}
