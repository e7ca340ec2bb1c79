import { toast } from "toolkit/messages.tsx";
import { OfferRepository } from "../../repository/offer_repository.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";

interface PromoAdder {
  showPostCallLoader(isLoading: boolean): void;
  onPromoAddSuccess(message: string): void;
}

/** Adds a code to the customer's promotions. A refusal is told, being offline isn't. */
export async function addPromo(view: PromoAdder, promoCode: string): Promise<void> {
  if (!(await Network.instance.checkNetwork())) return;
  const { latitude, longitude } = await LocationUtil.checkLocation();
  const customer = (await SharedPreference.getValue("user_id")) ?? "";
  view.showPostCallLoader(true);
  const refuse = (message: string) => {
    view.showPostCallLoader(false);
    toast.show(message);
  };
  await new OfferRepository().addPromo(
    customer,
    promoCode,
    refuse,
    ({ code, message }) => {
      if (code !== 200) return refuse(message ?? "");
      view.showPostCallLoader(false);
      view.onPromoAddSuccess(message ?? "");
    },
    latitude!,
    longitude!,
  );
}
