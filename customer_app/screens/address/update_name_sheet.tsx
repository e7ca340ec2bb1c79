/*
 * Opens a sheet with a name field and waits for it to close. The sheet closes its own entry with
 * the text as the result, and that is what the awaiting caller receives.
 */
import { useState } from "react";
import { toast } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { AllOverButton } from "../../widgets/all_over_button.tsx";

/** Asks for the receiver's name. Nothing when the sheet is closed without saving. */
export async function askName(name = ""): Promise<string | undefined> {
  return (await NavigationUtil.navigatorKey.show("sheet", <UpdateNameSheet name={name} />)) as string | undefined;
}

function UpdateNameSheet({ name }: { name: string }) {
  const { navigator, entry } = useEntry();
  const [text, setText] = useState(name);
  const save = () => {
    // Four characters are the least that closes the sheet: "Rafi" is handed back, while "Ali"
    // leaves it open with a toast.
    if (text.length < 4) toast.show("More than three characters");
    else navigator.close(entry, text);
  };
  return (
    <SheetFrame title="Update Name">
      <form
        className="flex flex-col px-4 pt-3 pb-4"
        onSubmit={(event) => {
          // Without this the browser would submit the form itself and reload the page; a submit by
          // Enter ends in the same save as the button.
          event.preventDefault();
          save();
        }}
      >
        <TextField label="Full Name" value={text} onChanged={setText} autoFocus autoComplete="off" className="mb-5" />
        <AllOverButton text="Save" onTap={save} />
      </form>
    </SheetFrame>
  );
}
