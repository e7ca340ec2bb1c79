import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { CommonResponse } from "../../models/common_response.ts";
import { OfferRepository } from "../../repository/offer_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { type PromoWish, wish } from "../orderjourney/cart_decisions.ts";

/** Adds a code to the customer's promotions. */
export async function askToAddPromo(promoCode: string): Promise<Reply<CommonResponse>> {
  const { latitude, longitude } = await LocationUtil.checkLocation();
  return new OfferRepository().addPromo({ promoCode, latitude: latitude!, longitude: longitude! });
}

/** In the cart the code is the customer's latest word on the category. */
export function wantPromo(wanted: PromoWish): void {
  const cart = CartDataManager.instance;
  void cart.readOnce().then(() => wish({ ...cart.order, atOnce: undefined }, wanted));
}

/**
 * The same with one tap on an offer for a category, whose code the customer wants then. Gives the marketplace's word for it, or
 * nothing: what went wrong is told then.
 */
export async function addPromo(context: ViewContext, promoCode: string, categoryId: number): Promise<string | undefined> {
  if (!(await Network.instance.checkNetworkWithToast())) return undefined;
  const reply = await context.whileLoading("Please wait...", () => askToAddPromo(promoCode));
  if (!reply.ok) return void toast.show(reply.message);
  wantPromo({ categoryId, code: promoCode });
  return reply.data.message ?? "";
}
