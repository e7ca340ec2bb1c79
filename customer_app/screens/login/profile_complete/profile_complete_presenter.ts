import { toast } from "toolkit/messages.tsx";
import type { ProfileData } from "../../../models/profile_data.ts";
import { ProfileRepository } from "../../../repository/profile_repository.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { generalError } from "../../../utils/networking/hand_over.ts";
import { Network } from "../../../utils/networking/network.ts";
import type { ProfileCompleteInterface } from "./profile_complete_interface.ts";

export class ProfileCompletePresenter {
  private readonly view: ProfileCompleteInterface;
  private readonly repository = new ProfileRepository();

  constructor(view: ProfileCompleteInterface) {
    this.view = view;
  }

  async updateProfile(data: ProfileData, customerId: number, rememberToken: string): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return;
    this.view.hasLoader(true);
    await this.repository.updateProfileData(
      String(customerId),
      rememberToken,
      data,
      (message) => {
        this.view.hasLoader(false);
        toast.show(message);
        EventsTracker.logForFormSubmissionError({ code: -999, message, source: "ProfileCompleteView" });
      },
      ({ code, message }) => {
        this.view.hasLoader(false);
        if (code === 200) return this.view.onSuccess();
        EventsTracker.logForFormSubmissionError({ code: code ?? -999, message: message ?? "", source: "ProfileCompleteView" });
        toast.show(message ?? generalError);
      },
    );
  }
}
