/*
 * Holds the offers as constant data and turns the relative parts of one into what a reply needs.
 * Days are kept as distances from today, and datesOf makes dates of them for a given world;
 * picturesOf makes picture addresses of the banner's name. Neither changes the offer, so the same
 * list serves any number of worlds.
 */
import type { World } from "../world.ts";
import { picture } from "./catalogue.ts";

export interface Offer {
  id: number;
  /** The promotion that the customer gets; without one the offer only leads somewhere. */
  promotion?: number;
  /**
   * In the list below, "voucher" goes with a promotion and has a category as its targetId; the
   * other two go without one.
   */
  target: "voucher" | "category" | "category_group";
  /** A category, or a category group. */
  targetId: number;
  /** On the card; the first line is bold. */
  title: [string, string];
  description: string;
  /**
   * Pairs of a heading and the lines under it.
   */
  details: [string, string[]][];
  /**
   * Per cent with isPercent, otherwise taka: 15 with it is 15%, 100 without it is ৳100.
   */
  amount: number;
  isPercent?: boolean;
  /** From the first colour to the last. */
  colours: [string, string];
  banner: string;
  /** In days from today; it ends at noon. */
  from: number;
  /**
   * Counted like from: 2 means noon on the day after tomorrow.
   */
  until: number;
}

/**
 * Only words: an order's discount comes from judge in promotions.ts, so limits written here have
 * to agree with the promotion.
 */
const terms = (...lines: string[]): [string, string[]] => ["Good to know", lines];
/**
 * One array shared by several offers, so changing it in place would change them all.
 */
const how: [string, string[]] = ["How to get it", ["Apply the promo code here", "Book your service", "The discount is taken off at checkout"]];

/**
 * The home links to some of these by number, to offer 14 by its id and to the first by its
 * promotion, 33. Each has from below 0 and until above 0, so all of them are running on the day
 * they are counted from.
 */
export const offers: Offer[] = [
  {
    id: 12,
    promotion: 33,
    target: "voucher",
    targetId: 15,
    title: ["Save 15%", "on AC care"],
    description: "15% off repairs and installation.",
    details: [how, terms("Up to ৳300 off", "For orders above ৳500", "Not for services that are discounted already")],
    amount: 15,
    isPercent: true,
    colours: ["#5B63C9", "#1A1E51"],
    banner: "banner_ac",
    from: -13,
    until: 2,
  },
  {
    id: 13,
    promotion: 38,
    target: "voucher",
    targetId: 15,
    title: ["20% off", "two ACs or more"],
    description: "A fifth off when all are done in one visit.",
    details: [how, terms("Up to ৳500 off", "For orders above ৳1,200", "Not for services that are discounted already")],
    amount: 20,
    isPercent: true,
    colours: ["#2CC4B4", "#0D8578"],
    banner: "offer_20",
    from: -5,
    until: 16,
  },
  {
    id: 14,
    promotion: 39,
    target: "voucher",
    targetId: 11,
    title: ["Half price", "for your laundry"],
    description: "Washed, ironed and brought back in 48 hours.",
    details: [how, terms("Up to ৳300 off", "One promo code for each order")],
    amount: 50,
    isPercent: true,
    colours: ["#FFB36B", "#E86A3A"],
    banner: "offer_50",
    from: -2,
    until: 9,
  },
  {
    id: 15,
    promotion: 31,
    target: "voucher",
    targetId: 7,
    title: ["৳100 off", "a clean home"],
    description: "Home cleaning with our own supplies.",
    details: [how, terms("For orders above ৳1,000")],
    amount: 100,
    colours: ["#F0588F", "#A30B4E"],
    banner: "banner_cleaning",
    from: -20,
    until: 24,
  },
  {
    id: 16,
    target: "category_group",
    targetId: 13,
    title: ["Moving in?", "All in one place"],
    description: "Everything that the new home needs.",
    details: [["What you find", ["House shifting with a written price", "One wall in colour, ৳300 cheaper", "Cleaning before the first night"]]],
    amount: 300,
    colours: ["#7B83E0", "#3C4290"],
    banner: "banner_shifting",
    from: -8,
    until: 30,
  },
  {
    id: 17,
    target: "category",
    targetId: 223,
    title: ["Weekend trip", "with a driver"],
    description: "৳300 off every round trip from Dhaka.",
    details: [["Included", ["A driver who knows the road", "Fuel and air conditioning"]]],
    amount: 300,
    colours: ["#17B3A3", "#1A1E51"],
    banner: "banner_car",
    from: -1,
    until: 12,
  },
];

const noon = (world: World, day: number) => `${world.day(day)} 12:00:00`;

/**
 * Worked out anew at each call. Offer 14, with -2 and 9, starts at midnight two days ago and ends
 * at noon in nine days.
 */
export const datesOf = ({ from, until }: Offer, world: World) => ({
  start_date: `${world.day(from)} 00:00:00`,
  end_date: noon(world, until),
});

/**
 * One picture fills the four large fields; the icon is the same badge for every offer.
 */
export const picturesOf = ({ banner }: Offer) => ({
  thumb: picture(banner),
  app_thumb: picture(banner),
  banner: picture(banner),
  app_banner: picture(banner),
  icon: picture("offer_badge"),
});
