import { observeState } from "toolkit/view_state.ts";
import {
  FeatureManagerRepository,
  type SourceGateWay,
  type ZelvoPayAllFeatureSourceListResModelData,
} from "../../core/feature_manager/feature_manager_repository.ts";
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
  offered: ZelvoPayAllFeatureSourceListResModelData[] = [];
  /** Nothing for the wallet. */
  chosen: ZelvoPayAllFeatureSourceListResModelData | undefined = undefined;
  gateways: SourceGateWay[] = [];
  accounts: PayingAccount[] = [];
  isLoading = false;
  private selectedId: string | undefined = undefined;
  private lastLoad = 0;

  constructor() {
    observeState(this);
  }

  get kind(): AccountKind | undefined {
    return this.chosen && kindOf(this.chosen);
  }

  get selected(): PayingAccount | undefined {
    return this.accounts.find(({ account }) => account.id === this.selectedId) ?? this.accounts[0];
  }

  async getMakePaymentSourceList(featureId: string): Promise<void> {
    const sources = (await FeatureManagerRepository.getZelvoPayAllFeatureSourceList(featureId)) ?? [];
    this.offered = sources.filter((source) => source.isPassThrough && kindOf(source));
  }

  choose(source: ZelvoPayAllFeatureSourceListResModelData | undefined): void {
    this.chosen = source;
    this.accounts = [];
    this.gateways = [];
    void this.loadAccounts();
  }

  select({ account }: PayingAccount): void {
    this.selectedId = account.id;
  }

  /** What another choice has overtaken is dropped. */
  async loadAccounts(): Promise<void> {
    const mine = ++this.lastLoad;
    const { chosen } = this;
    this.isLoading = chosen !== undefined;
    if (!chosen) return;
    const gateways = (await FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(chosen.id ?? "")) ?? [];
    const accounts = await Promise.all(gateways.map(accountsAt));
    if (mine !== this.lastLoad) return;
    this.gateways = gateways;
    this.accounts = accounts.flat();
    this.isLoading = false;
  }
}

async function accountsAt(way: SourceGateWay): Promise<PayingAccount[]> {
  const { id = "", keyword = "" } = way.featureGateway ?? {};
  const type = mustBeVerified.includes(keyword) ? "ISVERIFIED" : "ALL";
  const { data } = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList(type, String(id));
  return data?.issuccess ? (data.data ?? []).map((account) => ({ account, way })) : [];
}
