import { follow, touched } from "toolkit/follow.ts";
import { groupBy } from "toolkit/group_by.ts";
import { ofSession } from "toolkit/session.ts";
import { aCategory, type Category, type Questions, type Service } from "../../models/service_list_response.ts";
import { ProductRepository } from "../../repository/product_repository.ts";
import { listOf } from "../../repository/reply.ts";
import { LocationUtil } from "../../utils/location_util.ts";
import { Network } from "../../utils/networking/network.ts";
import type { CartInfo, ServiceDataForPriceModel, ServiceIdentity } from "./datamodel/model_classes_for_oder.ts";
import { NotesBottomPopup } from "./notes/notes_bottom_popup.tsx";
import type { Note } from "./notes/notes_view.tsx";
import { PriceCalculation } from "./price_calculation.ts";

/** What is to be known of the cart here. It leans on the services, not they on it. */
interface ServicesInCart {
  readonly cartList: readonly CartInfo[];
  /** Without what waits. */
  readonly counting: readonly CartInfo[];
  updateOffer(categoryId: number): void;
}

const idsOf = (ids: readonly unknown[]) => (ids.length ? JSON.stringify(ids) : undefined);

/**
 * The categories and services that were loaded in this session. Lists, pages and the cart share
 * these very objects.
 */
export class ServiceDataManager {
  static get instance(): ServiceDataManager {
    return ofSession(ServiceDataManager);
  }

  /** The cart registers itself. */
  static cart: () => ServicesInCart | undefined = () => undefined;

  /** The category stored last. */
  currentCategory: Category | undefined = undefined;
  readonly loadedCategories: Category[] = [];
  readonly servicesByCategory = new Map<number, Service[]>();
  /** The code of the category's voucher offer, which the checkout chooses first. */
  offerPromoCode: string | undefined = undefined;

  /** When what is known of a category was asked for. */
  private askedAtMs = new Map<number, number>();
  private readonly shownCategoryNotes = new Set<number | undefined>();
  private readonly shownServiceNotes = new Set<number | undefined>();
  private readonly productRepository = new ProductRepository();

  /** The services that the cart holds, by category. */
  get inCartServices(): Map<number, Service[]> {
    follow(this);
    const lines = groupBy(ServiceDataManager.cart()?.cartList ?? [], ({ categoryId }) => categoryId);
    const inCart = new Map<number, Service[]>();
    for (const id of this.servicesByCategory.keys()) {
      const ids = new Set(lines.get(id)?.map(({ serviceId }) => serviceId));
      const services = ids.size ? this.servicesByCategory.get(id)!.filter((service) => ids.has(service.id)) : [];
      if (services.length) inCart.set(id, services);
    }
    return inCart;
  }

  get allSelectedServices(): Service[] {
    return [...this.inCartServices.values()].flat();
  }

  private get orderedServices(): Service[] {
    const lines = ServiceDataManager.cart()?.counting ?? [];
    return this.allSelectedServices.filter(({ id, category_id }) => lines.some((line) => line.serviceId === id && line.categoryId === category_id));
  }

  /** A JSON list for the marketplace: each service that is being ordered once. None for an empty cart. */
  get selectedServiceIds(): string | undefined {
    return idsOf(this.orderedServices.map(({ id }) => id));
  }

  /** The category of each of these services, at the same place. */
  get selectedCategoryIds(): string | undefined {
    return idsOf(this.orderedServices.map(({ category_id }) => category_id));
  }

  get allServices(): Service[] {
    return [...this.servicesByCategory.values()].flat();
  }

  getCategory(categoryId: number | undefined): Category | undefined {
    return this.loadedCategories.find(({ id }) => id === categoryId);
  }

  getServiceWithId(categoryId: number | undefined, serviceId: number | undefined): Service | undefined {
    return this.servicesByCategory.get(categoryId!)?.find(({ id }) => id === serviceId);
  }

  getServiceWithPosition(categoryId: number | undefined, { serviceId, position }: ServiceIdentity): Service | undefined {
    const there = this.servicesByCategory.get(categoryId!)?.[position ?? -1];
    return there?.id === serviceId ? there : this.getServiceWithId(categoryId, serviceId);
  }

  /** The texts of the chosen answers. */
  getAnswers(questions: readonly Questions[] | undefined, option: readonly number[] | undefined): string[] {
    if (!questions || questions.length !== option?.length) return [];
    return questions.map(({ answers }, at) => answers[option[at]!] ?? "");
  }

  /** Stores the category with its services, asked for when it isn't known yet. False when there is no answer. */
  async getCategoryServices(categoryId: number): Promise<boolean> {
    if (!this.getCategory(categoryId)) {
      if (!(await Network.instance.checkNetworkWithToast()) || !(await this.refreshCategory(categoryId))) return false;
    }
    const known = this.getCategory(categoryId);
    if (known) this.storeServiceData(known);
    return true;
  }

