import { autorun } from "mobx";
import { type RefObject, useEffect, useEffectEvent } from "react";
import { watchForeground } from "toolkit/app_life.ts";
import { useEntry } from "toolkit/navigator_view.tsx";

/** Tells each time the element comes to be seen as a whole, with nothing over its page, and each time that ends. */
export function useFullyVisible(element: RefObject<Element | null>, onChange: (isVisible: boolean) => void): void {
  const { navigator, entry } = useEntry();
  const tell = useEffectEvent(onChange);
  useEffect(() => {
    let isOnScreen = false;
    let isInFront = true;
    let wasSeen = false;
    const update = () => {
      const isSeen = isOnScreen && isInFront && navigator.top === entry;
      if (isSeen !== wasSeen) tell(isSeen);
      wasSeen = isSeen;
    };
    // A fraction of a pixel may be missing where everything is seen.
    const watch = new IntersectionObserver(
      ([seen]) => {
        isOnScreen = seen!.intersectionRatio >= 0.99;
        update();
      },
      { threshold: 0.99 },
    );
    watch.observe(element.current!);
    const unwatch = [
      () => watch.disconnect(),
      autorun(update),
      watchForeground((inFront) => {
        isInFront = inFront;
        update();
      }),
    ];
    return () => unwatch.forEach((stop) => stop());
  }, [element, navigator, entry]);
}
