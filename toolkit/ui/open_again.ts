import type { ReactElement } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";

/** Opens a screen anew in the place of the one that failed; whoever waits for it goes on waiting. */
export function useOpenAgain(): (screen: ReactElement) => void {
  const { navigator, entry } = useEntry();
  return (screen) => {
    if (!navigator.isOpen(entry)) return;
    navigator.replace(entry, screen, { name: entry.name, args: entry.args, transition: "fade", handOn: true });
  };
}
