import { Button } from "toolkit/ui/button.tsx";
import { FittedText } from "toolkit/ui/fitted_text.tsx";

interface SubmitButtonWithDebounceProps {
  text: string;
  onTap: () => void;
  disabled?: boolean;
  /** Looks disabled, yet every tap counts: to say what is still missing. */
  tapWhenDisabled?: boolean;
  /** As on a `Button`. */
  final?: boolean;
}

/** The main action of a screen. */
export function SubmitButtonWithDebounce({ text, onTap, disabled, tapWhenDisabled, final }: SubmitButtonWithDebounceProps) {
  return (
    <Button once final={final} disabled={disabled} onTap={onTap} onTapDisabled={tapWhenDisabled ? onTap : undefined}>
      <FittedText text={text} fontSize={16} />
    </Button>
  );
}
