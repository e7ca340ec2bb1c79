import { InfoIcon } from "../../global_widget/icons.tsx";

/** A word of advice under what it is about. */
export function Hint({ children }: { children: string }) {
  return (
    <p className="flex items-center gap-2 rounded-xl bg-primary/10 p-3 text-sm text-ink-soft">
      <span className="text-primary">
        <InfoIcon size={20} />
      </span>
      {children}
    </p>
  );
}
