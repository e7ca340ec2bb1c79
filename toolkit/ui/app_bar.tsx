import type { ReactNode } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { IconButton } from "./icon_button.tsx";
import { BackIcon } from "./icons.tsx";

interface AppBarProps {
  title: string;
  /** How far the bar stands out: 0 casts no shadow. */
  elevation?: number;
  /** Takes the place of the back arrow. */
  leading?: ReactNode;
  /** At the bar's end. */
  trailing?: ReactNode;
}

/** The bar over a page, its title in the middle. */
export function AppBar({ title, elevation = 1, leading, trailing }: AppBarProps) {
  return (
    <Bar elevation={elevation}>
      <div className="flex w-14 justify-center">{leading ?? <BackButton />}</div>
      <div className="min-w-0 flex-1 py-1.5">
        {title && <h1 className="line-clamp-2 text-center text-xl/[1.2] font-semibold text-balance break-words">{title}</h1>}
      </div>
      <div className="flex min-w-14 justify-center">{trailing}</div>
    </Bar>
  );
}

interface WideAppBarProps {
  title: string;
  elevation?: number;
  /** The bar's only action, at its right end. */
  menu?: ReactNode;
  /** Around title and subtitle, as CSS writes it. */
  padding?: string | number;
  subTitle?: ReactNode;
}

/** The bar with its title at the left, and room for more. */
export function WideAppBar({ title, elevation = 1, menu, padding, subTitle }: WideAppBarProps) {
  const { navigator, entry } = useEntry();
  return (
    <Bar elevation={elevation}>
      {navigator.entries[0] !== entry ? (
        <div className="flex w-14 justify-center">
          <BackButton />
        </div>
      ) : (
        <div className="w-4" />
      )}
      <div className="min-w-0 flex-1" style={{ padding }}>
        {title && <h1 className="line-clamp-2 text-lg/6 font-semibold break-words">{title}</h1>}
        {subTitle}
      </div>
      {menu && <div className="pr-2">{menu}</div>}
    </Bar>
  );
}

function Bar({ elevation, children }: { elevation: number; children: ReactNode }) {
  return (
    <header
      className="pt-safe relative z-10 shrink-0 bg-white"
      style={{ boxShadow: elevation ? `0 ${elevation}px ${elevation * 3}px rgb(0 0 0 / 12%)` : undefined }}
    >
      <div className="flex min-h-14 items-center py-1">{children}</div>
    </header>
  );
}

/** The way back, wherever there is one. */
export function BackButton() {
  const { navigator, entry } = useEntry();
  // Not how many there are: a first page is also drawn anew while others cover it.
  if (navigator.entries[0] === entry) return null;
  return (
    <IconButton label="Back" onTap={() => void navigator.back()}>
      <BackIcon />
    </IconButton>
  );
}
