import { startTransition, useEffect, useState } from "react";
import { afterPaint } from "toolkit/after_paint.ts";

/** False for the first drawing, true once it has been painted: what can wait for that is drawn then. */
export function usePainted(): boolean {
  const [isPainted, setIsPainted] = useState(false);
  useEffect(() => afterPaint(() => startTransition(() => setIsPainted(true))), []);
  return isPainted;
}
