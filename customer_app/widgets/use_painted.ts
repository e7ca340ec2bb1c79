import { startTransition, useEffect, useState } from "react";

/** False for the first drawing, true once it has been painted: what can wait for that is drawn then. */
export function usePainted(): boolean {
  const [isPainted, setIsPainted] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    // A frame's callbacks run before it is painted, a timer after it.
    const frame = requestAnimationFrame(() => (timer = setTimeout(() => startTransition(() => setIsPainted(true)))));
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, []);
  return isPainted;
}
