/*
 * Draws a service as a button with its picture and English name, and passes its keyword to the
 * home's routing when tapped. onCard changes only the look: a white tile with a smaller picture.
 */
import type { FeatureModel } from "../../core/feature_manager/feature_manager_repository.ts";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { ZPayHomeSettingsRouting } from "./home_settings_routing.tsx";

/** One service of the wallet, by its sign and name. */
export function FeatureCell({ feature, onCard }: { feature: FeatureModel; onCard?: boolean }) {
  // A feature without a keyword gets "", which the routing has no screen for, so the tap does
  // nothing.
  const { nameEn, keyword = "", customerWalletLogo } = feature;
  return (
    <button
      type="button"
      className={`flex flex-col items-center gap-1.5 text-center text-xs active:opacity-60 ${
        onCard ? "rounded-2xl bg-white px-1 py-4 shadow-[0_1px_6px_rgb(0_0_0/6%)]" : ""
      }`}
      onClick={() => void ZPayHomeSettingsRouting.onZelvoMenuItemClickV2(keyword)}
    >
      <CustomImageView image={customerWalletLogo} className={onCard ? "size-11" : "size-14"} />
      {nameEn}
    </button>
  );
}
