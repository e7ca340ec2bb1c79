import { useEffect, useState } from "react";
import { Debouncer } from "toolkit/debouncer.ts";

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

export function useTapGate(): TapGate {
  const [gate] = useState(() => new TapGate());
  useEffect(() => () => gate.dispose(), [gate]);
  return gate;
}
