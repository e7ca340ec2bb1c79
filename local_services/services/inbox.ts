/*
 * Answers two requests: campaign banners for a place, and the notifications of one customer. The
 * campaigns are a fixed list, handed out whole once the query carries a position. Notifications
 * are composed anew for each request from the world's clock, so their ages stay the same while
 * their dates move with it. Nothing is stored between calls.
 */
import { dayAndTime } from "../dhaka.ts";
import { refuse, route } from "../route.ts";
import { forCustomer, nusrat } from "../seed/people.ts";
import type { World } from "../world.ts";

/**
 * `type` says what `type_id` points at, so change the two together: 15 is a secondary category, 12
 * a service. An entry that leads nowhere has `none` and a null id.
 */
const campaigns = [
  {
    id: 501,
    is_campaign: 1,
    type: "secondary_category",
    type_id: 15,
    title: "Cool rooms before the heat",
    short_description: "Have your air conditioner washed and checked now. Verified technicians, thirty days of warranty on repairs.",
    app_banner: "/pictures/banner_ac.svg",
    target_link: null,
  },
  {
    id: 502,
    is_campaign: 1,
    type: "service_group",
    type_id: 23,
    title: "Festival cleaning week",
    short_description: "Kitchen, sofa, windows: let the guests come. 10% off a whole home.",
    app_banner: "/pictures/banner_cleaning.svg",
    target_link: null,
  },
  {
    id: 503,
    is_campaign: 1,
    type: "secondary_category",
    type_id: 40,
    title: "The parlour comes to you",
    short_description: "Facials, hair and bridal make-up at home, by beauticians with their own kit.",
    app_banner: "/pictures/banner_beauty.svg",
    target_link: null,
  },
  {
    id: 505,
    is_campaign: 1,
    type: "service",
    type_id: 12,
    title: "A deep clean for every corner",
    short_description: "Two people, half a day, and nothing under the cupboards any more.",
    app_banner: "/pictures/banner_cleaning.svg",
    target_link: null,
  },
  {
    id: 504,
    is_campaign: 0,
    type: "none",
    type_id: null,
    title: "We now serve Uttara Sector 18",
    short_description: "More than two hundred experts have joined us there this month.",
    app_banner: "/pictures/banner_repair.svg",
    target_link: null,
  },
];

function notificationsOf(customerId: number, world: World): object[] {
  // Other customers get an empty list with code 200, not a refusal.
  if (customerId !== nusrat.id) return [];
  // Without a job number the notice becomes a promotion with `type_id` 0.
  const told = (hoursAgo: number, text: string, image: string, status: string, job?: number) => {
    // With the clock at 1 May 08:00, 26 hours ago gives 30 April 06:00.
    const at = new Date(world.now().getTime() - hoursAgo * 3_600_000);
    return {
      type: job ? "job" : "promotion",
      type_id: job ?? 0,
      text,
      image: `/pictures/${image}.svg`,
      updated_at: at.toISOString(),
      statuses: [{ text: status, icon: `/pictures/${image}_icon.svg`, date: dayAndTime.format(at) }],
    };
  };
  // Nothing sorts these afterwards, so they are written from the newest to the oldest.
  return [
    told(2, "Your expert for AC Servicing has been chosen. He calls you before he sets out.", "ac_servicing", "Accepted", 905_211),
    told(26, "Home Cleaning is done. How was it?", "home_cleaning", "Served", 904_876),
    told(75, "You have ৳350 of Zelvo Credit. It pays for any service.", "gift_cards", "Credit"),
  ];
}

/**
 * A missing or unreadable coordinate gives NaN and is refused, and so is a plain 0. The position
 * does not narrow the list.
 */
export const routes = [
  route("GET", "/marketplace/v2/campaigns", ({ query }) =>
    Number(query.lat) && Number(query.lng)
      ? { code: 200, message: "Successful", campaigns }
      : refuse(400, "Tell us where you are."),
  ),
  route(
    "GET",
    "/marketplace/v2/customers/:customer/notifications",
    forCustomer(({ id }, { world }) => ({ code: 200, message: "Successful", notifications: notificationsOf(id, world) })),
  ),
];
