import { observer } from "mobx-react-lite";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../../../widgets/common_app_bar.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { OrderJourneyEnum, OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";
import { PriceCalculation } from "../../../orderjourney/price_calculation.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { EmiNotice } from "../widgets/emi_notice.ts";
import { EmiBanner } from "../widgets/emi_notice_view.tsx";
import { type Answer, OptionItemView, priceOfAnswer } from "../widgets/option_item_view.tsx";
import { OrderBottomView } from "../widgets/order_bottom_view.tsx";
import { SelectedScheduleView } from "../widgets/selected_schedule_view.tsx";

export interface OptionListViewProps {
  categoryId: number;
  serviceId: number;
  /** To the questions before this one. Each is a screen of its own, on top of the one before. */
  given?: readonly number[];
}

class OptionListViewState implements ViewState {
  isLoading = false;
  readonly service: Service | undefined;
  readonly answers: Answer[];
  readonly emi = new EmiNotice();
  private readonly context: ViewContext;
  private readonly questionIndex: number;

  constructor(context: ViewContext, { categoryId, serviceId, given = [] }: OptionListViewProps) {
    this.context = context;
    this.questionIndex = given.length;
    this.service = ServiceDataManager.instance.getServiceWithId(categoryId, serviceId);
    this.answers = this.service ? answersTo(this.service, given) : [];
    observeState(this);
  }

  get question(): string {
    return this.service?.questions?.[this.questionIndex]?.question ?? "";
  }

  get optionArrays(): number[][] {
    return this.answers.map(({ optionPrice }) => optionPrice.option ?? []).filter((option) => option.length > 0);
  }

  initState(): void {
    const { service, answers } = this;
    const atMinimum = (answer: Answer) => priceOfAnswer(service!, answer).discountPricesWithMinQty?.discountedPrice ?? 0;
    void this.emi.check(answers.map(atMinimum));
    EventsTracker.setLogForOptionListLanding({
      source: "OptionListViewState",
      option_index: this.questionIndex,
      secondary_category_id: this.service?.category_id,
      secondary_category_name: this.service?.category_name,
      service_id: this.service?.id,
      service_name: this.service?.name,
    });
  }

  setLoading(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onCartUpdate(): void {
    if (this.context.onTop) void this.emi.onCartUpdate();
  }

  onQuotationAdded(): void {
    const manager = new OrderJourneyManager(this.setLoading);
    void manager.startJourney(OrderJourneyEnum.CHECK_DELIVERY_ADDRESS, { fromScreen: "OptionListView" });
  }
}

/** The answers to a question, each with the cheapest combination that it can lead to. */
function answersTo(service: Service, given: readonly number[]): Answer[] {
  const question = service.questions?.[given.length];
  const isLast = service.questions?.length === given.length + 1;
  return (question?.answers ?? []).map((text, index) => ({
    index,
    text,
    content: question?.answer_contents?.[index]?.content,
    optionPrice: PriceCalculation.getOptionPricesFromTempAns([...given, index], service.option_prices),
    isLast,
  }));
}

/** One question of a service that is priced by answers. */
export const OptionListView = observer(function OptionListView(props: OptionListViewProps) {
  const state = useViewState((context) => new OptionListViewState(context, props));
  const { service, answers } = state;
  const lines = service ? CartDataManager.instance.getCartListFromServiceId(service.id) : [];
  const schedule = (placement: "fromOptionList" | "fromOptionListScheduleIcon") =>
    service && (
      <SelectedScheduleView service={service} cartInfo={lines[0]} placement={placement} onLoading={state.setLoading} />
    );
  return (
    <Page
      appBar={CommonAppBar.getAppBarWithExtraView(service?.name ?? "", {
        subTitle: schedule("fromOptionList"),
        menu: schedule("fromOptionListScheduleIcon"),
      })}
      bottom={
        <OrderBottomView
          serviceIds={lines.length ? [props.serviceId] : []}
          optionArrays={state.optionArrays}
          fromScreen="OptionListView"
          onLoader={state.setLoading}
          onCartUpdate={state.onCartUpdate}
        />
      }
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
      className="bg-surface pb-4"
    >
      <EmiBanner emi={state.emi} />
      {answers.length > 0 && <h2 className="px-4 pt-4 text-sm text-ink-muted">{state.question}</h2>}
      {service &&
        answers.map((answer) => (
          <OptionItemView
            key={answer.index}
            service={service}
            answer={answer}
            given={props.given ?? []}
            onQuotationAdded={state.onQuotationAdded}
            onLoading={state.setLoading}
          />
        ))}
    </Page>
  );
});
