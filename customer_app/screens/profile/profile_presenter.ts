import { toast } from "toolkit/messages.tsx";
import { chooseFromGallery, type PickedFile, takePhoto } from "toolkit/pictures.ts";
import type { Profile } from "../../models/profile_response.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { generalError, refusal, type Reply, success } from "../../repository/reply.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { Network } from "../../utils/networking/network.ts";
import { storeProfile } from "../../utils/sign_in.ts";
import type { ProfileInterface } from "./profile_interface.ts";

const pictureFailure = "Image Upload Error";

interface Edit {
  /** Said whatever the reason of a failure. */
  failure?: string;
  /** For the analytics, when no service has given one. */
  lostCode?: number;
}

export class ProfilePresenter {
  private readonly view: ProfileInterface;
  private readonly repository = new ProfileRepository();

  constructor(view: ProfileInterface) {
    this.view = view;
  }

  async getProfile(): Promise<Reply<Profile>> {
    const reply = await this.repository.getProfileData();
    if (!reply.ok) return reply;
    const { profile, message } = reply.data;
    if (!profile) return refusal(message ?? generalError);
    await storeProfile(profile);
    return success(profile);
  }

  updateName(name: string): Promise<void> {
    return this.edit(() => this.repository.updateName(name));
  }

  updateEmail(email: string): Promise<void> {
    return this.edit(() => this.repository.updateEmail(email));
  }

  updateGender(gender: string): Promise<void> {
    return this.edit(() => this.repository.updateGender(gender), { lostCode: -9999 });
  }

  /** `date` is "yyyy-MM-dd". */
  updateDate(date: string): Promise<void> {
    return this.edit(() => this.repository.updateDate(date));
  }

  getCameraImage(): Promise<void> {
    return this.changePicture(() => takePhoto("profile"));
  }

  getGalleryImage(): Promise<void> {
    return this.changePicture(chooseFromGallery);
  }

  private async edit(send: () => Promise<Reply<unknown>>, { failure, lostCode = -999 }: Edit = {}): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.showPostLoader(true);
    const reply = await send();
    if (reply.ok) return this.view.onChanged();
    this.view.showPostLoader(false);
    const code = reply.kind === "refused" && !failure ? reply.code : lostCode;
    EventsTracker.logForFormSubmissionError({ code, message: reply.message, source: "ProfileView" });
    toast.show(failure ?? reply.message);
  }

  private async changePicture(pick: () => Promise<PickedFile | undefined>): Promise<void> {
    // A refused or missing camera is no other end than turning back.
    const picture = await pick().catch(() => undefined);
    if (!picture) return toast.show(pictureFailure);
    await this.edit(() => this.repository.uploadProfilePicture(picture), { failure: pictureFailure });
  }
}
