import { toast } from "toolkit/messages.tsx";
import { OfferRepository } from "../../../../repository/offer_repository.ts";
import { ProductRepository } from "../../../../repository/product_repository.ts";
import { LocationUtil } from "../../../../utils/location_util.ts";
import { Network } from "../../../../utils/networking/network.ts";
import { SharedPreference } from "../../../../utils/shared_preference/shared_preference.ts";
import { AdBannerData } from "../../../ad_banner/model/ad_banner_response.ts";
import { AdBannerRepository } from "../../../ad_banner/repository/ad_banner_repository.ts";
import type { ServiceListInterface } from "./service_list_interface.ts";

const isOnline = () => Network.instance.checkNetwork();

export class ServiceListPresenter {
  private readonly view: ServiceListInterface;
  private readonly repository = new ProductRepository();

  constructor(view: ServiceListInterface) {
    this.view = view;
  }

  async getServices(categoryId: number): Promise<void> {
    if (!(await isOnline())) return this.view.onNoInternet();
    const { latitude, longitude } = await LocationUtil.checkLocation();
    await this.repository.getServices(
      categoryId,
      latitude,
      longitude,
      ({ code, category }) => {
        if (code === 200 && category?.services?.length) this.view.onServiceListLoadSuccess(category);
        else if (code === 404) this.view.onUnavailableServiceArea();
        else this.view.onServiceListLoadError();
      },
      { onFailure: () => this.view.onServiceListLoadError() },
    );
  }

  /** Offers are for signed-in customers. Ends the loader that `addPromo` has begun. */
  async getOffers(categoryId: number): Promise<void> {
    const customer = await SharedPreference.getValue("user_id");
    const token = await SharedPreference.getValue("remember");
    if (!(await isOnline()) || !(await SharedPreference.isLoggedIn()) || !customer || !token) {
      return this.view.showPostCallLoader(false);
    }
    const { latitude, longitude } = await LocationUtil.checkLocation();
    await new OfferRepository().getOfferList(
      customer,
      token,
      () => this.view.showPostCallLoader(false),
      ({ offers }) => {
        this.view.showPostCallLoader(false);
        if (offers?.length) this.view.onOfferListSuccess(offers);
      },
      latitude!,
      longitude!,
      { categoryId },
    );
  }

  /** The category's own ads come first. */
  async getAdBanner(categoryId: number): Promise<void> {
    const repository = new AdBannerRepository();
    const own = await repository.getAdBanners(`category-${categoryId}`);
    const common = await repository.getAdBanners("category");
    this.view.onAdBannerSuccess(AdBannerData.filterByPosition([...own, ...common]));
  }

  async getCategoryDetails(categoryId: number): Promise<void> {
    if (!(await isOnline())) return this.view.onNoInternet();
    await this.repository.getCategoryDetails(
      categoryId,
      () => {},
      ({ category }) => category && this.view.onCategoryDetailsLoadSuccess(category),
    );
  }

  async getCategoryRatingAndReview(categoryId: number): Promise<void> {
    if (!(await isOnline())) return this.view.onNoInternet();
    await this.repository.getCategoryRatingAndReview(
      categoryId,
      (message) => this.view.onCategoryRatingAndReviewLoadError(message),
      (reply) => {
        if (reply.reviews) this.view.onCategoryRatingAndReviewLoadSuccess(reply);
        else this.view.onCategoryRatingAndReviewLoadError(reply.message ?? "");
      },
    );
  }

  async addPromo(promoCode: string): Promise<void> {
    if (!(await isOnline()) || !(await SharedPreference.isLoggedIn())) return;
    const customer = await SharedPreference.getValue("user_id");
    if (!customer || !promoCode) return;
    const { latitude, longitude } = await LocationUtil.checkLocation();
    this.view.showPostCallLoader(true);
    const refuse = (message: string) => {
      this.view.showPostCallLoader(false);
      toast.show(message);
    };
    await new OfferRepository().addPromo(
      customer,
      promoCode,
      refuse,
      // The loader stays until the offers have been loaded anew.
      ({ code, message }) => (code === 200 ? this.view.onPromoAddSuccess() : refuse(message ?? "")),
      latitude!,
      longitude!,
    );
  }
}
