import { reaction } from "mobx";
import { startTransition, useEffect, useLayoutEffect, useState } from "react";

/** Runs the work once the frame that is being prepared is on the screen. Gives the way to call it off. */
export function afterPaint(work: () => void): () => void {
  let timer: ReturnType<typeof setTimeout>;
  // A frame's callbacks run before it is painted, a timer after it.
  const frame = requestAnimationFrame(() => (timer = setTimeout(work)));
  return () => {
    cancelAnimationFrame(frame);
    clearTimeout(timer);
  };
}

/**
 * What `read` works out of observable or followed things. When they change, this drawing lets the others go
 * first: for what lies further down and takes long. `read` must stay the same function.
 */
export function useAfterPaint<T>(read: () => T): T {
  const [value, setValue] = useState(read);
  useLayoutEffect(
    () => reaction(read, (now) => startTransition(() => setValue(() => now)), { scheduler: afterPaint }),
    [read],
  );
  return value;
}

/** False for the first drawing, true once it has been painted: what can wait for that is drawn then. */
export function usePainted(): boolean {
  const [isPainted, setIsPainted] = useState(false);
  useEffect(() => afterPaint(() => startTransition(() => setIsPainted(true))), []);
  return isPainted;
}
