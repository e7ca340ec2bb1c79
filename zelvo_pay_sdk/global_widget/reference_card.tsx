import { Card } from "./card.tsx";

interface ReferenceCardProps {
  value: string;
  maxLength: number;
  readOnly?: boolean;
  onChanged: (value: string) => void;
}

/** What the money is for, in the customer's words. Nothing where there are none, and none can be added. */
export function ReferenceCard({ value, maxLength, readOnly, onChanged }: ReferenceCardProps) {
  if (readOnly && !value) return null;
  return (
    <Card title="Reference" aside={`${value.length}/${maxLength}`}>
      <input
        aria-label="Reference"
        className="w-full bg-transparent outline-none placeholder:text-ink-faint"
        placeholder="Tap to add a note"
        maxLength={maxLength}
        readOnly={readOnly}
        value={value}
        onChange={({ target }) => onChanged(target.value)}
      />
    </Card>
  );
}
