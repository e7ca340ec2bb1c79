/*
 * Lets the customer type a mobile number and hands it to whoever opened the page. The field holds
 * the eleven national digits; the "88" is put in front when the number is checked and when the
 * page closes. An optional check by the caller can keep the page open.
 */
import { type ReactNode, useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { phoneOf } from "toolkit/typed.ts";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TypedInput } from "toolkit/ui/typed_input.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";

interface MobileNumberPageProps {
  title: string;
  heading: string;
  /**
   * The text on the button.
   */
  button: string;
  /**
   * Stands in the field while it is empty.
   */
  hint: string;
  picture?: ReactNode;
  /**
   * Shown below the field; left out when empty.
   */
  note?: string;
  /** Eleven digits. */
  initial?: string;
  /** Whether the number, with its "88", will do. Says itself why not. */
  accepts?: (number: string) => Promise<boolean>;
}

/** Asks for a mobile number and closes with it: "88" and eleven digits. */
export function MobileNumberPage({ title, heading, button, hint, picture, note, initial = "", accepts }: MobileNumberPageProps) {
  const { navigator, entry } = useEntry();
  // Without the "88". `initial` counts for the first drawing only: a later change of it doesn't
  // reach the field.
  const [number, setNumber] = useState(initial);
  const [isBusy, setBusy] = useState(false);
  // The length is tested as well, so a number that is still being typed keeps the button off.
  const isValid = number.length === 11 && ZPayNumberFormatterUtil.validateNumber(number);
  const submit = async () => {
    // The button shows that it is busy while the caller's check runs.
    setBusy(true);
    // Without a check any valid number will do: "01911223344" is passed on as "8801911223344".
    const isAccepted = !accepts || (await accepts(`88${number}`));
    setBusy(false);
    // A refused number stays in the field, to be corrected. Closing its own entry gives the number
    // to the opener as the result.
    if (isAccepted) navigator.close(entry, `88${number}`);
  };
  return (
    <Page
      appBar={<NewAppbar title={title} />}
      className="px-5"
      bottom={
        <div className="px-5 py-4">
          <Button once busy={isBusy} disabled={!isValid} onTap={() => void submit()}>
            {button}
          </Button>
        </div>
      }
    >
      <div className="mt-4 flex justify-center">{picture}</div>
      <h2 className="mt-6 mb-4 text-lg font-semibold">{heading}</h2>
      <div className="flex items-center rounded-xl border border-line-strong focus-within:border-primary">
        <span className="flex items-center gap-2 border-r border-line py-1.5 pr-3 pl-3.5 text-ink-soft">
          <svg width="24" height="16" viewBox="0 0 30 20" className="rounded-sm" aria-hidden="true">
            <path d="M0 0h30v20H0z" fill="#006a4e" />
            <circle cx="13.5" cy="10" r="6" fill="#f42a41" />
          </svg>
          +88
        </span>
        <TypedInput
          aria-label="Mobile Number"
          type="tel"
          inputMode="numeric"
          autoComplete="tel-national"
          autoFocus
          className="min-w-0 flex-1 rounded-r-xl bg-transparent px-2.5 py-3.5 outline-none placeholder:text-[13px] placeholder:text-ink-faint"
          placeholder={hint}
          value={number}
          maxLength={11}
          reads={phoneOf}
          onChanged={setNumber}
        />
      </div>
      {note && <p className="mt-5 rounded-xl bg-info/10 px-4 py-3 text-sm text-ink-soft">{note}</p>}
    </Page>
  );
}
