/*
 * Draws choices as a column of buttons and hands the tapped one back to its caller.
 */
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";

interface ChoiceListProps<T> {
  choices: readonly T[];
  onTap: (choice: T) => void;
}

/** Things to pick one from, each leading on. */
export function ChoiceList<T extends { name?: string }>({ choices, onTap }: ChoiceListProps<T>) {
  return (
    <div className="flex flex-col gap-3 p-4">
      {choices.map((choice, at) => (
        <button
          key={at}
          type="button"
          className="flex items-center justify-between gap-3 rounded-xl border border-line p-4 text-left text-sm font-medium active:bg-black/5"
          onClick={() => onTap(choice)}
        >
          {choice.name}
          <span className="shrink-0 text-primary">
            <ChevronRightIcon size={16} />
          </span>
        </button>
      ))}
    </div>
  );
}
