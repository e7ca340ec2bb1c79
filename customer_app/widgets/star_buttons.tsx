/*
 * Draws five star buttons that keep no choice of their own. A tap hands its number to the owner,
 * and the pictures change only once the owner passes a new value back.
 */
import star from "../assets/images/star.svg";
import emptyStar from "../assets/images/star_not_selected.svg";
import fullStar from "../assets/images/star_selected.svg";

interface StarButtonsProps {
  /** How many are chosen; absent as long as nobody has been asked. */
  chosen?: number;
  onTap: (stars: number) => void;
}

/** Five stars to rate with. */
export function StarButtons({ chosen, onTap }: StarButtonsProps) {
  // With 3 chosen, stars 1 to 3 are full and 4 and 5 empty. A choice of 0 gives five empty ones,
  // unlike undefined.
  const pictureOf = (stars: number) => (chosen === undefined ? star : stars <= chosen ? fullStar : emptyStar);
  // The stars fill up to the chosen one, but only that one counts as pressed.
  return (
    <div className="flex justify-center gap-1">
      {[1, 2, 3, 4, 5].map((stars) => (
        <button
          key={stars}
          type="button"
          aria-label={stars === 1 ? "1 star" : `${stars} stars`}
          aria-pressed={chosen === undefined ? undefined : stars === chosen}
          className="flex size-12 items-center justify-center rounded-full active:bg-black/5"
          onClick={() => onTap(stars)}
        >
          <img src={pictureOf(stars)} alt="" width={30} height={30} />
        </button>
      ))}
    </div>
  );
}
