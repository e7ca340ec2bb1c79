/*
 * Collects name, email, birthday and gender from a customer whose sign-in record has no name yet.
 * ProfileCompleteViewState keeps the values next to a record of which fields may show errors, and
 * submit checks them all before ProfileCompletePresenter sends anything. After a successful update
 * the presenter calls onSuccess, which puts the name into the sign-in record, saves it and leaves
 * the sign-in. Until then this screen doesn't save the record.
 */
import type { RouteName } from "toolkit/navigator.ts";
import { observer } from "mobx-react-lite";
import { clock } from "toolkit/clock.ts";
import { pickDate } from "toolkit/date_picker.tsx";
import { parseDate } from "toolkit/dates.ts";
import { emailOf } from "toolkit/typed.ts";
import { Page } from "toolkit/ui/page.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import calendar from "../../../assets/svgs/blank_calender.svg";
import type { Info } from "../../../models/login_response.ts";
import type { ProfileData } from "../../../models/profile_data.ts";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import { EmptyFieldValidator } from "../../../utils/empty_field_validator.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { saveLoginInformation } from "../../../utils/sign_in.ts";
import { atLeast, emailAddress, firstError, required } from "../../../utils/validators.ts";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { leaveSignIn } from "../after_sign_in.tsx";
import type { ProfileCompleteInterface } from "./profile_complete_interface.ts";
import { ProfileCompletePresenter } from "./profile_complete_presenter.ts";

interface ProfileCompleteViewProps {
  /** The sign-in record, still without a name. */
  info: Info;
  /** The screen that asked a guest to sign in; empty when there was none. */
  fromClassRoute: RouteName | undefined;
  /** "otp", "google" or "fb". */
  registrationMethod: string;
}

const genders = ["Male", "Female"] as const;
const notBlank = new EmptyFieldValidator("Please enter a value");

type Field = "name" | "email" | "birthday";
/**
 * The blank check lets an empty name through, so that "" is left to the later rules while "   "
 * gets the message of notBlank. The email has no required rule, unlike the other two.
 */
const rules: Record<Field, readonly ((value: string) => string | undefined)[]> = {
  name: [(value) => (value && !notBlank.isValid(value) ? notBlank.errorText : undefined), atLeast(3), required],
  email: [emailAddress],
  birthday: [required],
};

class ProfileCompleteViewState implements ProfileCompleteInterface, ViewState {
  /** As they are typed; the birthday is "dd-MM-yyyy". */
  values: Record<Field, string>;
  /** Fields that show their errors. */
  private touched: Record<Field, boolean> = { name: false, email: false, birthday: false };
  gender: (typeof genders)[number] = "Male";
  private readonly context: ViewContext;
  private readonly props: ProfileCompleteViewProps;
  private readonly presenter: ProfileCompletePresenter;

  constructor(context: ViewContext, props: ProfileCompleteViewProps) {
    this.context = context;
    this.presenter = new ProfileCompletePresenter(this, context);
    this.props = props;
    // The record may lack either text, and the fields need strings, so a missing one starts as "".
    this.values = { name: props.info.name ?? "", email: props.info.email ?? "", birthday: "" };
    observeState(this);
  }

  async initState(): Promise<void> {
    EventsTracker.setLogForUserRegistrationSuccess({
      registration_method: this.props.registrationMethod,
      customer_id: await SharedPreference.getValue("user_id"),
    });
  }

  errorOf(field: Field): string | undefined {
    // A field that hasn't been changed or submitted yet reports no error, whatever it holds. The
    // result therefore says that a value is valid only once the field is touched.
    return this.touched[field] ? firstError(this.values[field], rules[field]) : undefined;
  }

  change(field: Field, value: string): void {
    // Spreads the old values into a new object, so the other fields keep theirs. Marking the field
    // as touched makes its errors show from the first change on.
    this.values = { ...this.values, [field]: value };
    this.touched = { ...this.touched, [field]: true };
  }

  async selectDate(): Promise<void> {
    const today = clock.now();
    // The latest birthday on offer is twelve years back: on 15 March 2025 it is 15 March 2013. It
    // is also where the picker opens when no birthday has been chosen.
    const last = new Date(today.getFullYear() - 12, today.getMonth(), today.getDate());
    const { birthday } = this.values;
    // Parses with the same pattern that the chosen date is stored in below, so the two patterns
    // must change together.
    const initial = birthday ? parseDate(birthday, "dd-MM-yyyy") : last;
    const date = await pickDate(this.context.navigator, { initial, first: new Date(1900, 0, 1), last });
    // Without a chosen date the earlier birthday stays, and the field isn't marked as touched.
    if (date) this.change("birthday", DateTimeUtils.formatProfileDate(date, "dd-MM-yyyy"));
  }

