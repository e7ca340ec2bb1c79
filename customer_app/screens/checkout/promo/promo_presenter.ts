import { isUnknown } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import type { LocationModel } from "../../../models/location_model.ts";
import type { OrderPromoListResponse, ValidPromotions } from "../../../models/order_promo_list_response.ts";
import { noAnswer } from "../../../repository/answer_of.ts";
import type { OrderJourneyRepository } from "../../../repository/order_journey_repository.ts";
import { listOf, type Reply } from "../../../repository/reply.ts";
import { LocationUtil } from "../../../utils/location_util.ts";
import { SharedPreference } from "../../../utils/shared_preference/shared_preference.ts";
import { CartDataManager } from "../../orderjourney/cart_data_manager.ts";
import { OrderDataManager } from "../../orderjourney/order_data_manager.ts";
import { PromoDataManager } from "../../orderjourney/promo_data_manager.ts";
import type { PromoInterface } from "./promo_interface.ts";
import { codeFor, offersFor, pricedOf, typed, workedOutFor } from "./promotion_worth.ts";

interface Offers {
  offered: ValidPromotions[];
  /** The question got lost. */
  failure?: string;
}

interface Checked extends Partial<Offers> {
  /** The promotion that was asked about, as it applies now. */
  now?: ValidPromotions;
}

/** Which promotions apply to the cart. They do so category by category. */
export class PromoPresenter {
  private readonly view: PromoInterface;
  private readonly repository: OrderJourneyRepository;
  private readonly showLoader: (isLoading: boolean) => void;
  private running = 0;
  private newestCheck = 0;
  private rechecking: Promise<string | undefined> | undefined;
  private location: LocationModel | undefined;
  /** What has been asked and not been answered yet. */
  private readonly asking = new Map<string, Promise<Reply<OrderPromoListResponse>>>();

  constructor(view: PromoInterface, repository: OrderJourneyRepository, showLoader: (isLoading: boolean) => void) {
    this.view = view;
    this.repository = repository;
    this.showLoader = showLoader;
  }

  async init(): Promise<void> {
    this.location = await LocationUtil.checkLocation();
  }

  /** Collects what is offered for the selected categories. Of checks that overlap, the last one counts. */
  async checkOrderPromoList(): Promise<void> {
    if (!(await SharedPreference.isLoggedIn())) return;
    const check = ++this.newestCheck;
    await this.whileLoading(async () => {
      const cart = CartDataManager.instance;
      const promotions: ValidPromotions[] = [];
      const unknown: number[] = [];
      for (const { id, name } of cart.selectedCategories) {
        // A promotion doesn't add to a discount of the services themselves.
        if (id === undefined) continue;
        const isDiscounted = cart.isDiscountAvailableForCategory(id);
        const { offered, failure } = isDiscounted ? { offered: [] } : await this.checkOrderPromoListWithCategory(id, name);
        if (failure) unknown.push(id);
        promotions.push(...new Set([...acceptedFor(id), ...offered]));
      }
      if (check !== this.newestCheck) return;
      this.view.onOffersUnknown(unknown);
      if (promotions.length) this.view.onPromoListLoadingSuccess(promotions);
      else this.view.onNoPromotion();
    });
  }

  /** Asks only while nothing is known for the category. When the question gets lost, what was offered before stays. */
  async checkOrderPromoListWithCategory(categoryId: number, categoryName: string | undefined): Promise<Offers> {
    const known = PromoDataManager.instance.categoryWisePromos(categoryId);
    if (known.length) return { offered: known };
    const { offered, failure } = await this.list(categoryId, categoryName);
    if (!failure) return { offered };
    return { offered: OrderDataManager.instance.validPromotions.filter(({ category_id }) => category_id === categoryId), failure };
  }

  /**
   * A promotion is worked out for certain lines. When those have changed since, it is asked for anew, and so is one
   * that the order had become too small for. Gives why nobody knows what it is worth.
   */
  recheck({ isAnew = false } = {}): Promise<string | undefined> {
    const { selectedPromotion } = OrderDataManager.instance;
    if (isAnew && selectedPromotion) workedOutFor.delete(selectedPromotion);
    this.rechecking ??= this.followLines().finally(() => (this.rechecking = undefined));
    return this.rechecking;
  }

  private async followLines(): Promise<string | undefined> {
    for (;;) {
      const selected = OrderDataManager.instance.selectedPromotion;
      const wanted = selected ?? this.view.missedPromotion;
      const categoryId = wanted?.category_id;
      if (!wanted || categoryId === undefined) return undefined;
      const priced = pricedOf(categoryId);
      if (workedOutFor.get(wanted) === priced) return undefined;
      if (!priced) return selected && void this.view.onPromotionChanged(undefined, []);
      const { now, offered, failure } = typed.has(wanted) ? await this.retype(wanted) : await this.lookUp(wanted);
      if (failure) return failure;
      // The customer may have gone on changing things.
      if (pricedOf(categoryId) !== priced || OrderDataManager.instance.selectedPromotion !== selected) continue;
      if (!now) workedOutFor.set(wanted, priced);
      this.view.onPromotionChanged(now, offered);
      return undefined;
    }
  }

