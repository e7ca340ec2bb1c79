import { toast } from "toolkit/messages.tsx";
import type { ProfileData } from "../../../models/profile_data.ts";
import { ProfileRepository } from "../../../repository/profile_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { Network } from "../../../utils/networking/network.ts";
import type { SignedIn } from "../../../utils/signed_in.ts";
import type { ProfileCompleteInterface } from "./profile_complete_interface.ts";

export class ProfileCompletePresenter {
  private readonly view: ProfileCompleteInterface;
  private readonly repository = new ProfileRepository();

  constructor(view: ProfileCompleteInterface) {
    this.view = view;
  }

  async updateProfile(data: ProfileData, customer: SignedIn): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    this.view.hasLoader(true);
    const reply = await this.repository.updateProfileData({ customer, data });
    this.view.hasLoader(false);
    if (reply.ok) return this.view.onSuccess();
    const code = reply.kind === "refused" ? reply.code : -999;
    EventsTracker.logForFormSubmissionError({ code, message: reply.message, source: "ProfileCompleteView" });
    toast.show(reply.message);
  }
}
