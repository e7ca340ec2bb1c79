import type { ViewContext } from "toolkit/view_state.ts";
import { OfferRepository } from "../../../../repository/offer_repository.ts";
import { ProductRepository } from "../../../../repository/product_repository.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { Network } from "../../../../utils/networking/network.ts";
import { signedIn } from "../../../../utils/signed_in.ts";
import { AdBannerData } from "../../../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../../../ad_banner/repository/ad_banner_repository.ts";
import { addPromo } from "../../../offer/add_promo.ts";
import type { ServiceListInterface } from "./service_list_interface.ts";

const isOnline = () => Network.instance.checkNetwork();

export class ServiceListPresenter {
  private readonly view: ServiceListInterface;
  private readonly context: ViewContext;
  private readonly repository = new ProductRepository();

  constructor(view: ServiceListInterface, context: ViewContext) {
    this.view = view;
    this.context = context;
  }

  async getServices(categoryId: number): Promise<void> {
    if (!(await isOnline())) return this.view.onNoInternet();
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = await this.repository.getServices({ categoryId, latitude, longitude });
    if (reply.ok && reply.data.category?.services?.length) this.view.onServiceListLoadSuccess(reply.data.category);
    else if (!reply.ok && reply.kind === "refused" && reply.code === 404) this.view.onUnavailableServiceArea();
    else this.view.onServiceListLoadError();
  }

  /** Offers are for signed-in customers. */
  async getOffers(categoryId: number): Promise<void> {
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const place = { latitude: latitude!, longitude: longitude! };
    const reply = await new OfferRepository().getOfferList({ ...place, categoryId });
    if (reply.ok && reply.data.offers?.length) this.view.onOfferListSuccess(reply.data.offers);
  }

  /** The category's own ads come first. */
  async getAdBanner(categoryId: number): Promise<void> {
    const repository = new AdBannerRepository();
    const own = await repository.getAdBanners(`category-${categoryId}`);
    const common = await repository.getAdBanners("category");
    this.view.onAdBannerSuccess(AdBannerData.filterByPosition([...own, ...common]));
  }

  /** The services are shown with or without them, like the reviews. */
  async getCategoryDetails(categoryId: number): Promise<void> {
    const reply = await this.repository.getCategoryDetails({ categoryId });
    if (reply.ok && reply.data.category) this.view.onCategoryDetailsLoadSuccess(reply.data.category);
  }

  async getCategoryRatingAndReview(categoryId: number): Promise<void> {
    const reply = await this.repository.getCategoryRatingAndReview({ categoryId });
    if (reply.ok && reply.data.reviews) this.view.onCategoryRatingAndReviewLoadSuccess(reply.data);
  }

  async addPromo(promoCode: string, categoryId: number): Promise<void> {
    if (!promoCode || !(await signedIn())) return;
    const message = await addPromo(this.context, promoCode, categoryId);
    if (message !== undefined) this.view.onPromoAddSuccess();
  }
}
