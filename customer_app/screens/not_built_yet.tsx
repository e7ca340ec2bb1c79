import type { FunctionComponent } from "react";
import type { Address } from "../models/address_list_response.ts";
import { NotBuiltYetView } from "../widgets/not_built_yet_view.tsx";
import type { LocationMap, LocationPurpose, LocationSource } from "./location/location_map.ts";

/** A screen that others open already. The table shrinks with each one built; the last one takes the file with it. */
function notBuilt<Props = object>(title: string): FunctionComponent<Props> {
  return () => <NotBuiltYetView title={title} />;
}

interface From {
  source: string;
}

export const WelcomeView = notBuilt("Welcome");
export const PhoneView = notBuilt<{ fromScreen?: string; isFromOrderJourney?: boolean }>("Sign in by phone");
export const MoreView = notBuilt("Menu");
interface PlaceChoice {
  purpose?: LocationPurpose;
  fromScreen?: LocationSource;
}

export const LocationSelectionScreen = notBuilt<PlaceChoice>("Choose Your Location");
export const AddressMapView = notBuilt<PlaceChoice & { address?: Address; isEditFromCheckout?: boolean }>("Map");
export const AddNewAddress = notBuilt<PlaceChoice & { addressData: LocationMap; cameFromCheckout?: boolean }>("Address");
export const AddressListView = notBuilt("Saved Addresses");
export const DeliveryAddressView = notBuilt<{ cameFromCheckout: boolean }>("Delivery Address");
export const HomeView = notBuilt<{ fromScreen: string }>("Home");
export const OfferListView = notBuilt<{ from: string }>("Offers For You");
export const PromoListView = notBuilt<From & { promoCode?: string }>("Promo codes");
export const ServiceListView = notBuilt<
  From & { categoryId: number; serviceId?: number; name?: string; mode?: string }
>("Services");
export const ServiceGroupView = notBuilt<From & { serviceGroupId: number }>("Service group");
export const CategoryGroupView = notBuilt<From & { isGroup: boolean; masterCatId: number }>("All services");
export const CheckoutView = notBuilt("My Cart");
export const OrderPaymentView = notBuilt<{
  from: string;
  jobIds: (number | null)[];
  orderCodes: (string | null)[];
  orderIds: (number | null)[];
  categoryIds: number[];
  /** 0 or 1, like the next two. */
  isAddressChanged?: number;
  isScheduleChanged?: number;
  isSPChanged?: number;
}>("Payment");
export const OrderView = notBuilt("My Orders");
export const OrderDetailsView = notBuilt<From & { jobId: string }>("Order details");
export const SupportFeedbackView = notBuilt<From & { jobId: number; complainId: number }>("Complaint");
export const VoucherListView = notBuilt("Gift cards");
export const CreditSummaryView = notBuilt("Credit");
export const CarRentalHomeView = notBuilt<{ insideCity: boolean }>("Rent a car");
export const ZpayDashBoardView = notBuilt("Wallet");

/** The choices of the car rental. */
export class CarRentalDataManager {
  static readonly instance = new CarRentalDataManager();

  clearOrderData(): void {}
}
