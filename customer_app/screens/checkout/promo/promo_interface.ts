import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";

export interface PromoInterface {
  /** Was selected until the order became too small for it. */
  readonly missedPromotion: ValidPromotions | undefined;
  /** For these categories nobody knows what is offered: the question got lost. None when all have answered. */
  onOffersUnknown(categoryIds: number[]): void;
  /** An answer has come after nobody waited for it any more. */
  onOffersLate(): void;
  /** There are promotions for the cart, at least one. */
  onPromoListLoadingSuccess(promotions: ValidPromotions[]): void;
  /** Nothing applies. */
  onNoPromotion(): void;
  /** A code was accepted. */
  onPromoApplied(promotion: ValidPromotions, offered: ValidPromotions[]): void;
  /** The selected promotion has another amount by now, or is gone. With what its category is offered now, if that is known. */
  onPromotionChanged(promotion: ValidPromotions | undefined, offered?: ValidPromotions[]): void;
}
