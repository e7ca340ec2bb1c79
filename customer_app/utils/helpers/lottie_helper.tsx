import type { ReactNode } from "react";
import { Animation } from "toolkit/ui/animation.tsx";

export class LottieHelper {
  /** A frame animation of the app: hand over what its JSON file holds. */
  static fromAssets(animation: object, options: { repeat?: boolean } = {}): ReactNode {
    return <Animation animation={animation} {...options} />;
  }
}
