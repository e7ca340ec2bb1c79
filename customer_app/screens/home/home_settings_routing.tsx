/*
 * Turns an item's target_type into a screen and pushes it. A click first drops the ignored types,
 * then takes the handler from the targets table or falls back to the master categories. Handlers
 * that deal with a category ask about car rental first and stop when the answer is true, since the
 * rental screen is open by then. The static goTo methods build the screens that handlers and other
 * callers share.
 */
import { toast } from "toolkit/messages.tsx";
import type { Data } from "../../models/home_settings_responses/data.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import {
  CategoryGroupView,
  CommonWebView,
  OfferDetailsView,
  OfferListView,
  RatingReviewView,
  ReferralView,
  ServiceGroupView,
  ServiceListView,
  ServiceRequestView,
  VoucherListView,
} from "../screens.tsx";

type Item = Partial<Data>;

const source = "from Home";

/** A whole number, or nothing when the text is none. */
export function idIn(text: string | undefined): number | undefined {
  // Number alone would read an empty text as 0 and accept "1e3". Here " -999 " gives -999, while
  // "", "1.5" and "12a" give undefined.
  return /^\s*[+-]?\d+\s*$/.test(text ?? "") ? Number(text) : undefined;
}

/** True when the category belongs to car rental, which is open then. */
const isCarRental = (category: string | undefined) => NavigationUtil.checkCarRentalCategory(category ?? "");

/** By "target_type". Any other type leads to the master categories. */
const targets: Record<string, (item: Item) => void | Promise<void>> = {
  async secondary_category({ target_id, name }) {
    if (await isCarRental(target_id)) return;
    // No single service is meant here, so -999 stands in the place of its id.
    const list = <ServiceListView source={source} categoryId={idIn(target_id)!} serviceId={-999} name={name} />;
    void NavigationUtil.goToNextScreen(list, { routeName: "ServiceListView" });
  },
  // The category decides on car rental, not the service: service 55 opens the rental when its
  // category is a rental one, and the service list otherwise.
  async service({ target_id, category_id, name }) {
    if (await isCarRental(category_id)) return;
    const list = (
      <ServiceListView
        source={source}
        categoryId={idIn(category_id)!}
        serviceId={idIn(target_id)}
        name={name}
        mode="forServiceDetail"
      />
    );
    void NavigationUtil.goToNextScreen(list, { routeName: "ServiceListView" });
  },
  async category_group({ target_id }) {
    if (await isCarRental(target_id)) return;
    HomeSettingsRouting.goToCategoryGroup(true, idIn(target_id));
  },
  // Group ids are not compared with the car rental categories, so a group may carry the same
  // number as one of them.
  service_group: ({ target_id }) => HomeSettingsRouting.goToServiceGroup(idIn(target_id)),
  voucher: goToOffer,
  offer: goToOffer,
  offer_list: () => void NavigationUtil.goToNextScreen(<OfferListView from={source} />, { routeName: "offer-list" }),
  gift_card: () => void NavigationUtil.goToNextScreen(<VoucherListView />, { routeName: "giftCards" }),
  referral: () => void NavigationUtil.goToNextScreen(<ReferralView source={source} />, { routeName: "ReferralView" }),
  info_call: () => void NavigationUtil.goToNextScreen(<ServiceRequestView />),
  external_project({ link = "" }) {
    const url = /^https?:\/\//.test(link) ? link : `https://${link}`;
    void NavigationUtil.goToNextScreen(<CommonWebView url={url} />);
  },
  profile_complete: () => toast.show("Go to Profile Complete"),
};

/** Known to the marketplace, without a screen in this app. */
const ignored = new Set([
  "top_up",
  "movie_ticket",
  "favourites",
  "subscription_list",
  "subscription_service",
  "near_by_partners",
  "offer_group",
  "flash_service",
  "transport_ticket",
  "utility",
]);

/**
 * Vouchers and offers share this screen, so the type is passed along to tell them apart. The id
 * stays text.
 */
function goToOffer({ target_id, target_type }: Item): void {
  const details = <OfferDetailsView id={target_id ?? ""} source={source} targetType={target_type} />;
  void NavigationUtil.goToNextScreen(details, { routeName: "offer-detail" });
}

/**
 * The default is a text because idIn reads texts. It applies to a missing id alone; one that is no
 * whole number goes on as undefined.
 */
async function goToMasterCategories({ target_id }: Item): Promise<void> {
  if (await isCarRental(target_id)) return;
  HomeSettingsRouting.goToCategoryGroup(false, idIn(target_id ?? "-999"));
}

/** Where the items of the home lead; the inbox and the offers use it too. */
export class HomeSettingsRouting {
  static async onHomeSettingsItemClick(item: Item): Promise<void> {
    const type = item.target_type ?? "";
    // Has to come before the lookup, or these types would fall through to the master categories.
    if (ignored.has(type)) return;
    // Looks at own keys only, so a type such as "toString" is not mistaken for a handler inherited
    // from Object. A missing type, read as an empty text, takes the fallback too.
    const open = Object.hasOwn(targets, type) ? targets[type]! : goToMasterCategories;
    await open(item);
  }

  static goToCategoryGroup(isCategoryGroup: boolean, id: number | undefined): void {
    const group = <CategoryGroupView isCategoryGroup={isCategoryGroup} masterCatId={id} source={source} />;
    void NavigationUtil.goToNextScreen(group, { routeName: "category-group" });
  }

  static goToServiceGroup(id: number | undefined): void {
    void NavigationUtil.goToNextScreen(<ServiceGroupView source={source} serviceGroupId={id} />, { routeName: "service-group" });
  }

  static goToRatingReview(
    stars: number,
    jobId: number,
    categoryName: string,
    resourceName: string,
    resourcePicture: string,
  ): void {
    const review = (
      <RatingReviewView
        stars={stars}
        resourcePicture={resourcePicture}
        jobId={jobId}
        categoryName={categoryName}
        resourceName={resourceName}
      />
    );
    void NavigationUtil.goToNextScreen(review);
  }
}
