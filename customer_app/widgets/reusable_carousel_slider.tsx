/*
 * Lays the items side by side, each as wide as the frame, which hides all but the current page.
 */
import type { ReactNode } from "react";
import { SliderDots } from "toolkit/ui/slider_dots.tsx";
import { useSlideShow } from "toolkit/ui/slide_show.ts";

/** Pages that move on by themselves, round and round, except under a finger. */
export function ReusableCarouselSlider({ items }: { items: readonly ReactNode[] }) {
  // `frame` must sit on the clipping element around the row; `index` keeps the dots in step with
  // the page.
  const { frame, index } = useSlideShow({ pageMs: 6000 });
  return (
    <>
      <div ref={frame} className="h-[min(340px,40dvh)] overflow-hidden">
        <div className="flex h-full">
          {items.map((item, at) => (
            <div key={at} className="h-full min-w-0 flex-[0_0_100%]">
              {item}
            </div>
          ))}
        </div>
      </div>
      <div className="mt-4">
        <SliderDots currentIndex={index} count={items.length} />
      </div>
    </>
  );
}
