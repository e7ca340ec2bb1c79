import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import { toast } from "toolkit/messages.tsx";
import { Debouncer } from "toolkit/debouncer.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import couponIcon from "../../../assets/svgs/offer_discount_coupon.svg";
import type { ValidPromotions } from "../../../models/order_promo_list_response.ts";
import { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { CheckoutRefresh, EventBusUtils, OnCartChange, PromoListRefresh } from "../../../utils/event_bus_utils.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { SnackBarUtils } from "../../../utils/snack_bar_utils.ts";
import { askAboutMissingOffers } from "../../../widgets/lost_answers.tsx";
import { PromoCodeSheet } from "../../../widgets/promo_code_sheet.tsx";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { changeWishes, isSameWish, type PromoWish, wish, wishesOf } from "../../orderjourney/cart_decisions.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { PriceDataManager } from "../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../orderjourney/service_data_manager.ts";
import { PromoCard } from "./promo_card.tsx";
import type { PromoInterface } from "./promo_interface.ts";
import { PromoPresenter } from "./promo_presenter.ts";
import { ChoosePromoSheet } from "./promo_sheets.tsx";
import { typed } from "./promotion_worth.ts";

const isSame = (one: ValidPromotions | undefined, other: ValidPromotions) =>
  one?.code === other.code && one?.category_id === other.category_id;

const overText = (code = "") => `Promo ${code} no longer applies`;
const tellOver = (code?: string) => toast.show(overText(code), { milliseconds: 4000 });

const wishFor = (promotion: ValidPromotions): PromoWish => ({
  categoryId: promotion.category_id ?? 0,
  code: promotion.code,
  isTyped: typed.has(promotion),
});

/** The promotions of one checkout: what is offered, typed and selected. */
export class PromoAddViewState implements PromoInterface {
  isLoggedIn = false;
  /** What stands in the code field, also while its sheet is closed. */
  fieldText = "";
  private unknownCategories: number[] = [];
  missedPromotion: ValidPromotions | undefined = undefined;
  /** Whoever steps through quantities is interested in the last one. */
  private readonly following = new Debouncer();
  private readonly context: ViewContext;
  private readonly presenter: PromoPresenter;

  constructor(context: ViewContext, onLoading: (isLoading: boolean) => void) {
    this.context = context;
    this.presenter = new PromoPresenter(this, new OrderJourneyRepository(), onLoading);
    observeState(this);
  }

  async start(): Promise<void> {
    this.select(undefined, []);
    const bus = EventBusUtils.getInstance();
    this.context.whenGone(bus.on(OnCartChange, this.onCartChange));
    this.context.whenGone(bus.on(PromoListRefresh, ({ isTrue }) => isTrue && void this.load()));
    this.context.whenGone(bus.on(CheckoutRefresh, () => this.following.run(() => void this.presenter.recheck())));
    this.context.whenGone(() => this.following.cancel());
    await this.load();
  }

  /**
   * Brings the promotion in line with the order. False when the order can't go on: nobody knows what the promotion is worth,
   * or the one that the customer counted on is gone. The customer has been told so then. `isAnew`: the promotion may have
   * ended since it was worked out, though the order is the same.
   */
  async recheck(countedOn = this.selected, { isAnew = false } = {}): Promise<boolean> {
    const failure = await this.presenter.recheck({ isAnew });
    if (failure) SnackBarUtils.showError(failure);
    const isLost = countedOn && !this.selected && CartDataManager.instance.isCategorySelected(countedOn.category_id);
    return !failure && !isLost;
  }

  /** An offer may be missing from the bill, because it couldn't be loaded. */
  get lacksOffers(): boolean {
    return !this.selected && this.unknownCategories.some((id) => CartDataManager.instance.isCategorySelected(id));
  }

  /** Whether the order can go on without the offers that couldn't be loaded. Another try shows them first. */
  async mayGoWithoutOffers(): Promise<boolean> {
    if (!this.lacksOffers) return true;
    const answer = await askAboutMissingOffers();
    if (answer === "again") await this.loadAgain();
    return answer === "without";
  }

  async loadAgain(): Promise<void> {
    this.unknownCategories = [];
    if (this.context.mounted) await this.findOffers();
  }

  private async findOffers(): Promise<void> {
    const { wanted } = this;
    if (!wanted?.code || !wanted.isTyped || (await this.presenter.applyAgain(wanted.code, wanted.categoryId))) {
      return this.presenter.checkOrderPromoList();
    }
    this.onOffersUnknown([wanted.categoryId]);
    this.select(undefined, []);
  }

  /** The customer's latest word on a category that is ordered, maybe from an earlier visit. Elsewhere it says nothing. */
  private get wanted(): PromoWish | undefined {
    return wishesOf(CartDataManager.instance.order).findLast(({ categoryId }) => CartDataManager.instance.isCategorySelected(categoryId));
  }

  private say(wanted: PromoWish): void {
    void wish(CartDataManager.instance.order, wanted);
  }

  remove(): void {
    if (this.selected) this.say({ categoryId: this.selected.category_id ?? 0 });
    this.select(undefined);
    this.logEventForChangePromo();
  }

  async choose(): Promise<void> {
    this.logEventForChangePromo();
    const chosen = await NavigationUtil.navigatorKey.show("sheet", <ChoosePromoSheet />);
    if (chosen === "new") {
      this.fieldText = "";
      await this.enterCode();
    } else if (chosen) {
      this.say(wishFor(chosen as ValidPromotions));
      this.select(chosen as ValidPromotions);
    }
  }

  async add(): Promise<void> {
    this.logEventForChangePromo();
    await this.enterCode();
  }

  private async enterCode(): Promise<void> {
    const sheet = (
      <PromoCodeSheet
        title="Add promo & offer"
        text="Add new promo"
        initial={this.fieldText}
        onTyped={(text) => (this.fieldText = text)}
        onApply={this.apply}
      />
    );
    await NavigationUtil.navigatorKey.show("sheet", sheet);
  }

  /** Gives what is wrong with the code, if anything is. */
  apply(code: string): Promise<string | undefined> {
    return this.presenter.applyPromo(code);
  }

  onOffersUnknown(categoryIds: number[]): void {
    this.unknownCategories = categoryIds;
  }

  /** While another screen covers the checkout, the order may be on its way at the price that was confirmed. */
  onOffersLate(): void {
    if (this.context.onTop && this.lacksOffers) void this.loadAgain();
  }

  onPromoListLoadingSuccess(promotions: ValidPromotions[]): void {
    if (!this.context.mounted) return;
    if (this.wanted && !this.wanted.code) return this.select(undefined, promotions);
    const { offerPromoCode } = ServiceDataManager.instance;
    const candidate =
      promotions.find((promotion) => isSame(this.selected, promotion)) ??
      this.findWanted(promotions) ??
      promotions.find(({ code }) => offerPromoCode && code === offerPromoCode) ??
      promotions[0];
    if (candidate && CartDataManager.instance.isCategorySelected(candidate.category_id)) this.select(candidate, promotions);
    else this.select(undefined, []);
  }

  onNoPromotion(): void {
    if (!this.context.mounted) return;
    this.findWanted([]);
    this.select(undefined, []);
  }

  /** What was chosen at an earlier visit. Tells when it isn't offered, at least not for this order. */
  private findWanted(promotions: readonly ValidPromotions[]): ValidPromotions | undefined {
    const { wanted } = this;
    if (!wanted?.code) return undefined;
    const found = promotions.find(({ code, category_id }) => code === wanted.code && category_id === wanted.categoryId);
    const isAsked = !this.unknownCategories.includes(wanted.categoryId);
    // The order may only be too small for now: the wish stays, and is told of once.
    const hasToldOver = !found && (isAsked || wanted.hasToldOver === true);
    if (hasToldOver && !wanted.hasToldOver) tellOver(wanted.code);
    if (hasToldOver !== (wanted.hasToldOver ?? false)) {
      const told = (one: PromoWish) => (isSameWish(one, wanted) ? { ...one, hasToldOver } : one);
      void changeWishes(CartDataManager.instance.cartId, told);
    }
    return found;
  }

  onPromoApplied(promotion: ValidPromotions, offered: ValidPromotions[]): void {
    if (!this.context.mounted) return;
    this.say(wishFor(promotion));
    this.select(promotion, offered);
  }

  onPromotionChanged(promotion: ValidPromotions | undefined, offered?: ValidPromotions[]): void {
    if (!this.context.mounted) return;
    const { selected } = this;
    const before = selected ?? this.missedPromotion;
    if (selected && !promotion && CartDataManager.instance.isCategorySelected(selected.category_id)) {
      tellOver(selected.code);
    }
    const { validPromotions } = OrderDataManager.instance;
    const ofOthers = validPromotions.filter(({ category_id }) => category_id !== before?.category_id);
    const others = (offered ? [...offered, ...ofOthers] : validPromotions).filter((other) => !isSame(before, other));
    this.select(promotion, promotion ? [promotion, ...others] : others);
    this.missedPromotion = promotion ? undefined : before;
  }

  private get selected(): ValidPromotions | undefined {
    return OrderDataManager.instance.selectedPromotion;
  }

  private select(promotion: ValidPromotions | undefined, offered = OrderDataManager.instance.validPromotions): void {
    const order = OrderDataManager.instance;
    const isOther = order.selectedPromotion !== promotion;
    this.missedPromotion = undefined;
    if (promotion && toast.current?.text === overText(promotion.code)) toast.dismiss();
    order.selectedPromotion = promotion;
    order.validPromotions = offered;
    if (isOther) EventBusUtils.getInstance().fire(new CheckoutRefresh());
  }

  private async load(): Promise<void> {
    this.isLoggedIn = await SharedPreference.isLoggedIn();
    await this.presenter.init();
    if (this.context.mounted && CartDataManager.instance.getSelectedCartList().length) await this.findOffers();
  }

  /** A promotion goes with the last selected line of its category. */
  private onCartChange({ type }: OnCartChange): void {
    const categories = CartDataManager.instance.selectedCategories.map(({ id }) => id);
    const offered = OrderDataManager.instance.validPromotions.filter(({ category_id }) => categories.includes(category_id));
    this.select(
      offered.find((promotion) => isSame(this.selected, promotion)),
      offered,
    );
    const isLacking = categories.some((id) => !offered.some(({ category_id }) => category_id === id));
    if (type === "add" && isLacking) void this.findOffers();
  }

  private logEventForChangePromo(): void {
    const category = ServiceDataManager.instance.currentCategory;
    EventsTracker.setLogForChangePromo({
      promo_id: this.selected?.id,
      promo_name: this.selected?.code,
      secondary_category_id: category?.id,
      secondary_category_name: category?.name,
      source: "_PromoAddViewState",
      cart_amount: PriceDataManager.instance.availableTotals.discountedTotal,
    });
  }
}

/** Where a signed-in customer applies a promotion to the cart. */
export const PromoAddView = observer(function PromoAddView({ state }: { state: PromoAddViewState }) {
  const { selectedPromotion, validPromotions } = OrderDataManager.instance;
  if (!state.isLoggedIn || !CartDataManager.instance.isAtLeastOneItemSelected()) return null;
  const action = "flex h-10 items-center gap-1 rounded-lg px-2 text-sm font-semibold text-primary active:bg-primary/5";
  return (
    <section aria-label="Promo" className="bg-white px-4 py-2">
      <div className="flex h-12 items-center gap-2">
        <img src={couponIcon} alt="" width={24} height={24} />
        <h2 className="flex-1 font-semibold text-ink">Add promo & offer</h2>
        {selectedPromotion ? (
          <Button kind="plain" size="medium" onTap={state.remove}>
            Remove
          </Button>
        ) : validPromotions.length ? (
          <Button kind="plain" size="medium" onTap={() => void state.choose()}>
            {validPromotions.length} {validPromotions.length < 2 ? "offer" : "offers"}
            <ChevronRightIcon size={16} />
          </Button>
        ) : (
          <button
            type="button"
            aria-label="Add promo code"
            className={action}
            onClick={() => void state.add()}
          >
            <ChevronRightIcon size={20} />
          </button>
        )}
      </div>
      {state.lacksOffers && <RetryLine look="plain" text="Offers couldn’t be loaded" onRetry={() => void state.loadAgain()} />}
      {selectedPromotion && (
        <div className="pt-1 pb-4">
          <PromoCard code={selectedPromotion.code ?? ""} description={selectedPromotion.title ?? ""} />
        </div>
      )}
    </section>
  );
});
