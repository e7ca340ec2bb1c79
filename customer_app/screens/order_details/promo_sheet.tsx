/*
 * Asks for a promo code in a sheet and hands the text to the navigator as it closes its own entry.
 * Checking the code is left to others.
 */
import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";

/** Closes with the code that was typed. */
export function PromoSheet() {
  const { navigator, entry } = useEntry();
  const [code, setCode] = useState("");
  // With an empty field the tap does nothing and the sheet stays open.
  return (
    <SheetFrame title="Add new promo">
      <div className="flex flex-col gap-4 px-4 pt-3 pb-4">
        <TextField label="Promo Code" value={code} autoFocus autoComplete="off" onChanged={setCode} />
        <Button onTap={() => code && navigator.close(entry, code)}>Apply</Button>
      </div>
    </SheetFrame>
  );
}
