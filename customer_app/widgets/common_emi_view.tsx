import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import emiIcon from "../assets/images/emi_icon_transparent.svg";
import { EMIView } from "../screens/screens.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { ColorUtils } from "../utils/style/color_utils.tsx";

const [dark, light] = ColorUtils.purpleGradient;

/** Tells that the amount can be paid in instalments; a tap explains how. */
export function CommonEMIView() {
  return (
    <button
      type="button"
      className="flex w-full items-center gap-3 rounded-lg px-4 py-3 text-left text-white active:brightness-95"
      // White can be read only on the dark part.
      style={{ background: `linear-gradient(to right, ${dark} 70%, ${light} 110%)` }}
      onClick={() => void NavigationUtil.goToNextScreen(<EMIView />)}
    >
      <img src={emiIcon} alt="" width={36} height={36} />
      <span className="min-w-0 flex-1">
        <span className="block font-semibold">EMI Available</span>
        <span className="mt-0.5 line-clamp-2 text-xs">For any service greater than BDT 5,000</span>
      </span>
      <ChevronRightIcon />
    </button>
  );
}
