/*
 * Draws one tile: a button whose white face holds a picture in a circle and a text, with an
 * optional badge over the lower edge.
 */
import type { FunctionComponent } from "react";
import type { DrawingProps } from "toolkit/ui/drawing.tsx";
import BetaBadge from "../../assets/pngs/beta_badge.svg?react";
import { ColorUtils } from "../../utils/style/color_utils.tsx";

interface TopServicesIconProps {
  text: string;
  Picture: FunctionComponent<DrawingProps>;
  isHighlighted?: boolean;
  isBeta?: boolean;
  onTap: () => void;
}

/**
 * Joined once when the module loads, as the colours don't depend on any props.
 */
const ring = `conic-gradient(${ColorUtils.servicesOutlineBorderGradient.join(", ")})`;

export function TopServicesIcon({ text, Picture, isHighlighted = false, isBeta = false, onTap }: TopServicesIconProps) {
  // The ring is the button's background showing through its 2 px padding. The padding stays
  // without a highlight, so the tile keeps its size. On a 375 px screen the text gets (335 + 40) *
  // 0.029, about 10.9 px.
  return (
    <button
      type="button"
      className="relative rounded-[18px] p-0.5 active:brightness-95"
      style={{ background: isHighlighted ? ring : undefined }}
      onClick={onTap}
    >
      <span className="flex h-14 items-center justify-center gap-2.5 rounded-2xl bg-white px-2">
        <span className="flex size-10 items-center justify-center rounded-full bg-surface-strong">
          <Picture width={32} />
        </span>
        {/* 2.9 % of the screen; the row is 40 px narrower. */}
        <span className="font-semibold text-ink" style={{ fontSize: "calc((100cqw + 40px) * 0.029)" }}>
          {text}
        </span>
      </span>
      {isBeta && <BetaBadge label="Beta" width={32} className="absolute -bottom-1.5 left-5" />}
    </button>
  );
}
