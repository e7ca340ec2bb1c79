import { observable } from "mobx";
import { clock } from "toolkit/clock.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SharedPrefsHelper } from "../../global_binding/shared_prefs_helper.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { CommonImagePicker } from "../../global_widget/common_image_picker.tsx";
import type { Gender } from "../../global_widget/gender_choice.tsx";
import { birthDateOf, type IdCard } from "../../id_card/id_card_text.ts";
import { checkBack, checkFront, uploadImageApi } from "../../id_card/photographed_card.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { KycProcessing } from "../screens.tsx";
import { KycRepository } from "./kyc_repository.ts";

export type Side = "front" | "back";

/**
 * The customer's ID card, from its first photo until it is handed in. Android may end the app behind the camera: the front is
 * kept for the back that follows, until the customer leaves.
 */
export class KYCController {
  /** As read from the front. */
  card: IdCard | undefined = undefined;
  /** Addresses of the photos that passed and were uploaded, or "". */
  readonly images: Record<Side, string> = observable({ front: "", back: "" });
  selectedGender: Gender | undefined = undefined;

  constructor(context: ViewContext) {
    context.whenGone(forgetFront);
    observeState(this);
  }

  async initState(): Promise<void> {
    const { wallet, takenMs, card, image } = JSON.parse((await SharedPrefsHelper.getIdCardFront()) || "{}");
    if (wallet !== find(ZPayGlobalController).sourceWallet) return;
    // Nobody has been behind the camera for so long, and the picture may be gone from its address.
    if (clock.nowMs() - takenMs > 60 * 60_000) return forgetFront();
    this.card = card;
    this.images.front = image;
  }

  /** "yyyy-MM-dd", or "" */
  get dateOfBirth(): string {
    return this.card ? birthDateOf(this.card) : "";
  }

  select(gender: Gender): void {
    this.selectedGender = gender;
  }

  async openImageChooserDialog(context: ViewContext, side: Side): Promise<void> {
    const photo = await CommonImagePicker.showImagePicker(`ID card ${side}`);
    if (!photo || !context.mounted) return;
    if (side === "back") {
      const fits = await checkBack(context, photo, this.card);
      this.images.back = (fits && (await uploadImageApi(context, photo))) || this.images.back;
      return;
    }
    // Another card may follow, and the old back doesn't belong to it.
    this.card = undefined;
    Object.assign(this.images, { front: "", back: "" });
    forgetFront();
    const card = await checkFront(context, photo);
    const address = card && (await uploadImageApi(context, photo));
    if (!address) return;
    this.card = card;
    this.images.front = address;
    const kept = { wallet: find(ZPayGlobalController).sourceWallet, takenMs: clock.nowMs(), card, image: address };
    void SharedPrefsHelper.storeIdCardFront(JSON.stringify(kept));
  }

  /** Hands the card in. The selfie comes when the service asks for it. */
  async callKycSubmitAPi(context: ViewContext): Promise<void> {
    const { card, dateOfBirth, images, selectedGender } = this;
    if (!card || !selectedGender) return;
    // The long form of an old card's number begins with the year of birth.
    const nidNumber = card.number.length === 13 ? dateOfBirth.slice(0, 4) + card.number : card.number;
    const problem = await context.whileLoading("Please Wait", () =>
      KycRepository.submitKYCData(
        {
          dob: dateOfBirth,
          msisdn: find(ZPayGlobalController).sourceWallet,
          nidBackImage: images.back,
          nidFrontImage: images.front,
          nidNumber,
          selfiImage: "",
          nameEn: card.name,
          gender: selectedGender,
        },
        [1, 2, 4, 5],
        "Sorry! Could not submit data, error occurred while submitting kyc data.",
      ),
    );
    if (problem) return ZPayToastHelper.showError(problem);
    forgetFront();
    await CustomAlertPopUp.successAlert("Your NID verification is successful", { title: "Congratulations!", mustAnswer: true });
    context.navigator.replace(context.entry, <KycProcessing />);
  }
}

const forgetFront = () => void SharedPrefsHelper.storeIdCardFront("");