  submit(): void {
    // Must come before the validity check: errorOf returns nothing for untouched fields, so an
    // untouched empty name would otherwise count as valid.
    this.touched = { name: true, email: true, birthday: true };
    // Keyboards leave a blank behind the words they offer.
    this.values = { ...this.values, name: this.values.name.trim() };
    // Read after the trimming, so the checks, the request and the events see the same name. "Al "
    // is judged as two letters, not three.
    const { name, email, birthday } = this.values;
    const isValid = (["name", "email", "birthday"] as const).every((field) => !this.errorOf(field));
    if (isValid) {
      (document.activeElement as HTMLElement | null)?.blur();
      const { id, token } = this.props.info;
      // The customer isn't saved as signed in yet, so the id and token come straight from the
      // record. A missing id becomes "0" and a missing token "".
      void this.presenter.updateProfile(this.getProfileData(), { id: String(id ?? 0), token: token ?? "" });
    }
    // The events from here on are logged for each submit, including one that failed the checks.
    EventsTracker.setLogForRegistrationScreenLanding({
      has_dob: !!birthday,
      has_email: !!email,
      has_name: !!name,
      source: "_ProfileCompleteViewState",
    });
    EventsTracker.setLogForTapCompleteRegistration();
    EventsTracker.logForNewRegistrationNewInfoFB({ customer_name: name, email });
  }

  private getProfileData(): ProfileData {
    const { name, email, birthday } = this.values;
    // The form's day-first text is turned round for the request: "05-03-2001" becomes
    // "2001-03-05".
    const dob = DateTimeUtils.formattedDate(birthday, "dd-MM-yyyy", "yyyy-MM-dd");
    return { name, gender: this.gender, email, dob };
  }

  async onSuccess(): Promise<void> {
    const { info, fromClassRoute } = this.props;
    // The name has to be in the record before it is saved, as the record came here without one.
    // Saving is awaited before leaving, so the next screen opens after the sign-in is stored.
    info.name = this.values.name;
    await saveLoginInformation(info);
    await leaveSignIn(fromClassRoute, "ProfileCompleteView");
  }
}

/** The last step of a first sign-in: who the new customer is. */
export const ProfileCompleteView = observer(function ProfileCompleteView(props: ProfileCompleteViewProps) {
  const state = useViewState((context) => new ProfileCompleteViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("", { elevation: 0 })}
      className="px-4"
      bottom={<CommonBottomButton text="CONTINUE" onTap={state.submit} />}
    >
      <h1 className="mt-2 mb-8 text-2xl/[1.35] font-bold">Confirm your information</h1>
      <div className="space-y-6">
        <TextField
          label="Full Name*"
          hint="Full Name"
          autoComplete="name"
          value={state.values.name}
          error={state.errorOf("name")}
          onChanged={(name) => state.change("name", name)}
        />
        <TextField
          label="Email"
          hint="Email"
          type="text"
          inputMode="email"
          autoComplete="email"
          reads={emailOf}
          value={state.values.email}
          error={state.errorOf("email")}
          onChanged={(email) => state.change("email", email)}
        />
        <TextField
          label="Date of birth*"
          hint="Date of birth"
          value={state.values.birthday}
          error={state.errorOf("birthday")}
          readOnly
          suffix={<img src={calendar} alt="" className="size-5" />}
          onClick={() => void state.selectDate()}
          onKeyDown={(event) => event.key === "Enter" && void state.selectDate()}
        />
      </div>
      <fieldset className="mt-7 pb-6">
        <legend className="mb-3 text-sm font-medium text-ink-soft">Select your Gender</legend>
        <div className="flex gap-8">
          {genders.map((gender) => (
            <label key={gender} className="flex h-11 cursor-pointer items-center gap-2.5 text-sm">
              <input
                type="radio"
                name="gender"
                className="size-5 accent-primary"
                checked={state.gender === gender}
                onChange={() => (state.gender = gender)}
              />
              {gender}
            </label>
          ))}
        </div>
      </fieldset>
    </Page>
  );
});
