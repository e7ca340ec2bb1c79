import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { copyText } from "toolkit/clipboard.ts";
import { snackBar, toast } from "toolkit/messages.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import codeBackground from "../../../assets/images/offer_promo_bg.svg";
import type { Offer } from "../../../models/offer_details_response.ts";
import type { Reply } from "../../../repository/reply.ts";
import { CacheClearUtils } from "../../../utils/cache_clear_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NumberFormatterUtil } from "../../../utils/number_formatter_util.ts";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../../widgets/customer_content.tsx";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";
import { HomeSettingsRouting, idIn } from "../../home/home_settings_routing.tsx";
import { addPromo, wantPromo } from "../add_promo.ts";
import { ClockIcon, HourglassIcon } from "../offer_icons.tsx";
import { offerDate, remainingTime } from "../offer_texts.ts";
import { OfferDetailsPresenter } from "./offer_details_presenter.ts";

export interface OfferDetailsViewProps {
  /** Of the offer; from a home item of type "voucher", the voucher's. */
  id: string;
  source: string;
  /** Of the home item that was tapped. */
  targetType?: string;
}

const booksCategory = new Set(["category", "reward", "voucher"]);

/** What kind of home item "BOOK NOW" opens. */
function getTargetType({ target_type, category_id, is_category_master }: Offer): string {
  const type = target_type?.toLowerCase() ?? "";
  if (type === "category_group") return type;
  return booksCategory.has(type) && category_id !== undefined && !is_category_master ? "secondary_category" : "category";
}

class OfferDetailsViewState implements ViewState {
  readonly content: CustomerContent<Offer>;
  private id: string;
  /** The id is still a voucher's, not its offer's. */
  private isVoucher: boolean;
  private readonly source: string;
  private readonly context: ViewContext;
  private readonly presenter = new OfferDetailsPresenter();

  constructor(context: ViewContext, { id, source, targetType }: OfferDetailsViewProps) {
    this.context = context;
    this.content = new CustomerContent(context, () => this.ask());
    this.id = id;
    this.isVoucher = targetType === "voucher" && source === "from Home";
    this.source = source;
    observeState(this);
  }

  get offer(): Offer | undefined {
    return this.content.data;
  }

  get canApply(): boolean {
    return this.offer?.target_type?.trim().toLowerCase() === "voucher" && this.offer.is_applied === false;
  }

  initState(): void {
    EventsTracker.setLogForOfferDetailLanding({ medium: this.source, offer_id: idIn(this.id) });
    this.content.start();
  }

  private async ask(): Promise<Reply<Offer>> {
    if (this.isVoucher) {
      const offerId = await this.presenter.getOfferIdFromVoucherType(this.id);
      if (!offerId.ok) return offerId;
      this.id = offerId.data;
      this.isVoucher = false;
    }
    return this.presenter.getOfferDetails(this.id);
  }

  copyCode(): void {
    snackBar.show("Promo Code successfully copied", { background: "#000", milliseconds: 1000 });
    void copyText(this.offer?.code ?? "").catch(() => {});
  }

  async apply(): Promise<void> {
    const { code, category_id: category } = this.offer ?? {};
    const message = code && (await addPromo(this.context, code, idIn(category) ?? 0));
    if (message === undefined) return;
    toast.show(message);
    await this.content.load();
  }

  book(offer: Offer): void {
    EventsTracker.setLogForBookFromOfferDetail({ medium: this.source, offer_id: idIn(this.id) });
    const { code, category_id: category, is_applied: isApplied } = offer;
    // Whoever hasn't taken the code yet can do so at the services.
    const isWanted = code && isApplied !== false && getTargetType(offer) === "secondary_category";
    if (isWanted) wantPromo({ categoryId: idIn(category) ?? 0, code, isTyped: !isApplied });
    void HomeSettingsRouting.onHomeSettingsItemClick({
      target_type: getTargetType(offer),
      target_id: offer.category_id,
      link: offer.target_link,
    });
  }
}

/** One offer: take its promo code, or go where it leads. */
export const OfferDetailsView = observer(function OfferDetailsView(props: OfferDetailsViewProps) {
  const state = useViewState((context) => new OfferDetailsViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("Offer Details")}
      bottom={state.offer && <BottomBar state={state} offer={state.offer} />}
    >
      <Body state={state} />
    </Page>
  );
});

function Body({ state }: { state: OfferDetailsViewState }) {
  return (
    <CustomerContentView content={state.content} empty={<EmptyView />}>
      {(offer) => <OfferBody offer={offer} onCopy={state.copyCode} />}
    </CustomerContentView>
  );
}

function OfferBody({ offer, onCopy }: { offer: Offer; onCopy: () => void }) {
  const { banner, short_description, code, structured_description: sections = [] } = offer;
  return (
    <div className="p-4">
      {banner && (
        <div className="mb-4">
          {ImageViewerUtil.networkImageWithShimmer(16, CacheClearUtils.isValidUrl(banner), { width: "100%", height: 166 })}
        </div>
      )}
      <p className="text-base/[1.4] font-medium text-ink">{short_description}</p>
      <div className="h-3.5" />
      {code ? (
        <button
          type="button"
          aria-label={`Copy the promo code ${code}`}
          className="mx-4 flex h-16 w-[calc(100%-32px)] items-center justify-center text-2xl font-semibold text-warning active:opacity-70"
          style={{ background: `url("${codeBackground}") center / 100% 100% no-repeat` }}
          onClick={onCopy}
        >
          {code}
        </button>
      ) : (
        <p className="text-xs/[1.5] text-ink-muted">{short_description}</p>
      )}
      {sections.map(({ title, contents = [] }, at) => (
        <section key={at} className="mt-3">
          {title && <h2 className="text-base font-medium text-ink">{title} :</h2>}
          <div className="mt-1 text-[13px]/[1.6] text-ink-soft">
            {contents.map((line, row) => (
              <p key={row}>{line.trim() && `- ${line}`}</p>
            ))}
          </div>
        </section>
      ))}
    </div>
  );
}

const BottomBar = observer(function BottomBar({ state, offer }: { state: OfferDetailsViewState; offer: Offer }) {
  const { amount, amount_text, is_amount_percent, start_date, end_date } = offer;
  const amountText = is_amount_percent ? `${NumberFormatterUtil.currencyFormatterEn(amount ?? 0)}%` : taka(amount ?? 0);
  return (
    <div className="shrink-0 shadow-[0_-2px_16px_rgb(20_26_51/0.12)]">
      <div className="flex flex-wrap justify-between gap-x-2 gap-y-1 bg-danger p-2.5 text-xs whitespace-nowrap text-white">
        <p className="flex items-center gap-[2.5px]">
          <HourglassIcon />
          Validity:{" "}
          <b>
            {offerDate(start_date)} - {offerDate(end_date)}
          </b>
        </p>
        <p className="flex items-center gap-[2.5px]">
          <ClockIcon />
          Time Left: <b>{remainingTime(end_date)}</b>
        </p>
      </div>
      <div className="flex items-center gap-[5px] bg-white p-2.5">
        <span className="text-[15px]">{amount_text}</span>
        <span className="text-[25px]/[1] font-bold text-primary">{amountText}</span>
        <Button size="medium" className="ml-auto" onTap={() => (state.canApply ? void state.apply() : state.book(offer))}>
          {state.canApply ? "APPLY NOW" : "BOOK NOW"}
        </Button>
      </div>
    </div>
  );
});
