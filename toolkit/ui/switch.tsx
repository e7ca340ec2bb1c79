/**
 * Keeps no state of its own: a click hands the opposite of `isOn` to `onChanged`, and the knob
 * moves only when the parent renders it again with the new value.
 */
interface SwitchProps {
  label: string;
  isOn: boolean;
  onChanged: (isOn: boolean) => void;
}

/** Takes effect at once, without a button that confirms it. */
export function Switch({ label, isOn, onChanged }: SwitchProps) {
  return (
    <button
      type="button"
      role="switch"
      aria-checked={isOn}
      aria-label={label}
      className={`reach relative h-6 w-10 shrink-0 rounded-full transition-colors ${isOn ? "bg-primary" : "bg-line-strong"}`}
      onClick={() => onChanged(!isOn)}
    >
      <span className={`absolute top-0.5 left-0.5 size-5 rounded-full bg-white shadow transition-transform ${isOn ? "translate-x-4" : ""}`} />
    </button>
  );
}
