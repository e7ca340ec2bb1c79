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
    const { data } = await this.repository.getServiceDetail({ serviceId, latitude: latitude!, longitude: longitude! });
    if (data?.service) this.view.onServiceDetailLoadSuccess(data);
    else this.view.onServiceDetailLoadError();
  }

  async getCategoryRatingAndReview(categoryId: number): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.onNoInternet();
    const reply = await this.repository.getCategoryRatingAndReview({ categoryId });
    if (reply.data?.reviews) this.view.onCategoryRatingAndReviewLoadSuccess(reply.data);
    else this.view.onCategoryRatingAndReviewLoadError((reply.ok ? reply.data.message : reply.message) ?? "");
  }
}
