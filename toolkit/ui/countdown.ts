import { useEffect, useState } from "react";
import { clock } from "toolkit/clock.ts";

/** The seconds until a moment, 0 once it is over. A sleeping phone loses none. */
export function useSecondsUntil(endsAt: number, isRunning = true): number {
  const [now, setNow] = useState(clock.nowMs());
  const left = Math.max(0, Math.ceil((endsAt - now) / 1000));
  const isTicking = isRunning && left > 0;
  useEffect(() => {
    if (!isTicking) return;
    const timer = setInterval(() => setNow(clock.nowMs()), 1000);
    return () => clearInterval(timer);
  }, [isTicking]);
  return left;
}

/** 125 is "02:05". */
export function minutesAndSeconds(seconds: number): string {
  const two = (part: number) => String(part).padStart(2, "0");
  return `${two(Math.floor(seconds / 60))}:${two(seconds % 60)}`;
}
