import type { ReactNode } from "react";
import { snackBar } from "toolkit/messages.tsx";
import { CopyButton as KitCopyButton } from "toolkit/ui/copy_button.tsx";

interface CopyButtonProps {
  text: string;
  label?: string;
  /** What is said once it is copied. */
  message: string;
  background?: string;
  /** Stands before the icon. */
  children?: ReactNode;
}

export function CopyButton({ message, background = "#000", ...rest }: CopyButtonProps) {
  return <KitCopyButton {...rest} onCopied={() => snackBar.show(message, { background, milliseconds: 1000 })} />;
}
