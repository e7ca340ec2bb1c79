import type { World } from "../world.ts";
import type { Cart, CartItem } from "./carts.ts";
import type { Trip } from "./car_rental.ts";
import { categoryOf, serviceOf } from "./catalogue.ts";
import { earlierOrders } from "./earlier_orders.ts";
import { enter, follow, type JobEvent } from "./job_progress.ts";
import { sum } from "./job_sums.ts";
import type { Customer } from "./people.ts";
import { judge, promotions } from "./promotions.ts";
import { type PricedLine, type Sale, sale } from "./sale.ts";
import { schedules } from "./schedules.ts";

export interface OrderedService extends PricedLine {
  /** "yyyy-MM-dd" */
  date: string;
  /** "09:00:00-11:00:00" */
  slot: string;
}

/** One visit for the work of a category: what the customer follows and pays. Each order has one. */
export interface Job {
  id: number;
  orderId: number;
  /** As the customer knows the order: "D-" and its id. */
  code: string;
  customerId: number;
  categoryId: number;
  services: OrderedService[];
  promotion?: { id: number; code: string; amount: number };
  deliveryCharge: number;
  name: string;
  mobile: string;
  address: string;
  addressId: number;
  note: string;
  payType: "pay_now" | "pay_later";
  payments: { method: string; name: string; amount: number }[];
  placedAt: Date;
  /** Initiated: to be paid in advance, and not paid yet. */
  status: "Initiated" | "Pending" | "Accepted" | "Process" | "Served" | "Cancelled";
  /** What has happened to it, the latest last. */
  events: JobEvent[];
  /** Stays as it is until somebody moves it on. */
  isStill?: boolean;
  /** Who does the work, once that is known. */
  resource?: { name: string; picture: string };
  /** Shared by the orders of one checkout. */
  invoice?: string;
  /** The customer's, 1 to 5. */
  stars?: number;
  /** Of a rented car. */
  trip?: Trip;
}

type OrderedItem = Pick<
  CartItem,
  "service_id" | "category_id" | "quantity" | "options" | "schedule_date" | "schedule_start_time" | "schedule_end_time"
>;

interface Placement {
  customer: Customer;
  cart: Pick<Cart, "name" | "mobile" | "address" | "address_id" | "additional_info">;
  payType: Job["payType"];
  /** The id of the promotion for the category, if the customer chose one. */
  voucher?: number;
  items: OrderedItem[];
  invoice?: string;
  trip?: Trip;
}

function ordered(item: OrderedItem, shop: Sale): OrderedService {
  const line = shop.priced({ id: item.service_id, option: item.options, quantity: item.quantity });
  const slot = `${item.schedule_start_time}-${item.schedule_end_time}`;
  return { ...line, date: item.schedule_date ?? "", slot };
}

/** Every order placed, the latest last. */
export class Orders {
  readonly jobs: Job[];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
    this.jobs = earlierOrders(world);
  }

  of(customer: Customer): Job[] {
    const own = this.jobs.filter(({ customerId }) => customerId === customer.id);
    for (const job of own) follow(job, this.world.now());
    return own;
  }

  byJob(customer: Customer, id: number | string | undefined): Job | undefined {
    return this.of(customer).find((job) => job.id === Number(id));
  }

  /** Places what a cart holds of one category, an order for each visit, or tells why none is. */
  place({ customer, cart, payType, voucher, items, invoice, trip }: Placement): Job[] | { refusal: string } {
    const category = categoryOf(items[0]!.category_id)!;
    const shop = this.world.part(sale);
    const gone = items.find(({ service_id }) => !shop.service(service_id));
    if (gone) return { refusal: `${serviceOf(gone.service_id)!.name} is no longer available.` };
    const services = items.map((item) => ordered(item, shop));
    const promotion = this.world.part(promotions).find(({ id }) => id === voucher);
    if (voucher && !promotion) return { refusal: "Invalid promo code." };
    const judged = promotion && judge(promotion, services, customer);
    if (judged && "refusal" in judged) return judged;
    if (sum(services.map(({ price, discount }) => price - discount)) > (category.max_order_amount ?? Infinity)) {
      return { refusal: `${category.name} takes no orders above ৳${category.max_order_amount}.` };
    }
    const calendar = this.world.part(schedules);
    const visits = [...Map.groupBy(services, ({ date, slot }) => date + slot).values()];
    const bookings = visits.map(([one]) => ({ category: category.id, date: one!.date, slot: one!.slot }));
    const booked = bookings.filter((booking) => calendar.book(booking));
    if (booked.length < visits.length) {
      for (const booking of booked) calendar.release(booking);
      return { refusal: "The time slot is no longer available." };
    }
    // Delivery and promotion are the category's, however many visits it takes.
    let promised = judged?.amount ?? 0;
    return visits.map((own, at) => {
      const amount = Math.min(promised, sum(own.map(({ price }) => price)));
      promised -= amount;
      const orderId = this.world.newId();
      const job: Job = {
        id: this.world.newId(),
        orderId,
        code: `D-${orderId}`,
        customerId: customer.id,
        categoryId: category.id,
        services: own,
        promotion: promotion && { id: promotion.id, code: promotion.code, amount },
        deliveryCharge: at ? 0 : category.delivery_charge,
        name: cart.name ?? "",
        mobile: cart.mobile ?? "",
        address: cart.address ?? "",
        addressId: cart.address_id ?? 0,
        note: cart.additional_info ?? "",
        payType,
        payments: [],
        placedAt: this.world.now(),
        status: "Initiated",
        events: [],
        invoice,
        trip,
      };
      if (payType === "pay_later") enter(job, "order_placed", job.placedAt);
      this.jobs.push(job);
      return job;
    });
  }
}

/** `world.part(orders)` */
export const orders = (world: World) => new Orders(world);
