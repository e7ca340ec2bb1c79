import type { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import type { ScheduleInterface } from "./schedule_interface.ts";

export class SchedulePresenter {
  private readonly view: ScheduleInterface;
  private readonly repository: OrderJourneyRepository;
  private readonly showLoader: (isLoading: boolean) => void;

  constructor(view: ScheduleInterface, repository: OrderJourneyRepository, showLoader: (isLoading: boolean) => void) {
    this.view = view;
    this.repository = repository;
    this.showLoader = showLoader;
  }

  /** Moves a placed job to another day and slot. */
  async postReschedule(jobId: number, date: string, timeSlot: string): Promise<void> {
    this.showLoader(true);
    if (!(await Network.instance.checkNetwork())) {
      this.showLoader(false);
      return void NavigationUtil.goToNoInternetView();
    }
    await this.repository.reschedule(
      await SharedPreference.getValue("user_id"),
      jobId,
      await SharedPreference.getValue("remember"),
      date,
      timeSlot,
      (message) => {
        this.showLoader(false);
        this.view.onRescheduleLoadingFailure(message);
      },
      (reply) => {
        this.showLoader(false);
        this.view.onRescheduleLoadingSuccess(reply);
      },
    );
  }
}
