import type { Discount, OptionPrices, UpsellPrice } from "../../models/option_prices.ts";
import type {
  DiscountPrices,
  ItemPriceWithUpSellModel,
  PriceModel,
  ServiceDataForPriceModel,
} from "./datamodel/model_classes_for_oder.ts";

interface Pricing {
  cartQuantity?: number;
  /** False prices one combination of answers instead of the service as a whole. */
  fromService?: boolean;
  /** The last question is answered too. */
  isLatOption?: boolean;
  optionPrice?: OptionPrices;
}

export const isOptionsService = (service: { variable_type?: string } | undefined): boolean =>
  service?.variable_type?.toLowerCase() === "options";

/** An expert looks at the work first: until then a price of 0 stands for none. */
export const isPricedLater = (service: { is_inspection_service?: number } | undefined, price: number | undefined): boolean =>
  service?.is_inspection_service === 1 && !price;

export const isSameOption = (one: readonly number[], other: readonly number[]): boolean =>
  one.length === other.length && one.every((answer, question) => answer === other[question]);

const flat = (price: number): ItemPriceWithUpSellModel => ({
  currentUnitPrice: price,
  upSellUnitPrice: price,
  isUpSellApplicable: false,
});

/** From what a service costs to what is shown and charged. In taka, never rounded here. */
export class PriceCalculation {
  static updateServicePriceModel(
    service: ServiceDataForPriceModel | undefined,
    { cartQuantity = 0, fromService = true, isLatOption = false, optionPrice }: Pricing = {},
  ): PriceModel {
    if (service && !(service.min_quantity! > 0)) service.min_quantity = 1;
    const minQuantity = service?.min_quantity ?? 1;
    const hasOptions = isOptionsService(service);
    const { currentUnitPrice, upSellUnitPrice, isUpSellApplicable } = PriceCalculation.getPriceWithUpsellModel(
      !hasOptions,
      fromService,
      isLatOption,
      optionPrice,
      service,
      cartQuantity,
    );
    return {
      startPrice: service ? service.start_price : 0,
      hasMinPrice: minQuantity >= 2 || (hasOptions && !isLatOption),
      minQty: minQuantity >= 2,
      cartQty: cartQuantity,
      unitPriceWithMinQty: currentUnitPrice * minQuantity,
      hasUpSell: isUpSellApplicable,
      canAdd: !hasOptions || isLatOption,
      currentUnitPrice,
      upSellPrice: upSellUnitPrice,
      unit: service?.unit ?? "unit",
      discountPricesWithMinQty: PriceCalculation.getDiscountPrice(currentUnitPrice, service?.discount, minQuantity),
      discountPrices: PriceCalculation.getDiscountPrice(currentUnitPrice, service?.discount, cartQuantity),
    };
  }

  static getPriceWithUpsellModel(
    isFixed: boolean,
    fromService: boolean,
    isLatOption: boolean,
    optionPrice: OptionPrices | undefined,
    service: ServiceDataForPriceModel | undefined,
    cartQuantity: number,
  ): ItemPriceWithUpSellModel {
    const minQuantity = service?.min_quantity ?? 1;
    if (fromService) {
      return isFixed
        ? PriceCalculation.getUpsellModel(minQuantity, cartQuantity, service?.fixed_price ?? 0, service?.fixed_upsell_price)
        : PriceCalculation.getUpsellModelForOptionPricesFromService(service?.option_prices);
    }
    if (!optionPrice) throw new Error("One answer can't be priced without its price");
    return isLatOption
      ? PriceCalculation.getUpsellModel(minQuantity, cartQuantity, optionPrice.price, optionPrice.upsell_price)
      : PriceCalculation.getUpsellModelForOptionPrices(optionPrice);
  }

  /** The unit price at the quantity, and what it would be with one more. */
  static getUpsellModel(
    minQuantity: number,
    cartQuantity: number,
    basePrice: number,
    tiers: readonly UpsellPrice[] | undefined,
  ): ItemPriceWithUpSellModel {
    const quantity = Math.max(minQuantity, cartQuantity);
    // Where tiers overlap, the later one counts.
    const priceAt = (count: number) =>
      tiers?.findLast(({ min, max }) => min !== undefined && max !== undefined && min <= count && count <= max)?.price ??
      basePrice;
    const [current, next] = [priceAt(quantity), priceAt(quantity + 1)];
    return {
      currentUnitPrice: current,
      upSellUnitPrice: next,
      // Nothing is announced before the first unit, nor a way back to the plain price.
      isUpSellApplicable: cartQuantity >= 1 && current !== next && next !== basePrice,
    };
  }

  static getUpsellModelForOptionPrices(optionPrice: OptionPrices): ItemPriceWithUpSellModel {
    return flat(optionPrice.price);
  }

  static getUpsellModelForOptionPricesFromService(optionPrices: OptionPrices[] | undefined): ItemPriceWithUpSellModel {
    return flat(PriceCalculation.getMinOptionPrice(optionPrices).price);
  }

  /** Leaves the list sorted by price. */
  static getMinOptionPrice(optionPrices: OptionPrices[] | undefined): OptionPrices {
    return optionPrices?.sort((one, other) => one.price - other.price)[0] ?? { option: [], price: 0 };
  }

  static getDiscountPrice(unitPrice = 0, discount?: Discount, quantity = 1): DiscountPrices {
    const [amount, discountedPrice, unitPriceFromDiscount, originalPrice] = PriceCalculation.calculateDiscountWithQuantity(
      discount,
      quantity,
      unitPrice,
    );
    return {
      hasDiscount: originalPrice > discountedPrice,
      isDiscountPercent: discount?.is_percentage ?? 0,
      discountedPrice,
      originalPrice,
      discount: amount,
      unitPriceFromDiscount,
    };
  }

  /** The discount, what is left to pay, that for one unit, and the price before. */
  static calculateDiscountWithQuantity(
    discount: Discount | undefined,
    quantity: number,
    unitPrice: number,
  ): [discount: number, discounted: number, unit: number, original: number] {
    const total = unitPrice * quantity;
    let amount = 0;
    if (discount?.is_percentage === 1) {
      // A percentage without a cap takes nothing off.
      amount = Math.min((total * discount.value) / 100, discount.cap ?? 0);
    } else if (discount) {
      amount = discount.value * quantity;
    }
    const left = total - amount;
    const positive = (value: number) => Math.max(value, 0);
    return [positive(amount), positive(left), positive(quantity ? left / quantity : unitPrice), positive(total)];
  }

  /** The price of exactly these answers; 0 when the service has none. */
  static getOptionPrices(option: number[], optionPrices: readonly OptionPrices[] | undefined): OptionPrices {
    return optionPrices?.find((entry) => entry.option && isSameOption(entry.option, option)) ?? { option, price: 0 };
  }

  /** The cheapest way to go on from the answers given so far. Without any, a price of 0 for no answers at all. */
  static getOptionPricesFromTempAns(answers: readonly number[], optionPrices: readonly OptionPrices[] | undefined): OptionPrices {
    const possible = optionPrices?.filter(({ option }) => option && isSameOption(option.slice(0, answers.length), answers));
    return PriceCalculation.getMinOptionPrice(possible);
  }
}
