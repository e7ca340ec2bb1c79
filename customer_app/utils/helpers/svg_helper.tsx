import type { ReactNode } from "react";

interface SvgOptions {
  /** Replaces the picture's own colours. */
  color?: string;
  fit?: "contain" | "cover" | "fill";
  height?: number | string;
  width?: number | string;
}

export class SvgHelper {
  /** A vector picture of the app: hand over the imported file. */
  static fromAssets(file: string, { color, fit = "contain", height, width }: SvgOptions = {}): ReactNode {
    if (!color) return <img src={file} alt="" style={{ height, width, objectFit: fit }} />;
    const size = fit === "fill" ? "100% 100%" : fit;
    return (
      <span
        className="inline-block"
        style={{ height, width, background: color, mask: `url("${file}") center / ${size} no-repeat` }}
      />
    );
  }
}
