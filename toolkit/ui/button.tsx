import type { ReactNode } from "react";
import { Spinner } from "./spinner.tsx";
import { useTapGate } from "./tap_gate.ts";

interface ButtonProps {
  /** The text. */
  children: ReactNode;
  /** Without it the button sends the form it stands in. */
  onTap?: () => void;
  /** `filled` is the one thing to do here, `outlined` the other way, `plain` the quiet one. */
  kind?: "filled" | "outlined" | "plain";
  /** `large` fills the width it is given. */
  size?: "large" | "medium" | "small";
  /** Stands before the text. */
  icon?: ReactNode;
  /** Its action is running: a spinner takes the icon's place, and taps don't count. */
  busy?: boolean;
  disabled?: boolean;
  /** Hears the taps on a disabled button, to say what is still missing. */
  onTapDisabled?: () => void;
  /** A double tap acts once. */
  once?: boolean;
  /** Orders, pays, books or cancels, and nothing asks again: right after another tap, it must have been there for longer. */
  final?: boolean;
  /** Where the text alone doesn't say enough. */
  label?: string;
  /** For its place among others, not for its looks. */
  className?: string;
}

const kinds = {
  filled: { on: "px-4 bg-primary text-white active:brightness-90", off: "px-4 bg-line text-ink-muted" },
  outlined: {
    on: "px-4 border border-primary bg-white text-primary active:bg-primary/5",
    off: "px-4 border border-line-strong bg-white text-ink-faint",
  },
  plain: { on: "px-2 text-primary active:bg-primary/5", off: "px-2 text-ink-faint" },
};
const sizes = {
  large: "min-h-12 w-full gap-2.5 rounded-xl py-1",
  medium: "min-h-10 gap-2 rounded-lg py-1 text-sm/[1.25]",
  small: "min-h-8 min-w-20 gap-1.5 rounded-lg py-1 text-xs",
};

export function Button(props: ButtonProps) {
  const { children, onTap, kind = "filled", size = "large", icon, busy = false, disabled = false, once = false } = props;
  const gate = useTapGate();
  return (
    <button
      type={onTap ? "button" : "submit"}
      aria-label={props.label}
      aria-busy={busy || undefined}
      data-final={props.final || undefined}
      className={`reach relative flex shrink-0 items-center justify-center text-center leading-tight font-semibold ${kinds[kind][disabled ? "off" : "on"]} ${sizes[size]} ${props.className ?? ""}`}
      disabled={disabled && !props.onTapDisabled}
      onClick={() => {
        if (busy) return;
        if (disabled) props.onTapDisabled?.();
        else if (once && onTap) gate.tap(onTap);
        else onTap?.();
      }}
    >
      {busy ? <Spinner size={size === "large" ? 20 : 16} className="" /> : icon}
      {children}
    </button>
  );
}
