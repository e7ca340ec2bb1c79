/*
 * Keeps what is typed into the registration form, judges it and opens a wallet for the given
 * number. The page writes through set and chooseBirthDate, and checkSignUp stops at the first
 * problem before anything is sent. A new wallet leads on to KycOnboarding, while one that was open
 * already closes the form. The page uses the same name check for its fields, so both agree on what
 * is valid.
 */
import { clock } from "toolkit/clock.ts";
import { pickDate } from "toolkit/date_picker.tsx";
import { formatDate } from "toolkit/dates.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { GlobalRepository } from "../../global_repository/global_repository.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import type { Gender } from "../../global_widget/gender_choice.tsx";
import { KycOnboarding } from "../screens.tsx";

/** The form that opens a wallet for a number. */
export class SignUpController {
  firstName = "";
  lastName = "";
  email = "";
  dateOfBirth: Date | undefined = undefined;
  /**
   * Starts with a value, which is why problem has no line for it.
   */
  gender: Gender = "o";
  newPin = "";
  confirmPin = "";
  isAgreed = false;
  private readonly context: ViewContext;
  private readonly number: string;

  constructor(context: ViewContext, number: string) {
    this.context = context;
    this.number = number;
    observeState(this);
  }

  /**
   * The type of the value follows from the field, so isAgreed can't be given a text. The date of
   * birth isn't in the list because the picker sets it.
   */
  set<Field extends "firstName" | "lastName" | "email" | "gender" | "newPin" | "confirmPin" | "isAgreed">(
    field: Field,
    value: this[Field],
  ): void {
    this[field] = value;
  }

  /** Only says whether the address looks right: it may be empty and is sent as it is. */
  get isEmailValid(): boolean {
    return /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(this.email);
  }

  async chooseBirthDate(): Promise<void> {
    const today = clock.now();
    // Opens on the date chosen before, or else on today's day 25 years back: in 2030 that is 2005.
    // The range ends today, so a birth in the future can't be picked.
    const chosen = await pickDate(this.context.navigator, {
      initial: this.dateOfBirth ?? new Date(today.getFullYear() - 25, today.getMonth(), today.getDate()),
      first: new Date(1900, 0, 1),
      last: today,
      title: "Select",
      cancelText: "Close",
      confirmText: "Confirm",
    });
    // Leaving the picker without a choice keeps the earlier date.
    if (chosen) this.dateOfBirth = chosen;
  }

  /** The first thing that is missing. */
  get problem(): string | undefined {
    // The order decides which message the customer sees first. The two PINs are compared only when
    // both are long enough, so a half-typed one is called invalid rather than different.
    if (!this.isAgreed) return "Please agree to the terms and conditions";
    if (validateOnlyEnglishName(this.firstName)) return "Please enter a valid first name";
    if (validateOnlyEnglishName(this.lastName)) return "Please enter a valid last name";
    if (this.newPin.length < 6) return "Please enter a valid PIN";
    if (this.confirmPin.length < 6) return "Please re-enter a valid PIN";
    if (this.newPin !== this.confirmPin) return "PINs do not match";
    return this.dateOfBirth ? undefined : "Please select your date of birth";
  }

  async checkSignUp(): Promise<void> {
    if (this.problem) return void CustomAlertPopUp.errorAlert(this.problem);
    const { email, gender, newPin: pin } = this;
    // Keyboards leave a blank behind the words they offer.
    const [firstName, lastName] = [this.firstName.trim(), this.lastName.trim()];
    // The date is certain to be there, because problem would have ended the method without one.
    const person = { firstName, lastName, pin, lang: "EN", dob: formatDate(this.dateOfBirth!, "yyyy-MM-dd"), gender, address: "", email };
    const reply = await this.context.whileLoading("Please Wait", () => GlobalRepository.openAccount(this.number, person));
    if (!reply?.ok) return void CustomAlertPopUp.errorAlert(reply?.message || "Your wallet couldn't be opened. Please try again.");
    const { payload, message = "Something went wrong" } = reply.data;
    // The code is text here, and anything but "100", a missing payload included, means that no
    // wallet was opened.
    if (payload?.Code !== "100") return void CustomAlertPopUp.errorAlert(payload?.Msg ?? message);
    // The wallet stems from an earlier attempt, so the PIN typed now may not be the one it has.
    // That is why the PIN isn't marked as verified on this path.
    if (reply.isFromBefore) {
      await CustomAlertPopUp.successAlert("Your wallet is open already. Please enter the PIN that you chose first.");
      return this.context.close();
    }
    find(ZPayGlobalController).isPinVerified = true;
    // Replaces the form instead of covering it, so going back doesn't lead to a registration that
    // is already done.
    this.context.navigator.replace(this.context.entry, <KycOnboarding />);
  }
}

/**
 * Returns the fault, or undefined for a good name, so a true-looking result means invalid. "Ana
 * Maria" passes, while "Anne-Marie" fails because of the hyphen.
 */
export function validateOnlyEnglishName(name: string): string | undefined {
  if (!name.trim()) return "Name cannot be empty";
  return /^[a-zA-Z\s]+$/.test(name) ? undefined : "Please enter a valid name in English";
}
