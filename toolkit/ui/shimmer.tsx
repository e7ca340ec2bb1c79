import type { CSSProperties } from "react";

interface ShimmerProps {
  /** A picture under the moving light. */
  picture?: string;
  className?: string;
  style?: CSSProperties;
}

/** The grey block that stands where something is still loading. Fills its place. */
export function Shimmer({ picture, className = "", style }: ShimmerProps) {
  return (
    <span className={`relative block size-full overflow-hidden bg-line ${className}`} style={style} aria-hidden="true">
      {picture && <img src={picture} alt="" className="size-full object-fill opacity-60" />}
      <span className="absolute inset-0 animate-shimmer bg-linear-to-r from-transparent via-white/70 to-transparent" />
    </span>
  );
}
