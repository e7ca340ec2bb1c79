/** The one source of the time of day. Tests and the services' day set it; timers run on real time. */
let offsetMs = 0;

export const clock = {
  now: (): Date => new Date(Date.now() + offsetMs),
  nowMs: (): number => Date.now() + offsetMs,
  /** From here on the clock runs from the given moment. */
  set(moment: Date | string): void {
    offsetMs = new Date(moment).getTime() - Date.now();
  },
  reset(): void {
    offsetMs = 0;
  },
};

export function wait(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds));
}
