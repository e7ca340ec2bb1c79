/*
 * Explains a block on codes with a drawing, a heading and one button. The button closes this
 * sheet's own entry and does nothing more: it neither asks for a new code nor opens another page.
 * The drawing, a phone with a crossed padlock, is hidden from screen readers, so the heading and
 * the paragraph have to carry the whole message.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { AllOverButton } from "../../../widgets/all_over_button.tsx";

/** After too many wrong codes: a new one must be asked for from the phone step. */
export function OtpBlockSheet() {
  // The entry is the one this sheet is shown in, so the component has to be rendered by the
  // navigator.
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame>
      <div className="flex flex-col items-center px-4 pb-6 text-center">
        <svg width="120" height="120" viewBox="0 0 120 120" aria-hidden="true">
          <circle cx="60" cy="60" r="52" fill="#D50F64" fillOpacity=".08" />
          <rect x="43" y="20" width="34" height="62" rx="7" fill="#1A1E51" />
          <rect x="47" y="27" width="26" height="45" rx="2" fill="#fff" />
          <path d="M52 36h16M52 43h10" stroke="#D1D5DB" strokeWidth="3" strokeLinecap="round" />
          <rect x="58" y="58" width="38" height="31" rx="7" fill="#D50F64" />
          <path d="M67 58v-6a10 10 0 0 1 20 0v6" fill="none" stroke="#D50F64" strokeWidth="5" />
          <path d="M72.5 69l9 9m0-9l-9 9" stroke="#fff" strokeWidth="3.5" strokeLinecap="round" />
        </svg>
        <h2 className="mt-4 text-lg font-semibold">Invalid OTP</h2>
        <p className="mt-2 mb-6 text-sm/[1.6] text-ink-soft">
          You have provided wrong OTP code too many times. Please try again generating new OTP code.
        </p>
        <AllOverButton text="Ok, I Understand" onTap={() => navigator.close(entry)} />
      </div>
    </SheetFrame>
  );
}
