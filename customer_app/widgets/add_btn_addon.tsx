import { Button } from "toolkit/ui/button.tsx";
interface AddButtonProps {
  text: string;
  onTap: () => void;
}

/** The bar that closes an add-on card at its foot. */
export function AddButton({ text, onTap }: AddButtonProps) {
  return (
    <Button size="medium" className="w-full rounded-t-none" onTap={onTap}>
      {text}
    </Button>
  );
}
