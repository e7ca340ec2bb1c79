import { useEffect, useState } from "react";
import { Debouncer } from "../utils/debouncer.ts";
import { FittedText } from "./fitted_text.tsx";

interface SubmitButtonWithDebounceProps {
  text: string;
  onTap: () => void;
  fontSize?: number;
  height?: number;
  /** The width it is given when absent. */
  width?: number;
  disabled?: boolean;
  /** Looks disabled, yet every tap counts: to say what is still missing. */
  tapWhenDisabled?: boolean;
}

/** Lets taps through half a second apart, so that a double tap acts once. */
export class TapGate {
  private isOpen = true;
  private debouncer = new Debouncer();

  tap(action: () => void): void {
    if (!this.isOpen) return;
    this.debouncer.run(() => (this.isOpen = true));
    this.isOpen = false;
    action();
  }

  dispose(): void {
    this.debouncer.cancel();
  }
}

/** The main action of a screen. */
export function SubmitButtonWithDebounce(props: SubmitButtonWithDebounceProps) {
  const { text, onTap, fontSize = 16, height = 48, width, disabled = false, tapWhenDisabled = false } = props;
  const [gate] = useState(() => new TapGate());
  useEffect(() => () => gate.dispose(), [gate]);
  return (
    <button
      type="button"
      className={`block shrink-0 rounded-xl px-3 font-semibold text-white ${
        disabled ? "bg-[#C9CCD2]" : "bg-primary active:brightness-90"
      }`}
      style={{ height, width: width ?? "100%", fontSize }}
      disabled={disabled && !tapWhenDisabled}
      onClick={() => (disabled ? onTap() : gate.tap(onTap))}
    >
      {disabled ? text : <FittedText text={text} fontSize={fontSize} />}
    </button>
  );
}
