/**
 * Offers three radio buttons for a one-letter gender code. The parent holds the choice: a tap only
 * reports the code through `onChanged`, and the mark moves when `value` comes back changed.
 */
export type Gender = "m" | "f" | "o";

interface GenderChoiceProps {
  value: Gender | undefined;
  onChanged: (gender: Gender) => void;
  /** The name of the third choice. */
  other?: string;
}

export function GenderChoice({ value, onChanged, other = "Other" }: GenderChoiceProps) {
  // `other` renames the third choice alone; its code stays "o".
  const genders: [Gender, string][] = [
    ["m", "Male"],
    ["f", "Female"],
    ["o", other],
  ];
  return (
    <fieldset className="flex items-center gap-5">
      <legend className="mb-2 text-sm text-ink-muted">Gender</legend>
      {genders.map(([gender, name]) => (
        <label key={gender} className="-my-2.5 flex items-center gap-2 py-2.5">
          <input type="radio" name="gender" className="size-5 accent-primary" checked={value === gender} onChange={() => onChanged(gender)} />
          {name}
        </label>
      ))}
    </fieldset>
  );
}
