import type { ReactNode } from "react";
import { Button } from "toolkit/ui/button.tsx";

interface PrimaryButtonProps {
  text: string;
  onTap: () => void;
  inactive?: boolean;
  /** False for the second choice beside a main one. */
  isPrimaryButton?: boolean;
  leadingIcon?: ReactNode;
  /** As on a `Button`. */
  final?: boolean;
}

export function PrimaryButton({ text, onTap, inactive, isPrimaryButton = true, leadingIcon, final }: PrimaryButtonProps) {
  return (
    <Button kind={isPrimaryButton ? "filled" : "outlined"} icon={leadingIcon} disabled={inactive} final={final} onTap={onTap}>
      {text}
    </Button>
  );
}