  /**
   * Reads services and prices anew if they are older than that, whatever category the customer looks at. One that isn't
   * offered any more has no services. False when nobody can tell.
   */
  async refreshCategory(categoryId: number, { olderThanMs = 0 } = {}): Promise<boolean> {
    const askedAtMs = performance.now();
    const ofThisPlace = this.askedAtMs;
    const isKnownSince = (ms: number) => (ofThisPlace.get(categoryId) ?? -Infinity) > ms;
    if (isKnownSince(askedAtMs - olderThanMs)) return true;
    const { latitude, longitude } = await LocationUtil.checkLocation();
    const reply = listOf(await this.productRepository.getServices({ categoryId, latitude, longitude }), ({ category }) => category && [category]);
    // The customer has moved on to another place, with other services.
    if (this.askedAtMs !== ofThisPlace) return this.refreshCategory(categoryId);
    if (!reply.ok) return false;
    // A later question may have been answered first.
    if (isKnownSince(askedAtMs)) return true;
    ofThisPlace.set(categoryId, askedAtMs);
    const { currentCategory } = this;
    const [offered] = reply.data;
    const none = { ...(this.getCategory(categoryId) ?? aCategory({ id: categoryId })), services: [] };
    this.storeServiceData(offered?.services?.length ? offered : none);
    if (currentCategory?.id !== categoryId) this.currentCategory = currentCategory;
    return true;
  }

  /** Another place has other services and prices. */
  forgetCategories(): void {
    this.askedAtMs = new Map();
    this.loadedCategories.length = 0;
    this.servicesByCategory.clear();
    this.clearSelectedServiceData();
  }

  /** Prices the category's services and makes it the current one. */
  storeServiceData(category: Category): void {
    this.currentCategory = this.updatePriceModelOfServices(category);
    if (category.id === undefined) return;
    this.servicesByCategory.set(category.id, category.services ?? []);
    const at = this.loadedCategories.findIndex(({ id }) => id === category.id);
    const isNew = this.loadedCategories[at] !== category;
    this.loadedCategories.splice(at < 0 ? this.loadedCategories.length : at, 1, category);
    if (isNew) ServiceDataManager.cart()?.updateOffer(category.id);
    touched(this);
  }

  updatePriceModelOfServices(category: Category): Category {
    if (!category.services?.length) return category;
    let position = 0;
    category.services = category.services
      .filter(({ id }) => id !== undefined)
      .map((service) => {
        service.category_id = category.id;
        const kept = this.processService(service);
        kept.category_name = category.name;
        kept.servicePosition = position;
        // Add-ons are not on the list: they take no place of their own.
        if (kept.is_add_on !== 1) position++;
        return kept;
      });
    return category;
  }

  /** The object that is known already stays, with what is told of it now: screens and cart lines hold it. */
  processService(told: Service): Service {
    const known = this.getServiceWithId(told.category_id, told.id);
    if (known === told && known.serviceWithPriceModel) {
      known.priceModel ??= PriceCalculation.updateServicePriceModel(known.serviceWithPriceModel);
      return known;
    }
    const service = known ?? told;
    if (known) {
      const { priceModel, scheduleDate, scheduleSlot } = known;
      Object.assign(known, told, { priceModel, scheduleDate, scheduleSlot });
    }
    const forPricing: ServiceDataForPriceModel = {
      start_price: 0,
      category_id: service.category_id,
      id: service.id,
      name: service.name,
      unit: service.unit,
      is_add_on: service.is_add_on,
      is_inspection_service: service.is_inspection_service,
      variable_type: service.variable_type,
      min_quantity: service.min_quantity,
      fixed_price: service.fixed_price,
      option_prices: service.option_prices,
      discount: service.discount,
      fixed_upsell_price: service.fixed_upsell_price,
    };
    service.serviceWithPriceModel = forPricing;
    service.priceModel = PriceCalculation.updateServicePriceModel(forPricing, { cartQuantity: service.priceModel?.cartQty });
    if (known) touched(known);
    return service;
  }

  async retrieveServiceData(): Promise<Category> {
    if (!this.currentCategory) throw new Error("No category has been stored");
    return this.currentCategory;
  }

  /** Forgets what belongs to one order. The loaded services stay. */
  clearSelectedServiceData(): void {
    this.currentCategory = undefined;
    this.offerPromoCode = undefined;
    touched(this);
  }

  /** Shows the terms of the service and its category that were not shown yet, and waits until they are read. */
  async checkTermsAndConditions(service: Service): Promise<void> {
    const notes: Note[] = [];
    const category = this.getCategory(service.category_id);
    if (category?.terms_and_conditions.length && !this.shownCategoryNotes.has(category.id)) {
      notes.push({ title: category.name ?? "", terms: category.terms_and_conditions });
    }
    if (service.terms_and_conditions.length && !this.shownServiceNotes.has(service.id)) {
      notes.push({ title: service.name ?? "", terms: service.terms_and_conditions });
    }
    if (!notes.length) return;
    await NotesBottomPopup.showNotesBottomSheet(notes);
    this.shownCategoryNotes.add(service.category_id);
    this.shownServiceNotes.add(service.id);
  }

  haveInspectionService(): boolean {
    return this.allSelectedServices.some((service) => service.is_inspection_service === 1);
  }
}
