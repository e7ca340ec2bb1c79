import type { Slots } from "../../../models/schedule_response.ts";
import type { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { EventBusUtils, OrderDetailsRefresh } from "../../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import { untilKnown } from "../../../widgets/lost_answers.tsx";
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
  async postReschedule(jobId: number, date: string, slot: Slots): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return void NavigationUtil.goToNoInternetView();
    const reply = await untilKnown("your order was moved", async () => {
      this.showLoader(true);
      const moved = await this.repository.reschedule({ jobId, date, slot });
      this.showLoader(false);
      return moved;
    });
    // Unknown: the order below may show a time that it no longer has.
    if (!reply) EventBusUtils.getInstance().fire(new OrderDetailsRefresh());
    else if (reply.ok) this.view.onRescheduleLoadingSuccess(reply.data);
    else this.view.onRescheduleLoadingFailure(reply.message);
  }
}
