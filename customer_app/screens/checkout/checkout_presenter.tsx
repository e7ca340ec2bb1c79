import { goToPolicy, goToTerms } from "../../utils/legal_pages.tsx";
import { LocationUtil } from "../../utils/location_util.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CartDataManager } from "../orderjourney/cart_data_manager.ts";
import { PromoDataManager } from "../orderjourney/promo_data_manager.ts";
import { DeliveryAddressView, OrderPaymentView } from "../screens.tsx";

export class CheckoutPresenter {
  readonly goToPolicy = goToPolicy;
  readonly goToTerms = goToTerms;
  private readonly showLoader: (isLoading: boolean) => void;

  constructor(showLoader: (isLoading: boolean) => void) {
    this.showLoader = showLoader;
  }

  async init(): Promise<void> {
    await LocationUtil.checkLocation();
    PromoDataManager.instance.clearAllPromos();
    await this.loadCart();
  }

  async loadCart(): Promise<void> {
    this.showLoader(true);
    await CartDataManager.instance.syncCart();
    this.showLoader(false);
  }

  navigateToDeliveryAddress(): void {
    void NavigationUtil.goToNextScreen(<DeliveryAddressView cameFromCheckout />, { routeName: "for-me" });
  }

  navigateToPaymentScreen(isAddressChanged: 0 | 1, categoryIds: number[]): void {
    const screen = (
      <OrderPaymentView
        from="checkout"
        jobIds={[]}
        orderCodes={[]}
        orderIds={[]}
        categoryIds={categoryIds}
        isAddressChanged={isAddressChanged}
        isScheduleChanged={0}
        isSPChanged={0}
      />
    );
    void NavigationUtil.goToNextScreen(screen, { routeName: "OrderPaymentView" });
  }
}
