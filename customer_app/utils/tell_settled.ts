import { wait } from "toolkit/clock.ts";
import { toast } from "toolkit/messages.tsx";
import { inSession, ofSession } from "toolkit/session.ts";
import { type Deed, settleOpenDeeds } from "../repository/open_deeds.ts";
import { CartDataManager } from "../screens/orderjourney/cart_data_manager.ts";
import { CheckoutRefresh, EventBusUtils, HomeRefresh, PaymentRefresh, ZelvoCreditHomeRefresh } from "./event_bus_utils.ts";

const news: Record<Deed["kind"], string> = {
  payment: "Your last payment has arrived.",
  voucher: "Your voucher is paid, and its credit is yours.",
  order: "Your order was placed.",
  booking: "Your car is booked.",
};

/** For deeds whose own screen isn't there any more to tell of their end. */
export function tellDone(kinds: readonly Deed["kind"][]): void {
  toast.show([...new Set(kinds.map((kind) => news[kind]))].join(" "), { milliseconds: 5000 });
  const bus = EventBusUtils.getInstance();
  // What was ordered has left the cart.
  if (kinds.includes("order")) void CartDataManager.instance.getCartFromApi().then(() => bus.fire(new CheckoutRefresh()));
  for (const event of [new HomeRefresh(), new PaymentRefresh(), new ZelvoCreditHomeRefresh()]) bus.fire(event);
}

/** A request that was on its way when the app was closed arrives after the first look. */
const pausesMs = [3000, 15_000, 60_000];

/** One look after the other, so that nothing is told twice. */
class Looks {
  private last = Promise.resolve(false);

  /** Gives whether something is still open. */
  next(): Promise<boolean> {
    return (this.last = this.last.then(async () => {
      const { done, isAnyOpen } = await settleOpenDeeds();
      if (done.length) tellDone(done.map(({ kind }) => kind));
      return isAnyOpen;
    }));
  }
}

/** Finds out what became of all that was begun before the app was closed or lost its connection, and tells the customer. */
export async function tellSettled(): Promise<void> {
  const looks = ofSession(Looks);
  for (const pause of pausesMs) {
    if (!(await looks.next())) return;
    await inSession(wait(pause));
  }
  await looks.next();
}
