import type { ReactNode } from "react";
import { Button } from "toolkit/ui/button.tsx";

interface AllOverButtonProps {
  text: string;
  onTap: () => void;
  /** Stands before the text. */
  icon?: ReactNode;
}

/** The button over the full width of sheets and forms. */
export function AllOverButton({ text, ...rest }: AllOverButtonProps) {
  return <Button {...rest}>{text}</Button>;
}
