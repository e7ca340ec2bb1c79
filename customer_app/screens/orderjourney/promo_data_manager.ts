import { ofSession } from "toolkit/session.ts";
import type { ValidPromotions } from "../../models/order_promo_list_response.ts";

/** The promotions known for each category. Emptied whenever the checkout opens. */
export class PromoDataManager {
  static get instance(): PromoDataManager {
    return ofSession(PromoDataManager);
  }

  private readonly promos = new Map<number, ValidPromotions[]>();

  /** The category's own list: what is added to it stays. */
  categoryWisePromos(categoryId: number): ValidPromotions[] {
    const known = this.promos.get(categoryId) ?? [];
    this.promos.set(categoryId, known);
    return known;
  }

  addCategoryWisePromos(categoryId: number, promotions: ValidPromotions[]): void {
    const known = this.promos.get(categoryId);
    if (known) known.push(...promotions);
    else this.promos.set(categoryId, promotions);
  }

  clearPromos(categoryId: number): void {
    this.promos.delete(categoryId);
  }

  clearAllPromos(): void {
    this.promos.clear();
  }
}
