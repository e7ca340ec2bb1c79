/*
 * Fetches a service's detail and its category's reviews and passes them to a view. The two loads
 * are independent of each other. The detail load first checks the network and the location, and
 * one that runs to its end calls exactly one callback.
 */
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
    const reply = await this.repository.getServiceDetail({ serviceId, latitude: latitude!, longitude: longitude! });
    // A reply without a service counts as an error, so the view can rely on reply.service in its
    // success callback.
    if (reply.ok && reply.data.service) this.view.onServiceDetailLoadSuccess(reply.data);
    else this.view.onServiceDetailLoadError();
  }

  /** The page does without them. */
  async getCategoryRatingAndReview(categoryId: number): Promise<void> {
    const reply = await this.repository.getCategoryRatingAndReview({ categoryId });
    // Otherwise the view hears nothing, and its reviews stay as they were.
    if (reply.ok && reply.data.reviews) this.view.onCategoryRatingAndReviewLoadSuccess(reply.data);
  }
}
