import type { ReactNode } from "react";
import { AppBar } from "toolkit/ui/app_bar.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { BackIcon, CloseIcon } from "toolkit/ui/icons.tsx";
import { useOwnEntry } from "../utils/navigation_util.tsx";

interface NewAppbarProps {
  title: string;
  /** Takes the place of going back. */
  onBack?: () => void;
  /** The way out is a cross: the screen is the end of something, or a sheet. */
  closes?: boolean;
  /** At the end of the bar. */
  actions?: ReactNode;
}

/** The bar of the wallet's pages: with it they close when the wallet is signed out. */
export function NewAppbar({ title, onBack, closes = false, actions }: NewAppbarProps) {
  useOwnEntry();
  const leading = onBack && (
    <IconButton label={closes ? "Close" : "Back"} onTap={onBack}>
      {closes ? <CloseIcon /> : <BackIcon />}
    </IconButton>
  );
  return <AppBar title={title} elevation={0} leading={leading} trailing={actions} />;
}