  private async lookUp({ code, category_id, category_name }: ValidPromotions): Promise<Checked> {
    const answer = await this.list(category_id!, category_name);
    return { ...answer, now: answer.offered.find((promotion) => promotion.code === code) };
  }

  private async retype(wanted: ValidPromotions): Promise<Checked> {
    const { code, category_id, category_name } = wanted;
    const reply = await this.applyPromoWithCategory(code!, category_id!, category_name);
    if (reply.ok) return { now: reply.data.promotion };
    if (isUnknown(reply)) return { failure: reply.message };
    // What else there is can be chosen in its place.
    PromoDataManager.instance.clearPromos(category_id!);
    const { offered, failure } = await this.list(category_id!, category_name);
    return failure ? {} : { offered };
  }

  private async list(categoryId: number, categoryName: string | undefined): Promise<Offers> {
    const asked = offersFor(categoryId, categoryName, this.location);
    const priced = pricedOf(categoryId);
    const answer = await this.ask(asked.services, () => this.repository.getOrderPromoList(asked));
    const reply = listOf(answer, ({ valid_promotions }) => valid_promotions);
    if (!reply.ok) {
      void this.asking.get(asked.services)?.then((late) => !isUnknown(late) && this.view.onOffersLate());
      return { offered: [], failure: reply.message };
    }
    const offered = reply.data;
    for (const promotion of offered) workedOutFor.set(promotion, priced);
    const known = [...acceptedFor(categoryId), ...offered];
    PromoDataManager.instance.clearPromos(categoryId);
    PromoDataManager.instance.addCategoryWisePromos(categoryId, known);
    return { offered };
  }

  /** Nobody waits for long. On a slow line the next one who asks the same gets the answer that came too late. */
  private async ask(question: string, send: () => Promise<Reply<OrderPromoListResponse>>): Promise<Reply<OrderPromoListResponse>> {
    const asked = this.asking.get(question) ?? send();
    this.asking.set(question, asked);
    const forget = () => this.asking.delete(question);
    void asked.then((reply) => isUnknown(reply) && forget());
    const answer = await soon(asked);
    if (answer) forget();
    return answer ?? noAnswer;
  }

  /** Tries a typed code on one selected category after the other. Gives the first refusal when none accepts it. */
  async applyPromo(code: string): Promise<string | undefined> {
    let applied: ValidPromotions | undefined;
    let refusal: string | undefined;
    const offered: ValidPromotions[] = [];
    await this.whileLoading(async () => {
      for (const { id, name } of CartDataManager.instance.selectedCategories) {
        if (id === undefined) continue;
        const reply = await this.applyPromoWithCategory(code, id, name);
        const { valid_promotions: more = [], promotion } = reply.ok ? reply.data : {};
        offered.push(...more);
        applied ??= promotion;
        if (!reply.ok) refusal ??= reply.message;
      }
    });
    if (!applied) return refusal ?? "Promo applied failed";
    this.view.onPromoApplied(applied, offered);
    await this.checkOrderPromoList();
    return undefined;
  }

  /** A code from an earlier visit. Whether it is still taken, the next look at the offers shows. False without an answer. */
  async applyAgain(code: string, categoryId: number): Promise<boolean> {
    const category = CartDataManager.instance.selectedCategories.find(({ id }) => id === categoryId);
    if (!category || acceptedFor(categoryId).some((known) => known.code === code)) return true;
    return this.whileLoading(async () => !isUnknown(await this.applyPromoWithCategory(code, categoryId, category.name)));
  }

  async applyPromoWithCategory(
    code: string,
    categoryId: number,
    categoryName: string | undefined,
  ): Promise<Reply<OrderPromoListResponse>> {
    const asked = { ...codeFor(categoryId, categoryName, this.location), code };
    const priced = pricedOf(categoryId);
    const reply = await this.ask(JSON.stringify(asked), () => this.repository.applyPromo(asked));
    if (reply.ok) {
      PromoDataManager.instance.clearPromos(categoryId);
      const { promotion } = reply.data;
      if (promotion) {
        typed.add(promotion);
        workedOutFor.set(promotion, priced);
        PromoDataManager.instance.addCategoryWisePromos(categoryId, [promotion]);
      }
    }
    return reply;
  }

  private async whileLoading<T>(work: () => Promise<T>): Promise<T> {
    if (++this.running === 1) this.showLoader(true);
    try {
      return await work();
    } finally {
      if (--this.running === 0) this.showLoader(false);
    }
  }
}

/** The typed codes that are known to fit the category. */
const acceptedFor = (categoryId: number) =>
  PromoDataManager.instance.categoryWisePromos(categoryId).filter((promotion) => typed.has(promotion));
