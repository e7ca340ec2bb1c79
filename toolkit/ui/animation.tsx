import type { AnimationItem } from "lottie-web";
import { useEffect, useRef } from "react";

interface AnimationProps {
  /** Imports its JSON file. Must stay the same function. */
  animation: () => Promise<{ default: object }>;
  repeat?: boolean;
}

/** A frame animation that comes with the app. Fits into its box. */
export function Animation({ animation, repeat = true }: AnimationProps) {
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    let playing: AnimationItem | undefined;
    let gone = false;
    const play = async () => {
      // Both are large: the screen around them must not wait for them.
      const [{ default: lottie }, { default: animationData }] = await Promise.all([
        import("lottie-web/build/player/lottie_light"),
        animation(),
      ]);
      if (gone || !box.current) return;
      playing = lottie.loadAnimation({ container: box.current, renderer: "svg", loop: repeat, animationData });
    };
    void play();
    return () => {
      gone = true;
      playing?.destroy();
    };
  }, [animation, repeat]);
  return <div ref={box} className="size-full" aria-hidden="true" />;
}
