import { toast } from "toolkit/messages.tsx";
import { OfferRepository } from "../../repository/offer_repository.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";

/**
 * Adds a code to the customer's promotions. Gives the marketplace's word for it, or nothing: what went wrong is told
 * then.
 */
export async function addPromo(promoCode: string, showPostCallLoader: (isLoading: boolean) => void): Promise<string | undefined> {
  if (!(await Network.instance.checkNetworkWithToast())) return undefined;
  const { latitude, longitude } = await LocationUtil.checkLocation();
  showPostCallLoader(true);
  const reply = await new OfferRepository().addPromo({ promoCode, latitude: latitude!, longitude: longitude! });
  showPostCallLoader(false);
  if (reply.ok) return reply.data.message ?? "";
  toast.show(reply.message);
  return undefined;
}
