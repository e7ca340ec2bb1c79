import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { codeOf } from "toolkit/typed.ts";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";

interface PromoCodeSheetProps {
  title: string;
  /** Under the title. */
  text?: string;
  /** What stands in the field at first. */
  initial?: string;
  /** Hears every change of the text, to have it there when the sheet opens again. */
  onTyped?: (text: string) => void;
  /** Has the code applied. Gives what is wrong with it, or nothing: the sheet closes then. */
  onApply: (code: string) => Promise<string | undefined>;
}

/** Takes a promo code. One that is refused stays, with the reason under it. */
export function PromoCodeSheet({ title, text, initial = "", onTyped, onApply }: PromoCodeSheetProps) {
  const { navigator, entry } = useEntry();
  const [code, setCode] = useState(initial);
  const [problem, setProblem] = useState<string>();

  const type = (typed: string) => {
    setCode(typed);
    setProblem(undefined);
    onTyped?.(typed);
  };
  const apply = async () => {
    const refusal = await navigator.whileLoading("Please wait...", () => onApply(codeOf(code)));
    if (refusal === undefined) navigator.close(entry);
    else setProblem(refusal);
  };

  return (
    <SheetFrame title={title}>
      <form
        className="px-4 pb-4"
        onSubmit={(event) => {
          event.preventDefault();
          if (code.trim()) void apply();
        }}
      >
        {text && <p className="text-sm text-ink-muted">{text}</p>}
        <TextField
          autoFocus
          className="mt-4 mb-6"
          label="Promo Code"
          hint="Type promo code here"
          autoCapitalize="characters"
          autoComplete="off"
          spellCheck={false}
          value={code}
          error={problem}
          onChanged={type}
          suffix={
            code && (
              <IconButton label="Clear" className="pointer-events-auto -mr-3 text-ink-muted" onTap={() => type("")}>
                <CloseIcon size={16} />
              </IconButton>
            )
          }
        />
        <Button disabled={!code.trim()}>
          Apply
        </Button>
      </form>
    </SheetFrame>
  );
}
