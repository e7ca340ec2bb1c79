/*
 * Shows the promotions a customer holds and lets a code be added in a sheet. The state loads the
 * list through its presenter, and a code that was added makes it load again. A code from a link
 * takes the same way: the first run of the loader puts it into the sheet's field and opens the
 * sheet beside the loading list. The typed text lives in the state and not in the sheet, so it
 * outlasts the sheet's closing.
 */
import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import emptyPromo from "../../assets/images/empty_promo.svg";
import type { Promotions } from "../../models/promo_list_response.ts";
import type { Reply } from "../../repository/reply.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { NumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { CommonNoDataFoundView } from "../../widgets/common_no_data_found_view.tsx";
import { PromoCodeSheet } from "../../widgets/promo_code_sheet.tsx";
import { askToAddPromo } from "../offer/add_promo.ts";
import { PromoListPresenter } from "./promo_list_presenter.ts";

export interface PromoListViewProps {
  source: string;
  /** From a link: offered for adding at once. */
  promoCode?: string;
}

class PromoListViewState implements ViewState {
  readonly content: CustomerContent<Promotions[]>;
  /** What stands in the sheet's field, also while it is closed. */
  typedCode = "";
  private readonly source: string;
  /** From a link. A guest must sign in before it can be offered. */
  private linkedCode: string | undefined;
  /**
   * A field initializer runs before the constructor's body, so the presenter exists by the time
   * the content's loader can be called.
   */
  private readonly presenter = new PromoListPresenter();

  constructor(context: ViewContext, { source, promoCode }: PromoListViewProps) {
    this.source = source;
    this.linkedCode = promoCode;
    // The loader is ask and not the presenter directly, so that a linked code is offered when
    // loading really begins and not when the page is built.
    this.content = new CustomerContent(context, () => this.ask());
    observeState(this);
  }

  initState(): void {
    // Logged once with the start of the page; later loads go through content.load and don't count
    // as another landing.
    EventsTracker.setLogForPromoListLanding({ medium: this.source });
    this.content.start();
  }

  private ask(): Promise<Reply<Promotions[]>> {
    // The code is moved to typedCode first, because enterCode reads it as the sheet's initial
    // text. It is then cleared, or each later load, such as the one after an added promo, would
    // open the sheet again.
    if (this.linkedCode) {
      this.typedCode = this.linkedCode;
      this.linkedCode = undefined;
      // Not awaited: enterCode ends when the sheet does, and the list would otherwise wait for the
      // customer to finish there.
      void this.enterCode();
    }
    return this.presenter.getPromos();
  }

  /**
   * Logs the click and then opens the sheet. The button of the empty page calls enterCode
   * directly, so that tap is not logged here.
   */
  tapAdd(): void {
    EventsTracker.setLogForAddPromoClick({ medium: this.source });
    void this.enterCode();
  }

  async enterCode(): Promise<void> {
    // Typing is written back at once. Someone who types "SAVE", closes the sheet and opens it
    // again finds "SAVE" in the field.
    const sheet = (
      <PromoCodeSheet
        title="Add New Promo"
        initial={this.typedCode}
        onTyped={(text) => (this.typedCode = text)}
        onApply={this.add}
      />
    );
    await NavigationUtil.navigatorKey.show("sheet", sheet);
  }

  /**
   * Answers the sheet: a text is the reason why the code was not added, undefined means it was. It
   * is passed to the sheet without its object, so it relies on being bound to this state.
   */
  private async add(code: string): Promise<string | undefined> {
    const reply = await askToAddPromo(code);
    if (!reply.ok) return reply.message;
    // The new list is fetched in the background, so the sheet gets its answer without waiting for
    // it.
    void this.content.load();
    return undefined;
  }
}

/** The promo codes that the customer holds. */
export const PromoListView = observer(function PromoListView(props: PromoListViewProps) {
  // The props are read when the state is created, and the state then keeps the source and the
  // linked code itself.
  const state = useViewState((context) => new PromoListViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("My Promotions")}
      bottom={
        state.content.screenState === ScreenStates.HAS_DATA && (
          <div className="shrink-0 bg-white">
            <div className="px-4 pt-2 pb-4">
              <Button className="uppercase" onTap={state.tapAdd}>
                add promo
              </Button>
            </div>
          </div>
        )
      }
    >
      <Body state={state} />
    </Page>
  );
});

/**
 * The button at the bottom of the page shows only when there is data, so the empty view brings its
 * own way to add a code.
 */
const Body = observer(function Body({ state }: { state: PromoListViewState }) {
  return (
    <CustomerContentView
      content={state.content}
      empty={
        <CommonNoDataFoundView
          image={emptyPromo}
          title="Don’t miss out on available promo codes!"
          subtitle="Keep an eye on our services to get promo codes applicable for you or add a promo code if you got one already."
          stokeBttnText="Add new promo"
          onTapStrokeutton={() => void state.enterCode()}
        />
      }
    >
      {(promotions) => (
        <ul className="divide-y divide-line py-2">
          {promotions.map((promotion, at) => (
            <PromotionCard key={promotion.id ?? at} promotion={promotion} />
          ))}
        </ul>
      )}
    </CustomerContentView>
  );
});

/**
 * A flag of exactly 0 means an amount in taka, with ৳ in front. Any other value gives a
 * percentage, and so does a missing voucher, which reads "0% OFF" if the formatter leaves 0 as it
 * is.
 */
function getAmountText({ voucher }: Promotions): string {
  const amount = NumberFormatterUtil.currencyFormatterEn(voucher?.amount ?? 0);
  return voucher?.is_amount_percentage === 0 ? `৳${amount} OFF` : `${amount}% OFF`;
}

function PromotionCard({ promotion }: { promotion: Promotions }) {
  // The end date is compared with undefined because React draws nothing for false: a promotion
  // without one keeps the label and shows no date.
  const { valid_till_timestamp: validTill, usage_left, voucher } = promotion;
  return (
    <li className="px-4 py-3">
      <div className="flex items-center justify-between gap-3">
        <span className="rounded-[3px] bg-info px-3 py-0.5 text-lg text-white">{getAmountText(promotion)}</span>
        <div className="text-right text-ink-muted">
          <p className="text-xs">
            Valid Till: {validTill !== undefined && DateTimeUtils.getFormattedDateFromTimestamp(validTill)}
          </p>
          <p className="mt-0.5 text-[10px]">
            {usage_left} <span className="text-ink-faint">Promotions Left</span>
          </p>
        </div>
      </div>
      <p className="mt-3 text-[15px]/[1.4] text-ink">{voucher?.title}</p>
    </li>
  );
}
