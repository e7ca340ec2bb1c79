import { Button } from "toolkit/ui/button.tsx";
interface AddButtonProps {
  text: string;
  onTap: () => void;
  disabled?: boolean;
}

/** The bar that closes an add-on card at its foot. */
export function AddButton({ text, onTap, disabled }: AddButtonProps) {
  return (
    <Button size="medium" className="w-full rounded-t-none" disabled={disabled} onTap={onTap}>
      {text}
    </Button>
  );
}
