import { touched } from "toolkit/follow.ts";
import type { Service } from "../../models/service_list_response.ts";
import { CartInfo, type PriceModel } from "./datamodel/model_classes_for_oder.ts";
import { isOptionsService, isSameOption, PriceCalculation } from "./price_calculation.ts";
import { ServiceDataManager } from "./service_data_manager.ts";

/** The price of so many of a service, with these answers. None when the answers have no price. */
export function priceOf(service: Service, option: readonly number[], cartQuantity: number): PriceModel | undefined {
  if (!isOptionsService(service)) {
    return PriceCalculation.updateServicePriceModel(service.serviceWithPriceModel, { cartQuantity });
  }
  const optionPrice = service.option_prices?.find((priced) => priced.option?.length && isSameOption(priced.option, option));
  const answered = { fromService: false, isLatOption: true, optionPrice, cartQuantity };
  return optionPrice && PriceCalculation.updateServicePriceModel(service.serviceWithPriceModel, answered);
}

/** A service with a fixed price shows what the cart holds of it; for answers the screens look into the cart. */
export function showPrice(service: Service, model: PriceModel): void {
  if (!isOptionsService(service)) service.priceModel = model;
  touched(service);
}

/** Shows on its service what the line holds, or that it has left the cart. */
export function showLine({ categoryId, serviceId, option, priceModel }: CartInfo, isInCart = true): void {
  const service = ServiceDataManager.instance.getServiceWithId(categoryId, serviceId);
  const model = isInCart ? priceModel : service && priceOf(service, option, 0);
  if (service && model) showPrice(service, model);
}

/** The line takes price and availability from its service as it is now. True when that changed anything. */
export function takeOffer(line: CartInfo): boolean {
  const service = ServiceDataManager.instance.getServiceWithId(line.categoryId, line.serviceId);
  const model = service && priceOf(service, line.option, line.quantity);
  const wasOffered = line.isOffered;
  line.isOffered = model !== undefined;
  if (!model || JSON.stringify(model) === JSON.stringify(line.priceModel)) return line.isOffered !== wasOffered;
  line.priceModel = model;
  return true;
}

export function newLine(service: Service, option: number[], model: PriceModel): CartInfo {
  return new CartInfo({
    categoryId: service.category_id,
    serviceId: service.id,
    categoryName: service.category_name,
    serviceName: service.name,
    scheduleDate: service.scheduleDate,
    slot: service.scheduleSlot,
    priceModel: model,
    quantity: model.cartQty ?? 0,
    option,
    answers: isOptionsService(service) ? ServiceDataManager.instance.getAnswers(service.questions, option) : [],
  });
}
