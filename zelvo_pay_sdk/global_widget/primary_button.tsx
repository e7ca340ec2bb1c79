import type { ReactNode } from "react";
import { Button } from "toolkit/ui/button.tsx";

interface PrimaryButtonProps {
  text: string;
  onTap: () => void;
  inactive?: boolean;
  /** False for the second choice beside a main one. */
  isPrimaryButton?: boolean;
  leadingIcon?: ReactNode;
}

export function PrimaryButton({ text, onTap, inactive, isPrimaryButton = true, leadingIcon }: PrimaryButtonProps) {
  return (
    <Button kind={isPrimaryButton ? "filled" : "outlined"} icon={leadingIcon} disabled={inactive} onTap={onTap}>
      {text}
    </Button>
  );
}
