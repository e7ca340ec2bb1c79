interface AddButtonProps {
  text: string;
  onTap: () => void;
}

/** The bar that closes an add-on card at its foot. */
export function AddButton({ text, onTap }: AddButtonProps) {
  return (
    <button
      type="button"
      className="h-9 w-full rounded-b-lg bg-primary text-sm font-medium text-white shadow-[0_2px_6px_rgb(0_0_0/12%)] active:brightness-90"
      onClick={onTap}
    >
      {text}
    </button>
  );
}
