import { Loaded } from "toolkit/loaded.ts";
import { observeState } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../../core/feature_manager/feature_manager_provider.ts";
import {
  FeatureManagerRepository,
  type SourceGateWay,
  type ZelvoPayAllFeatureSourceListResModelData,
} from "../../core/feature_manager/feature_manager_repository.ts";
import { find } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import type { AccountKind } from "../../money/gateway_home.tsx";
import { accountsAt, type KnownAccount, sourceType } from "../../money/known_accounts.ts";

/** A linked account, with the gateway that it pays through. */
export interface PayingAccount {
  account: KnownAccount;
  way: SourceGateWay;
}

const kinds: Record<string, AccountKind> = { MAKE_PAYMENT_CARD: "CARD", MAKE_PAYMENT_MFS: "MFS" };

export const kindOf = ({ keyword = "" }: ZelvoPayAllFeatureSourceListResModelData): AccountKind | undefined => kinds[keyword];

/** Where the money of a payment comes from: the wallet, or an account linked to it. */
export class PaymentSources {
  /** Beside the wallet itself. */
  readonly offered: Loaded<ZelvoPayAllFeatureSourceListResModelData[]>;
  /** Nothing for the wallet. */
  chosen: ZelvoPayAllFeatureSourceListResModelData | undefined = undefined;
  gateways: SourceGateWay[] = [];
  accounts: PayingAccount[] = [];
  isLoading = false;
  /** Some could not be loaded: none shown doesn't mean that there is none. */
  hasFailed = false;
  private selectedId: string | undefined = undefined;
  private lastLoad = 0;

  /** Without a `featureId` they are those of the feature that pays shops. */
  constructor(featureId?: string) {
    const { getZelvoPayAllFeatureSourceList: load } = FeatureManagerRepository;
    this.offered = new Loaded(async () => {
      const sources = await (featureId ? load(featureId) : find(FeatureManagerProvider).sourcesOf("PAYMENT"));
      return sources?.filter((source) => source.isPassThrough && kindOf(source));
    });
    observeState(this);
  }

  get kind(): AccountKind | undefined {
    return this.chosen && kindOf(this.chosen);
  }

  /** The first one as long as nothing is selected. */
  get selected(): PayingAccount | undefined {
    return this.selectedId === undefined ? this.accounts[0] : this.accounts.find(({ account }) => account.id === this.selectedId);
  }

  choose(source: ZelvoPayAllFeatureSourceListResModelData | undefined): void {
    this.chosen = source;
    this.selectedId = undefined;
    this.accounts = [];
    this.gateways = [];
    void this.loadAgain();
  }

  select({ account }: Pick<PayingAccount, "account">): void {
    this.selectedId = account.id;
  }

  drop(account: KnownAccount): void {
    this.accounts = this.accounts.filter((one) => one.account !== account);
    if (account.id === this.selectedId) this.selectedId = undefined;
  }

  /** What another choice has overtaken is dropped. */
  async loadAgain(): Promise<void> {
    this.isLoading = this.chosen !== undefined;
    this.hasFailed = false;
    const refusal = await this.refresh();
    if (refusal) void CustomAlertPopUp.errorAlert(refusal);
  }

  /** Quietly. Gives why some can't be read, when the service has said so. */
  async refresh(): Promise<string | undefined> {
    const mine = ++this.lastLoad;
    const { chosen } = this;
    if (!chosen) return undefined;
    const gateways = await FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(chosen.id ?? "");
    const lists = await Promise.all((gateways ?? []).map(async (way) => ({ way, list: await sourcesAt(way) })));
    if (mine !== this.lastLoad) return undefined;
    this.isLoading = false;
    const loaded = lists.flatMap(({ way, list }) => (Array.isArray(list) ? [list.map((account) => ({ account, way }))] : []));
    this.hasFailed = !gateways || loaded.length < lists.length;
    if (gateways) this.gateways = gateways;
    // Those that were known stay when the others can't be had.
    if (!this.hasFailed || !this.accounts.length) this.accounts = loaded.flat();
    return lists.map(({ list }) => (list instanceof Error ? list.message : undefined)).find(Boolean);
  }
}

const sourcesAt = ({ featureGatewayId, featureGateway }: SourceGateWay) =>
  accountsAt(featureGatewayId ?? String(featureGateway?.id ?? ""), sourceType(featureGateway?.keyword));
