/*
 * Holds the dialogs that change a text, the gender or the picture of a profile. Each gives its
 * result by closing its own navigator entry with a value, and closing without one means that
 * nothing was chosen. The text and gender dialogs share `ProfileDialog`, a form that trims the
 * value and refuses a blank one. The picture dialog has no form and closes straight from its
 * buttons.
 */
import { type ReactNode, useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { TextArea } from "toolkit/ui/text_area.tsx";
import { required } from "../../utils/validators.ts";

interface ProfileDialogProps {
  title: string;
  children: ReactNode;
  /** What "UPDATE" closes the dialog with, unless it is blank. */
  value: string;
  /**
   * Called instead of closing when the value is blank. Without it, "UPDATE" does nothing then, as
   * in the gender dialog.
   */
  onBlank?: () => void;
}

function ProfileDialog({ title, children, value, onBlank }: ProfileDialogProps) {
  const { navigator, entry } = useEntry();
  return (
    <form
      className="w-[min(328px,calc(100vw-32px))] rounded-3xl bg-white p-3 pt-6"
      onSubmit={(event) => {
        // Keeps the browser from sending the form and loading a new page.
        event.preventDefault();
        // Keyboards leave a blank behind the words they offer.
        const given = value.trim();
        // " Ann " closes with "Ann", while "  " trims to nothing and leaves the dialog open.
        if (given) navigator.close(entry, given);
        else onBlank?.();
      }}
    >
      <h2 className="mb-4 px-3 text-lg font-semibold text-ink">{title}</h2>
      <div className="px-3">{children}</div>
      <div className="mt-5 flex justify-end gap-1">
        <Button kind="plain" size="medium" onTap={() => navigator.close(entry)}>
          CANCEL
        </Button>
        <Button kind="plain" size="medium">
          UPDATE
        </Button>
      </div>
    </form>
  );
}

/** Closes with the text that was typed; the one it opens with counts only once it has been changed. */
export function TextDialog({ title, initial }: { title: string; initial: string }) {
  const [shown, show] = useState(initial);
  // Starts empty although the field shows `initial`, so "UPDATE" on an untouched text counts as
  // blank and doesn't close. Changing "Ann" to "Anna" closes with "Anna".
  const [typed, setTyped] = useState("");
  // Stays true after the first blank "UPDATE", so from then on the message follows each change of
  // the text.
  const [isMissed, setMissed] = useState(false);
  // Checks the text in the field, not `typed`: an untouched `initial` is judged by its own words.
  const problem = isMissed ? required(shown.trim()) : undefined;
  return (
    <ProfileDialog title={title} value={typed} onBlank={() => setMissed(true)}>
      <TextArea
        aria-label={title}
        aria-invalid={Boolean(problem)}
        placeholder={title}
        rows={1}
        autoFocus
        className="field-sizing-content max-h-[76px] min-h-12"
        value={shown}
        onChanged={(text) => {
          // From the first change on, both states hold the same text.
          show(text);
          setTyped(text);
        }}
        onKeyDown={(event) => {
          // Enter submits instead of starting a new line; other keys keep their usual effect.
          if (event.key !== "Enter") return;
          event.preventDefault();
          // `requestSubmit` fires the submit event, which the form's handler needs; `submit` would
          // pass it by.
          event.currentTarget.form?.requestSubmit();
        }}
      />
      {problem && (
        <p role="alert" className="mt-1 text-xs text-danger">
          {problem}
        </p>
      )}
    </ProfileDialog>
  );
}

export function GenderDialog({ initial }: { initial: string }) {
  // The initial gender counts without a change, unlike the text in `TextDialog`. One that matches
  // none of the choices leaves every radio button empty.
  const [gender, choose] = useState(initial);
  return (
    <ProfileDialog title="Select Your Gender" value={gender}>
      {["Male", "Female", "Other"].map((choice) => (
        <label key={choice} className="flex h-12 cursor-pointer items-center gap-3">
          <input
            type="radio"
            name="gender"
            className="size-5 accent-primary"
            checked={gender === choice}
            onChange={() => choose(choice)}
          />
          {choice}
        </label>
      ))}
    </ProfileDialog>
  );
}

/** Closes with where the new picture shall come from. */
export function PhotoDialog() {
  const { navigator, entry } = useEntry();
  // The name is both the button's text and the value the dialog closes with, so changing the
  // wording changes what the caller gets.
  const source = (name: "Camera" | "Gallery") => (
    <Button kind="outlined" size="medium" className="flex-1" onTap={() => navigator.close(entry, name)}>
      {name}
    </Button>
  );
  return (
    <section className="w-[min(328px,calc(100vw-32px))] rounded-3xl bg-white p-5 pt-6">
      <h2 className="mb-6 text-center text-lg font-semibold text-ink">Want To Change Profile Picture?</h2>
      <div className="flex flex-wrap gap-2.5">
        {source("Camera")}
        {source("Gallery")}
        <Button size="medium" className="flex-1" onTap={() => navigator.close(entry)}>
          Close
        </Button>
      </div>
    </section>
  );
}
