import type { Bill, ServiceList } from "../models/bills_response.ts";
import { CarRentalDataManager } from "../screens/car_rental/order_journey_manager/car_rental_data_manager.ts";
import { CartInfo } from "../screens/orderjourney/datamodel/model_classes_for_oder.ts";
import { hasOpenPrice, moreFollows } from "../utils/order_total.ts";

/** Where a bill is shown: decides its layout and its rows. */
export const FromWhere = {
  BEFORE_ORDER_PLACE: "BEFORE_ORDER_PLACE",
  CAR_RENTAL_CHECKOUT: "CAR_RENTAL_CHECKOUT",
  CAR_RENTAL_DETAIL: "CAR_RENTAL_DETAIL",
  CAR_RENTAL_PAYMENT: "CAR_RENTAL_PAYMENT",
  CHECKOUT: "CHECKOUT",
  NEW_CHECKOUT: "NEW_CHECKOUT",
  NORMAL_ORDER_DETAIL: "NORMAL_ORDER_DETAIL",
  PAYMNET: "PAYMNET",
} as const;
export type FromWhere = (typeof FromWhere)[keyof typeof FromWhere];

/** One service of a bill. */
export interface CustomServiceData {
  id: number | undefined;
  /** Of a rented car: where it drives. */
  name: string;
  type: "Fixed" | "Option";
  quantity: number;
  price: number;
  /** For a service priced by answers: one for each combination ordered. */
  cartItems: CartInfo[];
  /** A price of 0 stands for one that follows. */
  isInspected?: boolean;
  serviceNameCarRental?: string;
  pickUpAddress?: string;
  destinationAddress?: string;
}

/** The figures of a bill, wherever they come from. */
export interface CustomBillsData {
  serviceData: CustomServiceData[];
  /** Before discounts. */
  subTotal: number;
  materialPrice?: number;
  isSurchargeApplied?: number;
  surchargeAmount?: number;
  surChargePercentage?: number;
  deliveryCharge?: number;
  /** All discounts together. */
  totalDiscount: number;
  total: number;
  /** More is to be paid than the total: something gets its price after an inspection. */
  hasOpenPrice?: boolean;
  paid?: number;
  due?: number;
  amountTobePaid?: number;
}

/** The bill that the marketplace has written for an order. */
export function placedBill(bill: Bill): CustomBillsData {
  const isOpen = hasOpenPrice(bill);
  return {
    serviceData: (bill.service_list ?? []).map((service) => ({ ...billedService(service), isInspected: isOpen })),
    materialPrice: ofAllJobs(bill, "material_price"),
    totalDiscount: bill.discount ?? 0,
    total: bill.total ?? 0,
    hasOpenPrice: isOpen,
    subTotal: bill.total_service_price ?? 0,
    amountTobePaid: bill.due,
    due: bill.due,
    paid: bill.paid,
    deliveryCharge: ofAllJobs(bill, "delivery_charge"),
  };
}

/** The combined bill of several jobs leaves these to the bills of the jobs, yet its total has them. */
function ofAllJobs(bill: Bill, charge: "material_price" | "delivery_charge"): number {
  return bill[charge] ?? Object.values(bill.orders ?? {}).reduce((sum, job) => sum + (job[charge] ?? 0), 0);
}

function billedService({ id, name, quantity, price, service_group: groups }: ServiceList): CustomServiceData {
  const service = { id, name: name ?? "", quantity: quantity ?? 0, price: price ?? 0 };
  if (groups?.length === 0) return { ...service, type: "Fixed", cartItems: [] };
  const cartItems = (groups ?? []).map(
    (group) =>
      new CartInfo({
        answers: (group.variables ?? []).map(({ answer }) => answer ?? ""),
        quantity: group.quantity,
        priceModel: { discountPrices: { originalPrice: group.price } },
      }),
  );
  return { ...service, type: "Option", cartItems };
}

/** The bill of an order for a rented car. */
export function placedCarRentalBill(bill: Bill): CustomBillsData {
  return {
    serviceData: (bill.service_list ?? []).slice(0, 1).map(({ id, name, quantity }) => ({
      id,
      name: bill.category_name ?? "",
      serviceNameCarRental: name,
      quantity: quantity ?? 0,
      price: bill.original_price ?? 0,
      pickUpAddress: bill.pick_up?.thana,
      destinationAddress: bill.destination?.thana,
      type: "Fixed",
      cartItems: [],
    })),
    materialPrice: bill.material_price,
    totalDiscount: bill.discount ?? 0,
    total: bill.total ?? 0,
    subTotal: bill.original_price ?? 0,
    amountTobePaid: bill.due,
    due: bill.due,
    paid: bill.paid,
    isSurchargeApplied: bill.is_surcharge_applied,
    surchargeAmount: bill.surcharge_amount,
    surChargePercentage: bill.surcharge_percentage,
  };
}

