/*
 * Draws a checkbox as a button that keeps no state of its own: a tap reports the opposite of
 * isChecked, and the look changes once the parent passes the new value back.
 */
import tick from "./pictures/tick.svg";

interface AnimatedCheckboxProps {
  isChecked: boolean;
  onChanged: (isChecked: boolean) => void;
  /** Says what is ticked, where no text beside it does. */
  label?: string;
}

/**
 * The tick stays in place and only turns transparent, so that it can fade both ways. Its empty alt
 * leaves the state to aria-checked.
 */
export function AnimatedCheckbox({ isChecked, onChanged, label }: AnimatedCheckboxProps) {
  return (
    <button
      type="button"
      role="checkbox"
      aria-checked={isChecked}
      aria-label={label}
      className="reach relative mr-3 shrink-0"
      onClick={() => onChanged(!isChecked)}
    >
      <span
        className={`flex size-[18px] items-center justify-center rounded border transition-colors duration-300 ${
          isChecked ? "border-chosen bg-chosen" : "border-line-strong bg-white"
        }`}
      >
        <img
          src={tick}
          alt=""
          className={`size-full object-contain transition-opacity duration-300 ${isChecked ? "" : "opacity-0"}`}
        />
      </span>
    </button>
  );
}
