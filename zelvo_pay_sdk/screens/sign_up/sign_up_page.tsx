/*
 * Draws the registration form on top of one SignUpController, which holds the values and does the
 * checking and sending. Each field passes its text to the controller and is drawn again from
 * there, as the page is an observer. Only small matters of display are kept in the fields
 * themselves: whether a name has been touched and whether a PIN is hidden. The terms and the
 * privacy policy open in a web view above the form.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { FlavourConfig } from "toolkit/flavour.ts";
import { formatDate } from "toolkit/dates.ts";
import { digitsOf, emailOf } from "toolkit/typed.ts";
import { AnimatedCheckbox } from "toolkit/ui/animated_checkbox.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CalendarIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { fieldLook, TextField } from "toolkit/ui/text_field.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ZPayCommonWebView } from "../../global_widget/common_webview.tsx";
import { GenderChoice } from "../../global_widget/gender_choice.tsx";
import { EyeIcon, EyeOffIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { SignUpController, validateOnlyEnglishName } from "./sign_up_controller.tsx";

/** The registration of a new wallet. */
export const SignUpPage = observer(function SignUpPage({ number }: { number: string }) {
  // The number comes from the caller and isn't shown or editable here; the controller uses it when
  // the wallet is opened.
  const form = useViewState((context) => new SignUpController(context, number));
  // Confirm can be tapped at any time, since checkSignUp names the first thing that is missing.
  // The e-mail field carries a mark only once it has text, because an empty address is allowed.
  // The label of the birth date sits in the field like a hint and moves up onto the border when a
  // date is chosen.
  return (
    <Page
      appBar={<NewAppbar title="Registration" />}
      className="space-y-5 px-5 py-4"
      bottom={
        <div className="px-5 py-4">
          <Button onTap={() => void form.checkSignUp()}>
            Confirm
          </Button>
        </div>
      }
    >
      <NameField label="First Name" hint="Nusrat" value={form.firstName} onChanged={(text) => form.set("firstName", text)} />
      <NameField label="Last Name" hint="Jahan" value={form.lastName} onChanged={(text) => form.set("lastName", text)} />
      <TextField
        label="Email"
        hint="nusrat@example.com"
        inputMode="email"
        autoComplete="email"
        autoCapitalize="none"
        reads={emailOf}
        value={form.email}
        onChanged={(text) => form.set("email", text)}
        suffix={form.email && <Mark isGood={form.isEmailValid} />}
      />
      <button
        type="button"
        className={`relative flex items-center justify-between text-left ${fieldLook(undefined)}`}
        onClick={() => void form.chooseBirthDate()}
      >
        <span className={`text-ink-muted ${form.dateOfBirth ? "absolute top-0 left-2.5 -translate-y-1/2 bg-white px-1 text-xs" : ""}`}>Date Of Birth</span>
        {form.dateOfBirth && formatDate(form.dateOfBirth, "yyyy-MM-dd")}
        <span className="text-ink-faint">
          <CalendarIcon size={20} />
        </span>
      </button>
      <GenderChoice value={form.gender} other="Others" onChanged={(gender) => form.set("gender", gender)} />
      <PinField label="New PIN" hint="Enter 6 digit PIN" value={form.newPin} onChanged={(pin) => form.set("newPin", pin)} />
      <PinField label="Confirm PIN" hint="Re-enter 6 digit PIN" value={form.confirmPin} onChanged={(pin) => form.set("confirmPin", pin)} />
      <div className="flex items-start pt-1 text-sm/[1.5] text-ink-soft">
        <AnimatedCheckbox label="I agree to the terms" isChecked={form.isAgreed} onChanged={(is) => form.set("isAgreed", is)} />
        <p>
          By creating an account, you agree to our <PageLink title="Terms & Conditions" page="terms-conditions/" />. I have read and
          acknowledged the <PageLink title="Privacy Policy" page="privacy-policy-2/" /> of Zelvo Pay.
        </p>
      </div>
    </Page>
  );
});

interface FieldProps {
  label: string;
  hint: string;
  value: string;
  onChanged: (text: string) => void;
}

/**
 * Holds the error back until the first change, so a new form doesn't open with complaints about
 * empty names. Once touched, it stays so, and a name that is deleted again is reported as empty.
 */
function NameField({ value, onChanged, ...rest }: FieldProps) {
  const [isTouched, setTouched] = useState(false);
  const change = (text: string) => {
    setTouched(true);
    onChanged(text);
  };
  // The wrapped change is passed in place of the caller's onChanged, which was taken out of the
  // rest; otherwise the touch would go unnoticed.
  return <TextField {...rest} value={value} onChanged={change} error={isTouched ? validateOnlyEnglishName(value) : undefined} />;
}

/**
 * Each PIN field has its own eye button, so showing one PIN leaves the other hidden. What is typed
 * is read through digitsOf and limited to 6 characters, the length that the controller's problem
 * asks for.
 */
function PinField(props: FieldProps) {
  // Hidden at first. The label of the button names what a tap will do, while the icon shows the
  // present state.
  const [isHidden, setHidden] = useState(true);
  return (
    <div className="relative">
      <TextField
        {...props}
        type={isHidden ? "password" : "text"}
        inputMode="numeric"
        // Otherwise the phone may offer to remember it: see SixDigits.
        autoComplete="one-time-code"
        maxLength={6}
        reads={digitsOf}
      />
      <div className="absolute top-0.5 right-1 text-ink-faint">
        <IconButton label={`${isHidden ? "Show" : "Hide"} ${props.label}`} onTap={() => setHidden(!isHidden)}>
          {isHidden ? <EyeOffIcon size={20} /> : <EyeIcon size={20} />}
        </IconButton>
      </div>
    </div>
  );
}

function Mark({ isGood }: { isGood: boolean }): ReactNode {
  // The first path draws a tick, the second an exclamation mark, whose dot is a line of length 0.2
  // made round by its caps. The colour class reaches the circle through currentColor, and the path
  // on top stays white.
  const [colour, path] = isGood ? ["text-success", "M6.5 10.5l2.5 2.5 5-5.5"] : ["text-danger", "M10 5.5v5.5M10 14v.2"];
  return (
    <svg width="20" height="20" viewBox="0 0 20 20" className={colour} role="img" aria-label={isGood ? "Valid" : "Not valid"}>
      <circle cx="10" cy="10" r="9" fill="currentColor" />
      <path d={path} fill="none" stroke="#fff" strokeWidth="2" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  );
}

/**
 * A link within the sentence about the terms, which opens its page without leaving the form, so
 * what has been typed isn't lost.
 */
function PageLink({ title, page }: { title: string; page: string }) {
  const open = () => {
    // Put together at the tap. The path is added as it stands, so the configured address must
    // bring the slash between them.
    const address = FlavourConfig.text("zelvo_pay_web_url") + page;
    void ZPayNavigationUtil.goToNextScreen(<ZPayCommonWebView title={title} address={address} />);
  };
  return (
    <TextLink onTap={open}>
      {title}
    </TextLink>
  );
}
