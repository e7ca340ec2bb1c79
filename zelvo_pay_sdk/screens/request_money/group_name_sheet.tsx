/*
 * Asks for a group name of up to 20 characters in a sheet, for new groups and for renaming alike.
 * The text lives in the sheet until the button closes it with the name as its result; saving is
 * left to whoever opened it.
 */
import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";

interface GroupNameSheetProps {
  title: string;
  button: string;
  /** The name so far. */
  name?: string;
}

/** Closes with the name of a group. */
export function GroupNameSheet({ title, button, name: before = "" }: GroupNameSheetProps) {
  const { navigator, entry } = useEntry();
  // The given name is just the starting value. Typing changes this copy, so a sheet left without
  // the button has altered nothing.
  const [name, setName] = useState(before);
  return (
    <SheetFrame title={title}>
      <div className="space-y-5 px-4 pt-4 pb-4">
        <div>
          <TextField label="Group name" hint="eg: Family" maxLength={20} value={name} onChanged={setName} />
          <p className="mt-1 text-right text-xs text-ink-muted">{name.length}/20</p>
        </div>
        <PrimaryButton text={button} inactive={!name} onTap={() => navigator.close(entry, name)} />
      </div>
    </SheetFrame>
  );
}
