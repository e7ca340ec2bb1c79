import type { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import type { ScheduleInterface } from "./schedule_interface.ts";

export class SchedulePresenter {
  private readonly view: ScheduleInterface;
  private readonly repository: AfterSalesRepository;
  private readonly showLoader: (isLoading: boolean) => void;

  constructor(view: ScheduleInterface, repository: AfterSalesRepository, showLoader: (isLoading: boolean) => void) {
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
    const reply = await this.repository.reschedule({ jobId, date, slot: timeSlot });
    this.showLoader(false);
    if (reply.ok) this.view.onRescheduleLoadingSuccess(reply.data);
    else this.view.onRescheduleLoadingFailure(reply.message);
  }
}
