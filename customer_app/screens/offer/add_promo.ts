import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { CommonResponse } from "../../models/common_response.ts";
import { OfferRepository } from "../../repository/offer_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";

/** Adds a code to the customer's promotions. */
export async function askToAddPromo(promoCode: string): Promise<Reply<CommonResponse>> {
  const { latitude, longitude } = await LocationUtil.checkLocation();
  return new OfferRepository().addPromo({ promoCode, latitude: latitude!, longitude: longitude! });
}

/** The same with one tap. Gives the marketplace's word for it, or nothing: what went wrong is told then. */
export async function addPromo(context: ViewContext, promoCode: string): Promise<string | undefined> {
  if (!(await Network.instance.checkNetworkWithToast())) return undefined;
  const reply = await context.whileLoading("Please wait...", () => askToAddPromo(promoCode));
  if (reply.ok) return reply.data.message ?? "";
  toast.show(reply.message);
  return undefined;
}
