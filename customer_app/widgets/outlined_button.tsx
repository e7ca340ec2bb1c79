/**
 * A bordered button that leaves all state to its caller; `className` comes last and adds to the
 * fixed classes.
 */
interface OutlinedButtonProps {
  text: string;
  onTap: () => void;
  className?: string;
}

export function OutlinedButton({ text, onTap, className = "" }: OutlinedButtonProps) {
  return (
    <button
      type="button"
      className={`h-10 rounded-lg border border-primary bg-white px-6 text-sm font-semibold text-primary active:bg-primary/5 ${className}`}
      onClick={onTap}
    >
      {text}
    </button>
  );
}
