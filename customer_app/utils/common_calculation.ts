/*
 * Turns a service's discount into a short label; the one ending in OFF is built from the cart's,
 * so both change together.
 */
import { taka } from "toolkit/amounts.ts";
import type { Service } from "../models/service_list_response.ts";

export class CommonCalculation {
  /** "10% OFF" or "৳150 OFF"; empty without a discount. */
  static getDiscountText(service: Pick<Service, "discount"> | null | undefined): string {
    const label = CommonCalculation.getCartDiscountText(service);
    return label && `${label} OFF`;
  }

  /** "10%" or "৳150"; empty without a discount. */
  static getCartDiscountText(service: Pick<Service, "discount"> | null | undefined): string {
    const discount = service?.discount;
    if (!discount) return "";
    // Only exactly 1 means a percentage, and its fraction is cut, not rounded: 12.9 gives "12%".
    return discount.is_percentage === 1 ? `${Math.trunc(discount.value)}%` : taka(discount.value);
  }
}
