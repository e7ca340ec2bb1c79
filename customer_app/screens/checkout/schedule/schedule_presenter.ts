import type { ViewContext } from "toolkit/view_state.ts";
import type { Slots } from "../../../models/schedule_response.ts";
import type { AfterSalesRepository } from "../../../repository/after_sales_repository.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { Network } from "../../../utils/networking/network.ts";
import { untilKnown } from "../../../widgets/lost_answers.tsx";
import type { ScheduleInterface } from "./schedule_interface.ts";

export class SchedulePresenter {
  private readonly view: ScheduleInterface;
  private readonly repository: AfterSalesRepository;
  private readonly context: ViewContext;

  constructor(view: ScheduleInterface, repository: AfterSalesRepository, context: ViewContext) {
    this.view = view;
    this.repository = repository;
    this.context = context;
  }

  /** Moves a placed job to another day and slot. */
  async postReschedule(jobId: number, date: string, slot: Slots): Promise<void> {
    if (!(await Network.instance.checkNetwork())) return void NavigationUtil.goToNoInternetView();
    const reply = await untilKnown(this.context, "your order was moved", () => this.repository.reschedule({ jobId, date, slot }));
    if (reply?.ok) this.view.onRescheduleLoadingSuccess(reply.data);
    else if (reply) this.view.onRescheduleLoadingFailure(reply.message);
  }
}
