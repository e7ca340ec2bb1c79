import type { ReactNode } from "react";
import { Animation } from "toolkit/ui/animation.tsx";

export class LottieHelper {
  /** A frame animation of the app: hand over what imports its JSON file. */
  static fromAssets(animation: () => Promise<{ default: object }>, options: { repeat?: boolean } = {}): ReactNode {
    return <Animation animation={animation} {...options} />;
  }
}
