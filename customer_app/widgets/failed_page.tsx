import type { ReactElement } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { OutlinedButton } from "./outlined_button.tsx";

interface FailedPageProps {
  picture: ReactElement;
  title: string;
  text: string;
  onRetry: () => void;
}

/** What the pages for "it failed" and "no network" have in common. */
export function FailedPage({ picture, title, text, onRetry }: FailedPageProps) {
  return (
    <div className="h-full overflow-y-auto bg-white">
      <div className="flex min-h-full flex-col items-center justify-center px-8 py-6 text-center">
        {picture}
        <h2 className="mt-6 font-semibold">{title}</h2>
        <p className="mt-2 mb-6 max-w-80 text-sm/[1.5] text-[#868990]">{text}</p>
        <OutlinedButton text="Try Again" onTap={onRetry} />
      </div>
    </div>
  );
}

/** Opens a screen anew in the place of the one that failed; whoever waits for it goes on waiting. */
export function useOpenAgain(): (screen: ReactElement) => void {
  const { navigator, entry } = useEntry();
  return (screen) => {
    if (!navigator.isOpen(entry)) return;
    navigator.replace(entry, screen, { name: entry.name, args: entry.args, transition: "fade", handOn: true });
  };
}
