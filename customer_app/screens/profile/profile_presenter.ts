import { toast } from "toolkit/messages.tsx";
import { chooseFromGallery, type PickedFile, takePhoto } from "toolkit/pictures.ts";
import type { CommonResponse } from "../../models/common_response.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import type { ProfileInterface } from "./profile_interface.ts";

const pictureFailure = "Image Upload Error";

type Edit = (
  customerId: string,
  onError: (message: string) => void,
  onSuccess: (reply: CommonResponse) => void,
) => Promise<void>;

export class ProfilePresenter {
  private readonly view: ProfileInterface;
  private readonly repository = new ProfileRepository();

  constructor(view: ProfileInterface) {
    this.view = view;
  }

  async getProfile({ onRefresh = false } = {}): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return this.view.noInternet();
    if (!(await SharedPreference.isLoggedIn())) return this.view.onGuestUser();
    const userId = (await SharedPreference.getValue("user_id")) ?? "";
    const remember = (await SharedPreference.getValue("remember")) ?? "";
    this.view.showPostLoader(onRefresh);
    if (!onRefresh) this.view.showLoader();
    await this.repository.getProfileData(
      userId,
      remember,
      () => {
        this.view.showPostLoader(false);
        this.view.onProfileError();
      },
      ({ profile }) => {
        this.view.showPostLoader(false);
        if (profile) this.view.onProfileSuccess(profile);
        else this.view.onProfileError();
      },
    );
  }

  updateName(name: string): Promise<void> {
    return this.edit((id, onError, onSuccess) => this.repository.updateName(id, name, onError, onSuccess));
  }

  updateEmail(email: string): Promise<void> {
    return this.edit((id, onError, onSuccess) => this.repository.updateEmail(id, email, onError, onSuccess));
  }

  updateGender(gender: string): Promise<void> {
    return this.edit((id, onError, onSuccess) => this.repository.updateGender(id, gender, onError, onSuccess), -9999);
  }

  /** `date` is "yyyy-MM-dd". */
  updateDate(date: string): Promise<void> {
    return this.edit((id, onError, onSuccess) => this.repository.updateDate(id, date, onError, onSuccess));
  }

  getCameraImage(): Promise<void> {
    return this.changePicture(takePhoto);
  }

  getGalleryImage(): Promise<void> {
    return this.changePicture(chooseFromGallery);
  }

  private async edit(send: Edit, failureCode = -999): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return;
    const userId = (await SharedPreference.getValue("user_id")) ?? "";
    this.view.showPostLoader(true);
    await send(
      userId,
      (message) => this.onFailure(failureCode, message),
      ({ code, message }) => {
        if (code === 200) this.view.onImageUploadSuccess();
        else this.onFailure(code ?? -999, message ?? "");
      },
    );
  }

  private async changePicture(pick: () => Promise<PickedFile | undefined>): Promise<void> {
    // A refused or missing camera is no other end than turning back.
    const picture = await pick().catch(() => undefined);
    if (!picture) return toast.show(pictureFailure);
    if (!(await Network.instance.checkNetwork())) return;
    const userId = (await SharedPreference.getValue("user_id")) ?? "";
    this.view.showPostLoader(true);
    await this.repository.uploadProfilePicture(
      userId,
      picture,
      (message) => this.onFailure(-999, message, pictureFailure),
      () => this.view.onImageUploadSuccess(),
    );
  }

  private onFailure(code: number, message: string, shown = message): void {
    EventsTracker.logForFormSubmissionError({ code, message, source: "ProfileView" });
    this.view.showPostLoader(false);
    toast.show(shown);
  }
}