/** A car that is chosen but not ordered yet. */
export interface CarRentalBooking {
  car?: { unit_price?: number; calculated_discount_amount?: number };
  service?: {
    categoryId?: number;
    categoryName?: string;
    name?: string;
    pickUpAddress?: string;
    destinationAddress?: string;
    quantity?: number;
  };
  prices?: { itemPrice?: number; surchargeAmount?: number; isSurchargeApplied?: number; surchargePercentage?: number };
  promotion?: { amount?: number };
}

/** A car's own discount and a promotion never add up. */
export function carRentalBill({ car, service, prices, promotion }: CarRentalBooking): CustomBillsData {
  const unitPrice = car?.unit_price ?? 0;
  const ownDiscount = car?.calculated_discount_amount ?? 0;
  const promoted = ownDiscount ? 0 : (promotion?.amount ?? 0);
  const itemPrice = prices?.itemPrice ?? 0;
  return {
    serviceData: [
      {
        id: service?.categoryId,
        name: service?.categoryName ?? "",
        serviceNameCarRental: service?.name,
        pickUpAddress: service?.pickUpAddress,
        destinationAddress: service?.destinationAddress,
        type: "Fixed",
        quantity: service?.quantity ?? 1,
        price: unitPrice,
        cartItems: [],
      },
    ],
    subTotal: unitPrice,
    totalDiscount: ownDiscount + promoted,
    total: itemPrice - promoted,
    amountTobePaid: itemPrice,
    due: itemPrice,
    paid: 0,
    isSurchargeApplied: prices?.isSurchargeApplied,
    surchargeAmount: prices?.surchargeAmount,
    surChargePercentage: prices?.surchargePercentage,
  };
}

export interface AmountRow {
  label: string;
  amount: number;
  look?: "discount" | "total";
  note?: string;
}

/** The card of the checkout says what will be paid; any other bill, what was. */
const isCheckoutCard = (fromWhere: FromWhere) =>
  fromWhere === FromWhere.NEW_CHECKOUT || fromWhere === FromWhere.BEFORE_ORDER_PLACE;

const detailed = new Set<FromWhere>([
  FromWhere.NORMAL_ORDER_DETAIL,
  FromWhere.CAR_RENTAL_DETAIL,
  FromWhere.CAR_RENTAL_PAYMENT,
]);

/** Everything below the services: blocks of rows with a dotted line above each. */
export function billRows(
  fromWhere: FromWhere,
  bill: CustomBillsData,
  { isCarRental = false, codCharge = 0 }: { isCarRental?: boolean; codCharge?: number } = {},
): AmountRow[][] {
  const { materialPrice = 0, surchargeAmount, deliveryCharge = 0, paid = 0, due = 0 } = bill;
  const isCheckout = isCheckoutCard(fromWhere);
  const rows = (...all: (AmountRow | false)[]) => all.filter((row) => row !== false);

  const charges = rows(
    { label: "Subtotal", amount: bill.subTotal },
    materialPrice > 0 && { label: "Additional Cost", amount: materialPrice },
    bill.isSurchargeApplied === 1 &&
      surchargeAmount !== undefined && {
        label: `Surcharge (${CarRentalDataManager.getSurchargeNoteForBill(bill.surChargePercentage)})`,
        amount: surchargeAmount,
      },
    !isCarRental && { label: "Delivery Charge", amount: deliveryCharge },
    isCheckout && codCharge !== 0 && { label: "Cash handling charge", amount: codCharge },
    { label: "Discount", amount: bill.totalDiscount, look: "discount" },
  );
  const isPayment = fromWhere === FromWhere.PAYMNET;
  const showsPaid = isPayment || (detailed.has(fromWhere) && paid > 0);
  const sums = rows(
    { label: isCheckout ? "Amount to be paid" : "Total", amount: bill.total, look: "total", note: bill.hasOpenPrice ? moreFollows : undefined },
    showsPaid && { label: "Paid", amount: paid },
  );
  const open = rows(
    showsPaid && (isPayment || due > 0) && { label: "Amount to be paid", amount: bill.amountTobePaid ?? 0, look: "total" },
  );
  return [charges, sums, open].filter((block) => block.length);
}
