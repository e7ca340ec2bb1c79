/*
 * Puts together the home of the app as one constant object, once, when the module loads. Small
 * builders turn ids and picture names into items, the sections arrange these from top to bottom,
 * and homeSettings wraps them with the time of the start. Two sections take their members from
 * groups of the catalogue, so they change along with it. An id that the catalogue doesn't know
 * makes loading fail, not a later call.
 */
import { dateAndTime } from "../dhaka.ts";
import { categoryGroups, categoryOf, type Category, picture, serviceGroups, serviceOf } from "./catalogue.ts";

/** What a home item can carry. The app decides by `target_type` where a tap leads. */
interface Item {
  target_type: string;
  target_id?: string | number;
  /**
   * Goes with a target of type service, whose target_id is the service's own id: 4001 comes with
   * category 40.
   */
  category_id?: string | number;
  name: string;
  icon?: string;
  app_thumb?: string;
  app_banner?: string;
  /**
   * Set together with video; the item keeps an app_banner as well.
   */
  is_video?: 0 | 1;
  video?: { link: string; title: string; duration: string };
  link?: string;
}

interface Section {
  item_type: string;
  /**
   * The place in the list, except for the two sections made from catalogue groups, which carry the
   * group's id: 11 stands fourth and 21 seventh. It has to stay unique among the sections if it is
   * to tell them apart.
   */
  item_id: number;
  /**
   * Null on the menu section, the one without a name.
   */
  name: string | null;
  ratio?: number;
  data: Item[];
}

/** Names on the home are short: there is room for two words. */
const category = (id: number, name: string): Item => ({
  target_type: "secondary_category",
  target_id: id,
  name,
  icon: iconOf(categoryOf(id)!),
});
/**
 * The icon's file name comes from the thumb's: "x.svg" becomes "x_icon.svg", so a category listed
 * through category needs both files. It may stand below category because that is first called when
 * sections is built; sections can't move above this line.
 */
const iconOf = ({ thumb }: Category) => thumb.replace(".svg", "_icon.svg");

/**
 * target_id is undefined where the target needs none, as for offer_list. For a voucher it is the
 * promotion's id and for an offer the offer's: 33 and 14 below are both found in offers.ts.
 */
const banner = (target_type: string, target_id: number | undefined, name: string, file: string): Item => ({
  target_type,
  target_id,
  name,
  app_banner: picture(file),
});
/**
 * The same as banner, but the picture goes into icon, which is where the menu's items have it.
 */
const tile = (target_type: string, target_id: number | undefined, name: string, file: string): Item => ({
  target_type,
  target_id,
  name,
  icon: picture(file),
});

/**
 * The id has to exist in the catalogue: the "!" only quiets the type check, and reading popular.id
 * below would throw.
 */
const popular = categoryGroups.find(({ id }) => id === 11)!;
const cheap = serviceGroups.find(({ id }) => id === 21)!;

/** From top to bottom: one of every kind that the app can draw. */
const sections: Section[] = [
  {
    item_type: "slider",
    item_id: 1,
    name: "Highlights",
    ratio: 0.5,
    data: [
      banner("secondary_category", 15, "AC Servicing", "hero_ac"),
      banner("secondary_category", 7, "Home Cleaning", "hero_cleaning"),
      {
        target_type: "category_group",
        target_id: 13,
        name: "Moving In",
        app_banner: picture("video_home"),
        is_video: 1,
        video: { link: "/pictures/video_home.webm", title: "Moving day with Zelvo", duration: "00:08" },
      },
      { ...banner("service", 4001, "Facial", "hero_beauty"), category_id: 40 },
    ],
  },
  {
    item_type: "master_categories",
    item_id: 2,
    name: "All Services",
    data: [
      category(15, "AC Care"),
      category(7, "Cleaning"),
      category(40, "Salon"),
      category(31, "Plumber"),
      category(30, "Electrician"),
      category(50, "Shifting"),
      category(221, "Car Rental"),
      category(10, "Pest Control"),
      category(32, "Painting"),
      category(16, "Fridge"),
      category(18, "Washing Machine"),
      category(22, "Stove & Geyser"),
      category(41, "Men’s Salon"),
      category(11, "Laundry"),
      category(33, "Carpenter"),
      category(60, "Car Wash"),
    ],
  },
  {
    item_type: "menu",
    item_id: 3,
    name: null,
    data: [
      tile("service_group", 22, "Ready for summer", "campaign_summer"),
      tile("category_group", 13, "Moving in?", "campaign_moving"),
      tile("gift_card", undefined, "Give a gift card", "campaign_gift"),
      tile("service_group", 23, "Festival cleaning", "campaign_festival"),
      tile("secondary_category", 223, "Weekend trip", "campaign_trip"),
      tile("service_group", 24, "Before the wedding", "campaign_wedding"),
    ],
  },
  {
    item_type: "category_group",
    item_id: popular.id,
    name: popular.name,
    data: popular.members.map((id) => {
      // Here the name is the catalogue's own and the picture is app_thumb, unlike the short names
      // and icons that category makes.
      const { name, app_thumb } = categoryOf(id)!;
      return { target_type: "secondary_category", target_id: id, name, app_thumb };
    }),
  },
  {
    item_type: "banner",
    item_id: 5,
    name: "Car Rental",
    ratio: 0.5,
    data: [banner("secondary_category", 221, "Car Rental", "banner_car")],
  },
  {
    item_type: "grid",
    item_id: 6,
    name: "On the Move",
    data: [category(222, "Inside City"), category(223, "Outside City"), category(60, "Car Wash"), category(50, "Shifting")],
  },
  {
    item_type: "service_group",
    item_id: cheap.id,
    name: cheap.name,
    data: cheap.members.map((id) => {
      // The category comes from the service itself, so a service that moves to another category is
      // still linked rightly.
      const { name, category_id, app_thumb } = serviceOf(id)!;
      return { target_type: "service", target_id: id, category_id, name, app_thumb };
    }),
  },
  {
    item_type: "banner_group",
    item_id: 8,
    name: "Offers",
    ratio: 0.5,
    data: [
      banner("voucher", 33, "15% off AC care", "offer_15"),
      banner("offer", 14, "Half price for your laundry", "offer_50"),
      banner("offer_list", undefined, "All offers", "offer_gift"),
    ],
  },
];

// A phone shows the home that it keeps until there is a newer one: a change above comes with the next start.
const startedAt = new Date();

/**
 * Both times come from one startedAt, so they name the same second, once as text and once as whole
 * seconds since 1970. It is the system's clock, not a world's, so moving a world's time doesn't
 * make the home newer.
 */
export const homeSettings = {
  sections,
  pop_up: null,
  updated_at: dateAndTime(startedAt),
  updated_at_timestamp: Math.floor(startedAt.getTime() / 1000),
  min_order_amount_for_emi: 5000,
};
