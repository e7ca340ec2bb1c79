/*
 * Reads the stored referral code and answers through the view it was given. A guest is reported
 * before the code is looked up; the text "null" counts as missing, like a real null.
 */
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { ReferralInterface } from "./referral_interface.ts";

export class ReferralPresenter {
  private readonly view: ReferralInterface;

  constructor(view: ReferralInterface) {
    this.view = view;
  }

  /** The code came with the sign-in. */
  async getCode(): Promise<void> {
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestLogin();
    const code = await SharedPreference.getValue("referral");
    if (code === null || code === "null") this.view.onReferralError();
    else this.view.onReferralSuccess(code);
  }
}
