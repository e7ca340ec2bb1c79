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
import { type MiddlewareLinkAccountData, MiddlewareLinkAccountRepository } from "../../money/linked_account_repository.ts";

/** A linked account, with the gateway that it pays through. */
export interface PayingAccount {
  account: MiddlewareLinkAccountData;
  way: SourceGateWay;
}

const kinds: Record<string, AccountKind> = { MAKE_PAYMENT_CARD: "CARD", MAKE_PAYMENT_MFS: "MFS" };

export const kindOf = ({ keyword = "" }: ZelvoPayAllFeatureSourceListResModelData): AccountKind | undefined => kinds[keyword];

/** Their accounts must have been confirmed on a page of their own. */
const mustBeVerified = ["MTB", "NAGAD"];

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

  select({ account }: PayingAccount): void {
    this.selectedId = account.id;
  }

  drop(account: MiddlewareLinkAccountData): void {
    this.accounts = this.accounts.filter((one) => one.account !== account);
    if (account.id === this.selectedId) this.selectedId = undefined;
  }

  /** What another choice has overtaken is dropped. */
  async loadAgain(): Promise<void> {
    const mine = ++this.lastLoad;
    const { chosen } = this;
    this.isLoading = chosen !== undefined;
    this.hasFailed = false;
    if (!chosen) return;
    const gateways = await FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(chosen.id ?? "");
    const replies = await Promise.all((gateways ?? []).map(async (way) => ({ way, reply: await accountsAt(way) })));
    if (mine !== this.lastLoad) return;
    this.isLoading = false;
    const loaded = replies.flatMap(({ way, reply }) =>
      reply.ok && reply.data.issuccess ? [(reply.data.data ?? []).map((account) => ({ account, way }))] : [],
    );
    this.hasFailed = !gateways || loaded.length < replies.length;
    if (gateways) this.gateways = gateways;
    // Those that were known stay when the others can't be had.
    if (!this.hasFailed || !this.accounts.length) this.accounts = loaded.flat();
    const refusal = replies.map(({ reply }) => (reply.ok && !reply.data.issuccess ? reply.data.message : undefined)).find(Boolean);
    if (refusal) void CustomAlertPopUp.errorAlert(refusal);
  }
}

export const gatewayIdOf = ({ featureGatewayId, featureGateway }: SourceGateWay): string => featureGatewayId ?? String(featureGateway?.id ?? "");

function accountsAt(way: SourceGateWay) {
  const type = mustBeVerified.includes(way.featureGateway?.keyword ?? "") ? "ISVERIFIED" : "ALL";
  return MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList(type, gatewayIdOf(way));
}
