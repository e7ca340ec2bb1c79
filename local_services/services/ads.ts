/*
 * Serves a fixed set of ads by placement and checks the events that are reported about them.
 * `shown` turns an entry into its public form with the help of the request's host, and `isEvent`
 * accepts reports about those same entries only. Events are checked but not stored, so no request
 * changes what a later one gets.
 */
import { Answer, type Incoming, refuse, route } from "../route.ts";

interface Ad {
  id: number;
  /** Every placement that shows it. */
  placements: string[];
  position: string;
  title: string;
  description: string;
  file: string;
  /** "small", "medium" or "jumbo"; the app has one size for videos. */
  size?: string;
  /** A page of the marketplace. */
  link?: string;
}

const client = { id: 3, name: "Zelvo", logo: "/pictures/home_cleaning_icon.svg", description: "Home services in Dhaka", website: null };

const ads: Ad[] = [
  {
    id: 71,
    placements: ["home", "payment"],
    position: "index-6",
    title: "Zelvo Pay",
    description: "Pay for any service from your phone",
    file: "ad_wallet.svg",
    size: "small",
  },
  {
    id: 72,
    placements: ["home"],
    position: "index-6",
    title: "Invite a friend",
    description: "A gift for both of you",
    file: "ad_refer.svg",
    size: "small",
    link: "/pages/campaign",
  },
  {
    id: 73,
    placements: ["home"],
    position: "index-10",
    title: "Moving day with Zelvo",
    description: "Packed, carried and put up again",
    file: "video_home.webm",
    link: "/pages/campaign",
  },
  {
    id: 74,
    placements: ["category", "order"],
    position: "index-2",
    title: "Spring cleaning",
    description: "20% off until the end of the month",
    file: "ad_cleaning.svg",
    size: "small",
    link: "/pages/campaign",
  },
];

/** Links must lead somewhere from a web view too: they name the host. */
function shown({ id, position, title, description, file, size, link }: Ad, placement: string, { headers }: Incoming) {
  // The file name decides the type: "video_home.webm" is a video, everything with another ending
  // an image. That entry has no size, so its `contentSize` is null. Pictures stay paths, while a
  // link gets the host that the request was sent to.
  return {
    id,
    title,
    description,
    content: `/pictures/${file}`,
    contentFileType: file.endsWith(".webm") ? "video" : "image",
    contentSize: size ?? null,
    link: link ? `http://${headers.host}${link}` : null,
    placement,
    position,
    startsAt: "2025-01-01T00:00:00.000Z",
    endsAt: "2035-01-01T00:00:00.000Z",
    client_logo: client.logo,
    client,
    product: { id: 2, name: "Zelvo", description: null, link: null },
  };
}

/**
 * The only keys an event may have. `userID` and `userIP` may be missing; the other four are
 * required by the checks in `isEvent`.
 */
const eventKeys = new Set(["ad", "eventType", "device", "userID", "userIP", "createdAt"]);

function isEvent(body: any): boolean {
  // The look-up of the ad has to come first: a missing body matches no id and stops there, so the
  // lines after it can read `body` directly. The time needs a fraction of a second:
  // "2025-03-01T10:00:00.000Z" passes, "2025-03-01T10:00:00Z" fails. A key that is present with
  // null fails as well.
  return (
    ads.some(({ id }) => id === body?.ad) &&
    ["load", "view", "click"].includes(body.eventType) &&
    body.device === "mobile" &&
    /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d+Z$/.test(body.createdAt) &&
    Object.entries(body).every(([key, value]) => eventKeys.has(key) && value !== null)
  );
}

export const routes = [
  route("GET", "/ad-manager/ads", (request) => {
    // Without a placement the list is empty, not complete. "home" gives the ads 71, 72 and 73,
    // "order" gives 74.
    const { placement = "", product } = request.query;
    if (product !== "2") return new Answer(400, { message: "Unknown product" });
    return ads.filter(({ placements }) => placements.includes(placement)).map((ad) => shown(ad, placement, request));
  }),
  route("POST", "/analytics/event/ads", ({ body }) =>
    isEvent(body) ? { code: 200, message: "Successful" } : new Answer(422, refuse(422, "This is no ad event.")),
  ),
  /** The caller's address as the internet would see it. */
  route("GET", "/analytics/ip", () => new Answer(200, "203.0.113.7", { "content-type": "text/plain" })),
];
