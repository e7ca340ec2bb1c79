/*
 * Draws a card that offers a phone call to the hotline, with a picture at the left and the text
 * and button at the right. It keeps no state of its own: a tap goes straight to LaunchUtils.
 */
import { Button } from "toolkit/ui/button.tsx";
import agent from "../../../assets/images/help_guy.svg";
import { hotline, LaunchUtils } from "../../../utils/launch_utils.ts";
import { ColorUtils } from "../../../utils/style/color_utils.tsx";

const [light, dark] = ColorUtils.blueGradient;

export function NeedHelpCard() {
  // The picture's box is 200px high and stands on the bottom edge of a 190px section, so its top
  // 10px rise above the card. Clipping the section would cut them off. A call that fails is
  // swallowed, so the tap has no unhandled rejection.
  return (
    <section
      className="relative mx-4 flex h-[190px] justify-end rounded-2xl text-white"
      // White can't be read on the light end, which is the picture's.
      style={{ background: `linear-gradient(90deg, ${light}, ${dark} 60%)` }}
    >
      <div className="absolute bottom-0 left-0 h-[200px] w-[38%] overflow-hidden rounded-bl-2xl">
        <img src={agent} alt="" loading="lazy" className="absolute -left-9 h-full max-w-none" />
      </div>
      <div className="relative flex w-3/5 flex-col items-start justify-center py-4 pr-4">
        <h2 className="text-xl font-semibold">Need help?</h2>
        <p className="mt-1.5 text-xs/[1.5]">
          Our expert service agents are just one call away! Just give us a call and we will be happy to help you find your
          desired services.
        </p>
        <Button size="medium" className="mt-3" onTap={() => void LaunchUtils.sendCall(hotline).catch(() => {})}>
          Call Now
        </Button>
      </div>
    </section>
  );
}
