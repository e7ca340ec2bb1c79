/*
 * Sends the completed profile to the repository once the network check passes, with a loading
 * message while the request runs. Success goes to the view's onSuccess, and a failure is logged
 * and shown as a toast.
 */
import { toast } from "toolkit/messages.tsx";
import type { ViewContext } from "toolkit/view_state.ts";
import type { ProfileData } from "../../../models/profile_data.ts";
import { ProfileRepository } from "../../../repository/profile_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { Network } from "../../../utils/networking/network.ts";
import type { SignedIn } from "../../../utils/signed_in.ts";
import type { ProfileCompleteInterface } from "./profile_complete_interface.ts";

export class ProfileCompletePresenter {
  private readonly view: ProfileCompleteInterface;
  private readonly context: ViewContext;
  private readonly repository = new ProfileRepository();

  constructor(view: ProfileCompleteInterface, context: ViewContext) {
    this.view = view;
    this.context = context;
  }

  async updateProfile(data: ProfileData, customer: SignedIn): Promise<void> {
    if (!(await Network.instance.checkNetworkWithToast())) return;
    const reply = await this.context.whileLoading("Please wait...", () => this.repository.updateProfileData({ customer, data }));
    if (reply.ok) return this.view.onSuccess();
    // A reply that couldn't be read is logged as -999 in place of its own code. Success has
    // already returned above, so only failures get this far.
    const code = reply.isRead ? reply.code : -999;
    EventsTracker.logForFormSubmissionError({ code, message: reply.message, source: "ProfileCompleteView" });
    toast.show(reply.message);
  }
}
