import type { ReactNode } from "react";

interface EKYCStatusContainerProps {
  title: string;
  /** How it stands, or what it is about. */
  sign: ReactNode;
  /** Makes it a button. */
  onTap?: () => void;
}

export function EKYCStatusContainer({ title, sign, onTap }: EKYCStatusContainerProps) {
  const Box = onTap ? "button" : "div";
  return (
    <Box className="flex w-full items-center gap-3 rounded-xl bg-surface-strong p-4 text-left font-medium" onClick={onTap}>
      <span className="flex size-6 shrink-0 items-center justify-center text-primary">{sign}</span>
      <span className="min-w-0">{title}</span>
    </Box>
  );
}
