import type { CSSProperties } from "react";

export class CommonStyle {
  static titleMedium(): CSSProperties {
    return { color: "#2F3137", fontSize: 16, fontWeight: 600 };
  }

  static titleMediumNew(): CSSProperties {
    return { color: "#141A33", fontSize: 18, fontWeight: 600 };
  }

  /** A CSS colour from a server's "#RRGGBB", or "AARRGGBB" with the opacity first. Throws when it is none. */
  static hexToColor(text: string): string {
    const digits = text.replaceAll("#", "").toUpperCase();
    const argb = digits.length === 6 ? `FF${digits}` : digits;
    if (!/^[\dA-F]{1,8}$/.test(argb)) throw new TypeError("Not a colour");
    const [alpha, rgb] = [argb.padStart(8, "0").slice(0, 2), argb.padStart(8, "0").slice(2)];
    return `#${rgb}${alpha === "FF" ? "" : alpha}`;
  }
}
