/*
 * Reads the customer's profile and sends single changes to it, telling failures by toast and
 * analytics. The changes share one private path: a network check, the sending, a reread through
 * the view when the change was or may have been made, and then the verdict. The verdict looks at
 * the profile kept here, which getProfile renews. The view's onChanged therefore has to lead back
 * to getProfile of this same presenter and resolve after it.
 */
import { mayBeDone, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { toast } from "toolkit/messages.tsx";
import { chooseFromGallery, type PickedFile, takePhoto } from "toolkit/pictures.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Profile } from "../../models/profile_response.ts";
import { ProfileRepository } from "../../repository/profile_repository.ts";
import { generalError, refusal, type Reply, success } from "../../repository/reply.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { Network } from "../../utils/networking/network.ts";
import { storeProfile } from "../../utils/sign_in.ts";
import type { ProfileInterface } from "./profile_interface.ts";

const pictureFailure = "Image Upload Error";

interface Edit {
  /** Whether the profile has the change. */
  isMade: (profile: Profile) => boolean;
  /** Said whatever the reason of a failure. */
  failure?: string;
  /** For the analytics, when no reply has given one. */
  lostCode?: number;
}

export class ProfilePresenter {
  private readonly view: ProfileInterface;
  private readonly context: ViewContext;
  private readonly repository = new ProfileRepository();
  /** As it was read last. */
  private profile: Profile | undefined = undefined;

  constructor(view: ProfileInterface, context: ViewContext) {
    this.view = view;
    this.context = context;
  }

  async getProfile(): Promise<Reply<Profile>> {
    const reply = await this.repository.getProfileData();
    if (!reply.ok) return reply;
    const { profile, message } = reply.data;
    // A reply can succeed and still carry no profile. It becomes a refusal here, so a caller with
    // an ok reply can count on having one.
    if (!profile) return refusal(message || generalError);
    this.profile = profile;
    await storeProfile(profile);
    return success(profile);
  }

  updateName(name: string): Promise<void> {
    return this.edit(() => this.repository.updateName(name), { isMade: (now) => now.name === name });
  }

  updateEmail(email: string): Promise<void> {
    return this.edit(() => this.repository.updateEmail(email), { isMade: (now) => now.email === email });
  }

  updateGender(gender: string): Promise<void> {
    return this.edit(() => this.repository.updateGender(gender), { isMade: (now) => now.gender === gender, lostCode: -9999 });
  }

  /** `date` is "yyyy-MM-dd". */
  updateDate(date: string): Promise<void> {
    return this.edit(() => this.repository.updateDate(date), { isMade: (now) => now.birthday === date });
  }

  getCameraImage(): Promise<void> {
    return this.changePicture(() => takePhoto("profile"));
  }

  getGalleryImage(): Promise<void> {
    return this.changePicture(chooseFromGallery);
  }

  private async edit(send: () => Promise<Reply<unknown>>, { isMade, failure, lostCode = -999 }: Edit): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const reply = await this.context.whileLoading("Please wait...", async () => {
      const sent = await send();
      // Read again before the verdict below, which compares the renewed profile, and while the
      // loading message still covers the page.
      if (sent.ok || mayBeDone(sent)) await soon(this.view.onChanged());
      return sent;
    });
    // If the reply to updateName("Nusrat Karim") is lost and the profile read again has that name,
    // the edit ends silently as done. If that reading failed, the earlier profile is compared
    // instead, so a name that differs from it counts as not made.
    if (reply.ok || (mayBeDone(reply) && this.profile && isMade(this.profile))) return;
    // An edit with a fixed failure text logs lostCode even for a reply that was read: a picture
    // refused with code 400 is logged as -999.
    const code = reply.isRead && !failure ? reply.code : lostCode;
    EventsTracker.logForFormSubmissionError({ code, message: reply.message, source: "ProfileView" });
    toast.show(whyNot(reply, failure ?? reply.message));
  }

  private async changePicture(pick: () => Promise<PickedFile | undefined>): Promise<void> {
    // A refused or missing camera is no other end than turning back.
    const picture = await pick().catch(() => undefined);
    if (!picture) return toast.show(pictureFailure);
    // Taken before the upload, because the reread replaces the profile. What the new picture will
    // be called is not known beforehand, so a difference from the old value counts as made.
    const before = this.profile?.picture;
    const isMade = (now: Profile) => now.picture !== before;
    await this.edit(() => this.repository.uploadProfilePicture(picture), { isMade, failure: pictureFailure });
  }
}
