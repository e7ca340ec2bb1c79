import { observable } from "mobx";
import { observer } from "mobx-react-lite";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState } from "toolkit/view_state.ts";
import { FeatureManagerProvider } from "../core/feature_manager/feature_manager_provider.ts";
import {
  FeatureManagerRepository,
  type SourceGateWay,
  type ZelvoPayAllFeatureSourceListResModelData,
} from "../core/feature_manager/feature_manager_repository.ts";
import { find } from "../global_binding/shared.ts";
import { NewAppbar } from "../global_widget/new_appbar.tsx";
import { GatewayGrid, type GatewayTexts } from "./gateway_grid.tsx";
import type { LinkedAccounts } from "./linked_accounts.tsx";

export type AccountKind = "BANK" | "CARD" | "MFS";

/** By the keyword of a source. Money in and money out have words of their own. */
const kinds = new Map<string | undefined, AccountKind>([
  ["BANK", "BANK"],
  ["CARD", "CARD"],
  ["MFS", "MFS"],
  ["BANK_TRANSFER", "BANK"],
  ["CARD_TRANSFER", "CARD"],
  ["MFS_TRANSFER", "MFS"],
]);

/** What the customer chose: a gateway as the feature uses it, and the source it belongs to. */
export interface GatewayChoice {
  kind: AccountKind;
  source: ZelvoPayAllFeatureSourceListResModelData;
  way: SourceGateWay;
}

/** The sources of a feature, each with its gateways once they are there. */
export class GatewaySources {
  sources: ZelvoPayAllFeatureSourceListResModelData[] | undefined = undefined;
  hasFailed = false;
  readonly gateways = observable(new Map<ZelvoPayAllFeatureSourceListResModelData, SourceGateWay[] | "failed">());
  private readonly feature: "ADD_MONEY" | "TRANSFER_MONEY";

  constructor(feature: "ADD_MONEY" | "TRANSFER_MONEY") {
    this.feature = feature;
    observeState(this);
  }

  async load(): Promise<void> {
    this.hasFailed = false;
    const featureId = find(FeatureManagerProvider).idOf(this.feature);
    this.sources = await FeatureManagerRepository.getZelvoPayAllFeatureSourceList(featureId);
    this.hasFailed = !this.sources;
    for (const source of this.sources ?? []) void this.loadGateways(source);
  }

  async loadGateways(source: ZelvoPayAllFeatureSourceListResModelData): Promise<void> {
    this.gateways.delete(source);
    const isKnown = kinds.has(source.keyword);
    const loaded = isKnown ? await FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(source.id ?? "") : [];
    this.gateways.set(source, loaded ?? "failed");
  }
}

interface GatewayHomeProps {
  title: string;
  sources: GatewaySources;
  /** Loaded for what the customer chose. */
  linked: Pick<LinkedAccounts, "isLoading">;
  /** Under a source's name. */
  describe: (source: ZelvoPayAllFeatureSourceListResModelData) => string;
  textsOf: (source: ZelvoPayAllFeatureSourceListResModelData) => GatewayTexts;
  /** `fromAll` is true for a choice in the whole list of a source. */
  onPicked: (choice: GatewayChoice, fromAll: boolean) => void;
}

/** Where money comes from or goes to: banks, cards, mobile wallets. */
export const GatewayHome = observer(function GatewayHome(props: GatewayHomeProps) {
  const { title, sources, linked, describe, textsOf, onPicked } = props;
  const { sources: all, hasFailed } = sources;
  return (
    <Page
      className={hasFailed || all?.length === 0 ? "" : "space-y-3 bg-surface-strong p-4"}
      appBar={<NewAppbar title={title} />}
      overlay={linked.isLoading && <LoadingViewTransparent isVisible />}
    >
      {hasFailed && <NoInternetView onRetry={sources.load} />}
      {!all && !hasFailed && Array.from({ length: 3 }, (_, at) => <Shimmer key={at} className="h-44 rounded-2xl" />)}
      {all?.length === 0 && <StatusPage title="This service is temporarily turned off. Thank you for your patience." />}
      {all?.map((source) => (
        <GatewayGrid
          key={source.id}
          title={source.nameEn ?? ""}
          subtitle={describe(source)}
          icon={source.icon}
          gateways={sources.gateways.get(source)}
          onRetry={() => void sources.loadGateways(source)}
          texts={textsOf(source)}
          onPicked={(way, fromAll) => onPicked({ kind: kinds.get(source.keyword)!, source, way }, fromAll)}
        />
      ))}
    </Page>
  );
});
