import type { ReactNode } from "react";
import { copyText } from "toolkit/clipboard.ts";
import { snackBar } from "toolkit/messages.tsx";
import copyIcon from "../assets/images/copy_button_svg.svg";

interface CopyButtonProps {
  text: string;
  /** What is said once it is copied. */
  message: string;
  background?: string;
  /** Stands before the icon. */
  children?: ReactNode;
}

/** Puts a number that people pass on on the clipboard. */
export function CopyButton({ text, message, background = "#000", children }: CopyButtonProps) {
  const copy = async () => {
    await copyText(text);
    snackBar.show(message, { background, milliseconds: 1000 });
  };
  return (
    <button
      type="button"
      aria-label={`Copy ${text}`}
      className="relative flex items-center gap-1.5 before:absolute before:-inset-2.5 active:opacity-60"
      onClick={() => void copy()}
    >
      {children}
      <img src={copyIcon} alt="" width={20} height={20} />
    </button>
  );
}
