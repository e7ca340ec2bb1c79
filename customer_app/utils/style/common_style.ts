import type { CSSProperties } from "react";

export class CommonStyle {
  static titleMedium(): CSSProperties {
    return { color: "var(--color-ink)", fontSize: 16, fontWeight: 600 };
  }

  static titleMediumNew(): CSSProperties {
    return { color: "var(--color-ink)", fontSize: 18, fontWeight: 600 };
  }

  /** A CSS colour from a server's "#RRGGBB", or "AARRGGBB" with the opacity first. Throws when it is none. */
  static hexToColor(text: string): string {
    const digits = text.replaceAll("#", "").toUpperCase();
    if (!/^[\dA-F]{1,8}$/.test(digits)) throw new TypeError("Not a colour");
    const argb = (digits.length === 6 ? `FF${digits}` : digits).padStart(8, "0");
    // CSS has the opacity last.
    return `#${argb.slice(2)}${argb.slice(0, 2)}`;
  }
}
