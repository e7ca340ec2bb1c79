/**
 * Draws one dot for each page and fills the one at the zero-based `currentIndex`; an index outside
 * the range fills none.
 */
interface SliderDotsProps {
  currentIndex: number;
  count: number;
}

export function SliderDots({ currentIndex, count }: SliderDotsProps) {
  return (
    <div className="flex justify-center" aria-hidden="true">
      {Array.from({ length: count }, (_, at) => (
        <span
          key={at}
          className={`mx-1 size-2 rounded-full border-2 border-black/20 ${at === currentIndex ? "bg-chosen" : ""}`}
        />
      ))}
    </div>
  );
}
