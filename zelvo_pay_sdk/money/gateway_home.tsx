/*
 * Lets a customer pick a gateway for moving money in or out, and hands the choice to the caller.
 * The sources are loaded first; each of them then starts a request of its own for its gateways, so
 * the page can show every source while the grids fill one by one. Both steps meet in the
 * observable map of `GatewaySources`, which the page reads while it renders, so a reply or a retry
 * redraws it. A pick goes out through `onPicked`, with the account kind looked up from the
 * source's keyword.
 */
import { observable } from "mobx";
import { observer } from "mobx-react-lite";
import { Loaded } from "toolkit/loaded.ts";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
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
import { LoadedView } from "../global_widget/loaded_view.tsx";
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
  /**
   * The same for both features: a source with "BANK" and one with "BANK_TRANSFER" both give "BANK"
   * here.
   */
  kind: AccountKind;
  source: ZelvoPayAllFeatureSourceListResModelData;
  way: SourceGateWay;
}

/** The sources of a feature, each with its gateways once they are there. */
export class GatewaySources {
  readonly all: Loaded<ZelvoPayAllFeatureSourceListResModelData[]>;
  /**
   * No entry means that the gateways aren't there yet, "failed" that they couldn't be read, and an
   * empty array that there is nothing to offer. Keys are compared by identity: a lookup needs the
   * very object that was stored, not one with the same id.
   */
  readonly gateways = observable(new Map<ZelvoPayAllFeatureSourceListResModelData, SourceGateWay[] | "failed">());

  constructor(feature: "ADD_MONEY" | "TRANSFER_MONEY") {
    this.all = new Loaded(async () => {
      const sources = await find(FeatureManagerProvider).sourcesOf(feature);
      // Not awaited, or the whole list would wait for the slowest gateway request.
      for (const source of sources ?? []) void this.loadGateways(source);
      return sources;
    });
    observeState(this);
  }

  async loadGateways(source: ZelvoPayAllFeatureSourceListResModelData): Promise<void> {
    // Takes the source back to "not there yet", so a retry doesn't leave the old "failed" standing
    // while it runs.
    this.gateways.delete(source);
    const isKnown = kinds.has(source.keyword);
    // A keyword missing from `kinds` costs no request and ends as an empty list. The page relies
    // on this: it takes the kind of a picked gateway with `!`.
    const loaded = isKnown ? await FeatureManagerRepository.getZelvoPayAllFeatureSourceGatewayList(source.id ?? "") : [];
    this.gateways.set(source, loaded ?? "failed");
  }
}

const waiting = Array.from({ length: 3 }, (_, at) => <Shimmer key={at} className="h-44 rounded-2xl" />);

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
  // While there is no value yet, its length is undefined and not 0, so the spaced look holds for
  // the placeholders, too.
  return (
    <Page
      className={sources.all.value?.length === 0 || sources.all.hasFailed ? "" : "space-y-3 bg-surface-strong p-4"}
      appBar={<NewAppbar title={title} />}
      overlay={linked.isLoading && <LoadingViewTransparent isVisible />}
    >
      <LoadedView of={sources.all} what="banks, cards and wallets" waiting={waiting}>
        {(all) =>
          all.length === 0 ? (
            <StatusPage title="This service is temporarily turned off. Thank you for your patience." />
          ) : (
            all.map((source) => (
              <GatewayGrid
                key={source.id}
                title={source.nameEn ?? ""}
                subtitle={describe(source)}
                icon={source.icon}
                gateways={sources.gateways.get(source)}
                onRetry={() => void sources.loadGateways(source)}
                picking={linked}
                texts={textsOf(source)}
                onPicked={(way, fromAll) => onPicked({ kind: kinds.get(source.keyword)!, source, way }, fromAll)}
              />
            ))
          )
        }
      </LoadedView>
    </Page>
  );
});
