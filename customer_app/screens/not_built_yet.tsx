import type { FunctionComponent } from "react";
import type { ViewContext } from "toolkit/view_state.ts";
import { NotBuiltYetView } from "toolkit/ui/not_built_yet_view.tsx";

/** A screen that others open already. The table shrinks with each one built; the last one takes the file with it. */
function notBuilt<Props = object>(title: string): FunctionComponent<Props> {
  return () => <NotBuiltYetView title={title} />;
}

export const VoucherListView = notBuilt("Purchase Voucher");
export const CreditSummaryView = notBuilt("Credit");
export const CarRentalHomeView = notBuilt<{ insideCity: boolean }>("Car Rental");

/** The choices of the car rental. */
export class CarRentalDataManager {
  static readonly instance = new CarRentalDataManager();

  clearOrderData(): void {}
}

/** The steps of a car-rental order. */
export const CarRentalJourneyEnum = {
  CHECK_CARS: "CarRentalJourneyEnum.CHECK_CARS",
  CHECK_PARTNER: "CarRentalJourneyEnum.CHECK_PARTNER",
  CHECK_PROMO: "CarRentalJourneyEnum.CHECK_PROMO",
} as const;
export type CarRentalJourneyEnum = (typeof CarRentalJourneyEnum)[keyof typeof CarRentalJourneyEnum];

/** Takes the customer through those steps. */
export class CarRentalJourneyManager {
  private readonly context: ViewContext;

  constructor(context: ViewContext, _showLoader: (isLoading: boolean) => void) {
    this.context = context;
  }

  async startJourney(_route: string, _step: CarRentalJourneyEnum, _options: { forEdit?: boolean } = {}): Promise<void> {
    this.context.close();
  }
}
