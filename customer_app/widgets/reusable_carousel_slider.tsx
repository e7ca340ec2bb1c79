import useEmblaCarousel from "embla-carousel-react";
import { type ReactNode, useEffect, useState } from "react";
import { SliderDots } from "toolkit/ui/slider_dots.tsx";

interface ReusableCarouselSliderProps {
  items: readonly ReactNode[];
  /** As many dots as it has entries. */
  dotsSource: readonly unknown[];
}

/** Pages that move on by themselves, round and round, except under a finger. */
export function ReusableCarouselSlider({ items, dotsSource }: ReusableCarouselSliderProps) {
  const [frame, carousel] = useEmblaCarousel({ loop: true, duration: 40 });
  const [currentIndex, setCurrentIndex] = useState(0);

  useEffect(() => {
    if (!carousel) return;
    let timer: ReturnType<typeof setTimeout>;
    const pause = () => clearTimeout(timer);
    const goOn = () => {
      pause();
      timer = setTimeout(() => carousel.scrollNext(), 6000);
    };
    const onSelect = () => {
      setCurrentIndex(carousel.selectedScrollSnap());
      goOn();
    };
    carousel.on("select", onSelect).on("pointerDown", pause).on("pointerUp", goOn);
    goOn();
    return () => {
      pause();
      carousel.off("select", onSelect).off("pointerDown", pause).off("pointerUp", goOn);
    };
  }, [carousel]);

  return (
    <div role="region" aria-roledescription="carousel">
      <div ref={frame} className="h-[340px] overflow-hidden">
        <div className="flex h-full">
          {items.map((item, at) => (
            <div key={at} className="h-full min-w-0 flex-[0_0_100%]" inert={at !== currentIndex}>
              {item}
            </div>
          ))}
        </div>
      </div>
      <div className="h-4" />
      <SliderDots currentIndex={currentIndex} count={dotsSource.length} />
    </div>
  );
}
