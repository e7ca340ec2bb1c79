import { observeState } from "toolkit/view_state.ts";
import type { Shared } from "../../global_binding/shared.ts";
import { type FeatureModel, FeatureManagerRepository } from "./feature_manager_repository.ts";

/** Other names under which the service has known the features whose sources are asked for. */
const alsoKnownAs: Record<string, string> = {
  Payment: "PAYMENT",
  AddMoney: "ADD_MONEY",
  Transfer: "TRANSFER_MONEY",
  BillPay: "PAYBILL",
  billPay: "PAYBILL",
};

/** What the wallet offers its customer: `find(FeatureManagerProvider)`. */
export class FeatureManagerProvider implements Shared {
  /** In the order of the home. Nothing until they have been loaded once. */
  features: FeatureModel[] | undefined = undefined;
  /** They couldn't be loaded the last time. */
  hasFailed = false;
  private ids = new Map<string, string>();

  constructor() {
    observeState(this);
  }

  get featured(): FeatureModel[] {
    return this.features?.filter(({ isCustomerFeatured }) => isCustomerFeatured) ?? [];
  }

  get general(): FeatureModel[] {
    return this.features?.filter(({ isCustomerFeatured }) => !isCustomerFeatured) ?? [];
  }

  async initializeFeatureManager(): Promise<void> {
    const features = await FeatureManagerRepository.getFeatures();
    this.hasFailed = !features;
    if (!features) return;
    this.features = features.toSorted((one, other) => (one.customerPosition ?? 0) - (other.customerPosition ?? 0));
    for (const { id = "", keyword = "" } of features) this.ids.set(alsoKnownAs[keyword] ?? keyword, id);
  }

  tryAgain(): void {
    this.hasFailed = false;
    void this.initializeFeatureManager();
  }

  /** The kinds of gateways that a feature has. Nothing when they can't be loaded, or the features before them. */
  async sourcesOf(feature: "PAYMENT" | "ADD_MONEY" | "TRANSFER_MONEY" | "PAYBILL") {
    if (!this.ids.has(feature)) await this.initializeFeatureManager();
    const id = this.ids.get(feature);
    return id === undefined ? undefined : FeatureManagerRepository.getZelvoPayAllFeatureSourceList(id);
  }

  clear(): void {
    this.features = undefined;
    this.hasFailed = false;
  }
}
