import { useEffect, useEffectEvent } from "react";
import { useEntry } from "./navigator_view.tsx";

/** While the screen is open, every way back does this and nothing else. */
export function useInsteadOfBack(action: () => void): void {
  const { navigator, entry } = useEntry();
  const act = useEffectEvent(action);
  useEffect(
    () =>
      navigator.guardBack(entry, () => {
        act();
        return true;
      }),
    [navigator, entry],
  );
}
