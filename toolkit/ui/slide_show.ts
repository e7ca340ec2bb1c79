import useEmblaCarousel, { type UseEmblaCarouselType } from "embla-carousel-react";
import { useEffect, useState } from "react";
import { usePainted } from "toolkit/after_paint.ts";

type Carousel = NonNullable<UseEmblaCarouselType[1]>;

/** Moves a carousel on by itself, except under a finger. The last call of `play` or `stop` counts. */
class SlideShow {
  private carousel: Carousel | undefined = undefined;
  private timer: ReturnType<typeof setInterval> | undefined = undefined;
  private isPlaying = true;
  private readonly pageMs: number;

  constructor(pageMs: number) {
    this.pageMs = pageMs;
  }

  play(): void {
    this.isPlaying = true;
    this.goOn();
  }

  stop(): void {
    this.isPlaying = false;
    clearInterval(this.timer);
  }

  next(): void {
    this.carousel?.scrollNext();
  }

  attach(carousel: Carousel, onPage: (page: number) => void): () => void {
    this.carousel = carousel;
    const hold = () => clearInterval(this.timer);
    const goOn = () => this.goOn();
    const select = () => onPage(carousel.selectedScrollSnap());
    carousel.on("select", select).on("pointerDown", hold).on("pointerUp", goOn);
    this.goOn();
    return () => {
      hold();
      this.carousel = undefined;
      carousel.off("select", select).off("pointerDown", hold).off("pointerUp", goOn);
    };
  }

  private goOn(): void {
    clearInterval(this.timer);
    if (this.isPlaying && this.carousel) this.timer = setInterval(() => this.next(), this.pageMs);
  }
}

/** Pages that go round and round. Give `frame` to the box around their row. */
export function useSlideShow({ pageMs = 4000 } = {}) {
  const [frame, carousel] = useEmblaCarousel({ loop: true, duration: 35 });
  const [show] = useState(() => new SlideShow(pageMs));
  const [index, setIndex] = useState(0);
  // The first page is painted before the others are measured.
  const isPainted = usePainted();
  useEffect(() => carousel && show.attach(carousel, setIndex), [carousel, show]);
  return { frame: isPainted ? frame : undefined, show, index, isPainted };
}
