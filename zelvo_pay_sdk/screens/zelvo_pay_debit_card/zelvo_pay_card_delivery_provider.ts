/*
 * Holds the address the card goes to: typed, taken from a stored application, or copied from the
 * applicant's present address. The copy is made once per toggle and doesn't follow later edits, so
 * ZelvoPayCardProvider toggles again before it opens the delivery page.
 */
import { observeState } from "toolkit/view_state.ts";
import type { ApplicationData } from "./card_models.ts";
import { Form, validateFullAddress, validatePostalCode } from "./form.ts";

/** Where the card is brought. */
export class ZelvoPayCardDeliveryProvider {
  readonly form = new Form(
    { fullAddress: "", postalCode: "" },
    { fullAddress: validateFullAddress("House #, Road #, #Area, #City"), postalCode: validatePostalCode },
  );
  sameAsPresentAddress = false;

  constructor() {
    observeState(this);
  }

  refill({ userInfo }: ApplicationData): void {
    this.form.fill({ fullAddress: userInfo?.otherAddress?.AddressLine1, postalCode: userInfo?.otherAddress?.PostCode });
  }

  toggleSameAsPresentAddress(isSame: boolean, present: { presentAddress: string; presentPostCode: string }): void {
    this.sameAsPresentAddress = isSame;
    // Unticking empties both fields, even where the copied text was edited afterwards.
    if (isSame) {
      this.form.fill({ fullAddress: present.presentAddress, postalCode: present.presentPostCode });
      this.form.check();
    } else this.form.empty("fullAddress", "postalCode");
  }
}
