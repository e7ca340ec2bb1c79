import type { AnimationItem } from "lottie-web";
import { type ReactNode, useEffect, useRef } from "react";

export class LottieHelper {
  /** A frame animation of the app: hand over what its JSON file holds. Fits into its box. */
  static fromAssets(animation: object, { repeat = true }: { repeat?: boolean } = {}): ReactNode {
    return <Lottie animation={animation} repeat={repeat} />;
  }
}

function Lottie({ animation, repeat }: { animation: object; repeat: boolean }) {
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
