import type { AnimationItem } from "lottie-web";
import { useEffect, useRef } from "react";

interface AnimationProps {
  /** What its JSON file holds. */
  animation: object;
  repeat?: boolean;
}

/** A frame animation that comes with the app. Fits into its box. */
export function Animation({ animation, repeat = true }: AnimationProps) {
  const box = useRef<HTMLDivElement>(null);
  useEffect(() => {
    let playing: AnimationItem | undefined;
    let gone = false;
    const play = async () => {
      // The player is large: the screen around it must not wait for it.
      const { default: lottie } = await import("lottie-web/build/player/lottie_light");
      if (gone || !box.current) return;
      playing = lottie.loadAnimation({ container: box.current, renderer: "svg", loop: repeat, animationData: animation });
    };
    void play();
    return () => {
      gone = true;
      playing?.destroy();
    };
  }, [animation, repeat]);
  return <div ref={box} className="size-full" aria-hidden="true" />;
}
