import type { CSSProperties } from "react";

interface PictureProps {
  /** An imported picture. */
  file: string;
  /** Replaces the picture's own colours. */
  color?: string;
  fit?: "contain" | "cover" | "fill";
  height?: number | string;
  width?: number | string;
}

/** A drawing that comes with the app. */
export function Picture({ file, color, fit = "contain", height, width }: PictureProps) {
  const size: CSSProperties = { height, width };
  if (!color) return <img src={file} alt="" style={{ ...size, objectFit: fit }} />;
  const stretch = fit === "fill" ? "100% 100%" : fit;
  return (
    <span
      className="inline-block shrink-0"
      style={{ ...size, background: color, mask: `url("${file}") center / ${stretch} no-repeat` }}
    />
  );
}
