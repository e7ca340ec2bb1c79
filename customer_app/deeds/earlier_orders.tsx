import { taka } from "toolkit/amounts.ts";
import { isUnknown } from "toolkit/answer.ts";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Orders } from "../models/order_response.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { askBeforeRepeating } from "../screens/payment/ask_before_repeating.tsx";
import { hasHeard, isSameWish, type Ordering, type Unanswered, whatBecameOf } from "./orders.ts";
import { goToOrder, goToPayment } from "./ways.tsx";

/**
 * To be asked before an order goes out: an earlier one like it may be on its way. Gives the orders of an earlier one that was
 * placed and is this very wish, "none" when this one may go out, and nothing when the customer turns away.
 */
export async function settleEarlier(context: ViewContext, ordering: Ordering): Promise<readonly Orders[] | "none" | undefined> {
  for (let isRepeated = false; ; ) {
    const earlier = await whatBecameOf(ordering);
    const placed = earlier.filter(({ end }) => end.ok);
    const same = placed.find(({ order }) => isSameWish(order, ordering));
    if (same?.end.ok) {
      await hasHeard(same, { isSeen: true });
      return same.end.data;
    }
    if (placed[0]) {
      if (await isKept(context, placed[0], ordering)) return undefined;
      continue;
    }
    const unclear = earlier.find(({ order, end }) => !order.cartItemIds || (isUnknown(end) && !isSameCart(order, ordering)));
    if (!unclear || isRepeated) return "none";
    const choice = await askBeforeRepeating(context, doubtAbout(unclear.order, ordering));
    if (!choice) return undefined;
    // Whatever they say, it may have arrived meanwhile.
    isRepeated = choice === "repeat";
  }
}

/** What is ordered leaves the cart: as long as it is there, it can be ordered, however it is paid. */
const isSameCart = (earlier: Ordering, now: Ordering) =>
  isSameWish({ ...earlier, isPrepaid: false }, now) && (earlier.cartItemIds?.every((id) => now.cartItemIds?.includes(id)) ?? false);

/** Tells of an order that was placed and isn't what is wished now. False: they want this one as well. */
async function isKept(context: ViewContext, earlier: Unanswered, now: Ordering): Promise<boolean> {
  const { order, end } = earlier;
  const isCar = !order.cartItemIds;
  const cart = CartDataManager.instance;
  // What was ordered has left it, unless it was changed since.
  if (!isCar) await cart.getCartFromApi();
  const canHaveBoth = isCar || cart.isAtLeastOneItemSelected();
  const question = canHaveBoth ? " Do you want this one as well?" : "";
  const jobIds = end.ok ? end.data.flatMap(({ job_id }) => job_id ?? []) : [];
  const sheet = (
    <MessageSheet
      final
      title={isCar ? "You have booked a car already" : "You have ordered already"}
      message={inLines(...whatWas(order, now), "", `The connection was lost before we could show it to you.${question}`)}
      buttonText={canHaveBoth ? "Keep that one" : "Continue"}
      action={(close) => close("keep")}
      bottomButtonText={canHaveBoth ? `${isCar ? "Book" : "Order"} this one as well` : undefined}
      onTapBottomButton={(close) => close("both")}
    />
  );
  const answer = await context.show("sheet", sheet);
  const choice = canHaveBoth ? answer : "keep";
  await hasHeard(earlier, { isSeen: choice === "keep" });
  if (choice === "keep" && order.isPrepaid) goToPayment(jobIds);
  else if (choice === "keep") goToOrder(jobIds[0]);
  return choice !== "both";
}

const inLines = (...lines: string[]) => <span className="whitespace-pre-line">{lines.join("\n")}</span>;

function whatWas(order: Ordering, now: Ordering): string[] {
  const isAllElseSame = String(order.words) === String(now.words) && order.total !== now.total;
  return [...order.words, `for ${taka(order.total)}${isAllElseSame ? `, not ${taka(now.total)}` : ""}`];
}

function doubtAbout(order: Ordering, now: Ordering) {
  const isOther = !isSameWish(order, now);
  const wayOn = "The connection was lost on the way. Check again, or look among your orders, before you order once more.";
  return {
    title: `We don’t know yet whether your ${isOther ? "earlier " : ""}${order.cartItemIds ? "order is placed" : "car is booked"}`,
    message: isOther ? inLines(...whatWas(order, now), "", wayOn) : wayOn,
    repeatText: "Order again",
  };
}
