/*
 * Turns the payload of a tapped notification into a screen. A link is opened outside the app
 * first; then the payload's values become texts, and the first fitting row of a table picks one
 * call of the deep link router. That call runs inside `NotificationManager.lead`, which learns
 * from its answer whether a screen has opened. A payload without a type or without a fitting row
 * ends quietly, and so does an id that should be a whole number and isn't.
 */
import { launch } from "toolkit/launcher.ts";
import { DeepLinkManager } from "../deeplink/deep_link_manager.ts";
import { DeeplinkRouter } from "../deeplink/deeplink_router.tsx";
import { NotificationManager } from "./notification_manager.ts";

type Payload = Record<string, unknown>;

interface Notice {
  type: string;
  /** "event_id". */
  id: string | undefined;
  /**
   * Compared as text, so the number 1 and "1" both mean a master category. Any value but "1" and
   * "0" fits neither category row.
   */
  isParent: string | undefined;
  openURL: string | undefined;
  payload: Payload;
}

/**
 * A class of its own, so that `routeNotification` can swallow this error and still pass on the
 * others.
 */
class UnusableId extends Error {}

/**
 * Takes digits with an optional sign and blanks around them: " 42 " gives 42, while "4.2", an
 * empty text and a missing value throw.
 */
function wholeNumber(value: unknown): number {
  const text = String(value ?? "").trim();
  if (!/^[+-]?\d+$/.test(text)) throw new UnusableId();
  return Number(text);
}

const router = DeeplinkRouter.instance;
/**
 * A missing id becomes -999 and still reaches the router; one that is there but can't be read
 * throws.
 */
const idOf = ({ id }: Notice) => wholeNumber(id ?? "-999");
/**
 * Compares the whole type regardless of case, so `name` must be given in lower case: "Job" fits
 * "job".
 */
const isType = (name: string) => (notice: Notice) => notice.type.toLowerCase() === name;
/**
 * Finds the name anywhere in the type, but case counts.
 */
const names = (name: string) => (notice: Notice) => notice.type.includes(name);
const isCategory = isType("category");

/** The first row that fits says what a notification opens. */
const routes: readonly (readonly [fits: (notice: Notice) => boolean, open: (notice: Notice) => boolean | Promise<boolean>])[] = [
  [({ type }) => type === "credit", () => router.goToCredit()],
  [(notice) => isType("job")(notice) && notice.id !== undefined, ({ id }) => router.goToOrderDetail(id!)],
  [(notice) => isCategory(notice) && notice.isParent === "1", (notice) => router.goToMasterCategories(idOf(notice))],
  [(notice) => isCategory(notice) && notice.isParent === "0", (notice) => router.goToSecondaryCategory(idOf(notice))],
  [names("CategoryGroup"), (notice) => router.goToCategoryGroup(idOf(notice))],
  [names("ServiceGroup"), (notice) => router.goToServiceGroup(idOf(notice))],
  [
    (notice) => names("ExternalProject")(notice) && notice.openURL !== undefined,
    ({ openURL }) => router.goToExternalLink(openURL!),
  ],
  [
    names("Zelvo\\Dal\\Service\\Service"),
    (notice) => router.goToServiceDetail(wholeNumber(notice.payload.category_id ?? "-999"), idOf(notice)),
  ],
  [names("Promotion"), ({ payload }) => router.goToPromo(promoOf(payload.promo_code))],
  [
    isType("info"),
    ({ id, payload }) => router.goToComplainDetail(wholeNumber(id), wholeNumber(payload.job_id)),
  ],
  [({ type }) => type === "GiftCard", () => router.goToVoucher()],
];

/** The code travels inside a link. */
function promoOf(link: unknown): string | undefined {
  try {
    // A code that can't be read must not keep the promotion closed: the router is then called
    // without one.
    return DeepLinkManager.instance.getTargetIdFromParam(String(link), "promo");
  } catch {
    return undefined;
  }
}

/**
 * Only null and undefined count as missing. 0 becomes "0", which the row for secondary categories
 * needs.
 */
function textOf(value: unknown): string | undefined {
  return value === undefined || value === null ? undefined : String(value);
}

export async function routeNotification(payload: Payload | undefined, link: string | undefined): Promise<void> {
  // A link that doesn't open ends the routing here, before any screen is chosen.
  if (link && !(await launch(link))) throw new Error(`Could not launch ${link}`);
  const type = textOf(payload?.event_type);
  if (!payload || type === undefined) return;
  const notice = {
    type,
    id: textOf(payload.event_id),
    isParent: textOf(payload.is_parent),
    openURL: textOf(payload.openURL),
    payload,
  };
  const open = routes.find(([fits]) => fits(notice))?.[1];
  if (!open) return;
  try {
    // Ids are parsed inside `open`, so an unusable one makes `lead` reject, and `lead` has by then
    // taken back `isLinkNavigation`.
    await NotificationManager.instance.lead(() => open(notice));
  } catch (error) {
    if (!(error instanceof UnusableId)) throw error;
  }
}
