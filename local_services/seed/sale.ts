import { type Service, serviceOf } from "./catalogue.ts";
import { repriced } from "./catalogue/shapes.ts";

export interface Line {
  id: number;
  option: number[];
  quantity: number;
}

export interface PricedLine extends Line {
  /** For all units, before the discount. */
  price: number;
  /** What the service itself takes off. */
  discount: number;
}

/** What is sold, and for how much: as the catalogue says, until somebody changes it. */
export class Sale {
  private readonly changed = new Map<number, Service>();
  private readonly withdrawn = new Set<number>();

  /** None when it isn't offered. */
  service(id: number | string): Service | undefined {
    return this.withdrawn.has(Number(id)) ? undefined : this.known(id);
  }

  priced(line: Line): PricedLine {
    const { option_prices, fixed_upsell_price, fixed_price, discount: off } = this.known(line.id) ?? {};
    const chosen = option_prices?.find(({ option }) => String(option) === String(line.option));
    const tiers = chosen ? chosen.upsell_price : fixed_upsell_price;
    const tier = tiers?.find(({ min, max }) => line.quantity >= min && line.quantity <= max);
    const price = (tier?.price ?? chosen?.price ?? fixed_price ?? 0) * line.quantity;
    if (!off) return { ...line, price, discount: 0 };
    const discount = off.is_percentage ? Math.min((price * off.value) / 100, off.cap ?? 0) : off.value * line.quantity;
    return { ...line, price, discount: Math.min(discount, price) };
  }

  /** For one combination of answers, or for all. False when the service isn't sold so. */
  setPrice(id: number, price: number, option?: unknown): boolean {
    const service = this.known(id);
    const isSold = option === undefined || service?.option_prices?.some((one) => String(one.option) === String(option));
    if (!service || !isSold) return false;
    this.changed.set(id, repriced(service, price, option));
    return true;
  }

  offer(id: number, isOffered: boolean): void {
    if (isOffered) this.withdrawn.delete(id);
    else this.withdrawn.add(id);
  }

  private known(id: number | string): Service | undefined {
    return this.changed.get(Number(id)) ?? serviceOf(id);
  }
}

/** `world.part(sale)` */
export const sale = () => new Sale();
