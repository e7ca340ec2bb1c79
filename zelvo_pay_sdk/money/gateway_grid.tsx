import { observer } from "mobx-react-lite";
import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { ChevronRightIcon } from "toolkit/ui/icons.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { SearchField } from "../global_widget/search_field.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import { Card } from "../global_widget/card.tsx";
import { CustomImageView } from "../global_widget/custom_image_view.tsx";

/** What is drawn of a bank, a card's brand or a mobile wallet. */
interface GatewayRow {
  id?: string;
  featureGateway?: { nameEn?: string; icon?: string };
}

export interface GatewayTexts {
  /** The button that opens the whole list. */
  more: string;
  /** Over the whole list. */
  title: string;
  searchHint: string;
  heading?: string;
  /** The names in it. */
  isUpperCase?: boolean;
}

interface GatewayGridProps<Row> {
  /** The kind of gateway: its name, sign and a line on what it does. */
  title: string;
  subtitle?: string;
  icon?: string;
  /** Nothing while they load. */
  gateways: Row[] | "failed" | undefined;
  onRetry: () => void;
  /** `fromAll` is true for a choice in the whole list. */
  onPicked: (gateway: Row, fromAll: boolean) => void;
  /** What was picked is on its way to the next page. */
  picking: Picking;
  texts: GatewayTexts;
}

interface Picking {
  isLoading: boolean;
}

/** One source of money or one way out: its first four gateways, and a sheet with a search when there are more. */
export function GatewayGrid<Row extends GatewayRow>(props: GatewayGridProps<Row>) {
  const { title, subtitle, icon, onRetry, onPicked, picking, texts } = props;
  const hasFailed = props.gateways === "failed";
  const gateways = props.gateways === "failed" ? [] : props.gateways;
  const { navigator } = useEntry();
  const showAll = () =>
    void navigator.show(
      "sheet",
      <GatewaySheet gateways={gateways!} onPicked={(gateway) => onPicked(gateway, true)} picking={picking} texts={texts} />,
    );
  return (
    <Card>
      <div className="flex items-center gap-3">
        <CustomImageView image={icon} className="size-10 rounded-full" />
        <div>
          <h2 className="font-semibold">{title}</h2>
          {subtitle && <p className="text-xs text-ink-muted">{subtitle}</p>}
        </div>
      </div>
      <div className="-mx-1 mt-4 grid grid-cols-4 gap-y-2">
        {gateways
          ? gateways.slice(0, 4).map((gateway, at) => <Cell key={gateway.id ?? at} gateway={gateway} onTap={() => onPicked(gateway, false)} />)
          : Array.from({ length: 4 }, (_, at) => <Shimmer key={at} className="mx-1 h-20 rounded-2xl" />)}
      </div>
      {hasFailed && <RetryLine look="plain" text="These couldn't be loaded" onRetry={onRetry} />}
      {gateways && gateways.length > 4 && (
        <Button kind="outlined" size="small" className="mx-auto mt-3" onTap={showAll}>
          {texts.more}
          <ChevronRightIcon size={12} />
        </Button>
      )}
    </Card>
  );
}

function Cell({ gateway: { featureGateway }, onTap }: { gateway: GatewayRow; onTap: () => void }) {
  return (
    <button type="button" className="flex min-w-0 flex-col items-center gap-1.5 text-center text-xs active:opacity-60" onClick={onTap}>
      <span className="mx-1 flex h-14 items-center self-stretch justify-center rounded-2xl border border-line">
        <CustomImageView image={featureGateway?.icon} className="size-9 rounded-lg" />
      </span>
      <span className="line-clamp-2 w-full tracking-tight break-words">{featureGateway?.nameEn}</span>
    </button>
  );
}

interface GatewaySheetProps<Row> {
  gateways: Row[];
  onPicked: (gateway: Row) => void;
  picking: Picking;
  texts: GatewayTexts;
}

/** Stays below what a choice opens: whoever comes back finds the search as it was. */
const GatewaySheet = observer(function GatewaySheet<Row extends GatewayRow>({ gateways, onPicked, picking, texts }: GatewaySheetProps<Row>) {
  const [searched, setSearched] = useState("");
  const found = gateways.filter(({ featureGateway }) => featureGateway?.nameEn?.toLowerCase().includes(searched.trim().toLowerCase()));
  return (
    <SheetFrame title={texts.title}>
      <div className="h-[70dvh] px-4 pb-4">
        <SearchField hint={texts.searchHint} value={searched} onChanged={setSearched} />
        {!searched && texts.heading && <h3 className="mt-4 text-sm font-medium text-ink-muted">{texts.heading}</h3>}
        {searched && !found.length && <p className="py-10 text-center text-ink-muted">No matching results</p>}
        {(searched ? found : gateways).map((gateway, at) => (
          <button
            key={gateway.id ?? at}
            type="button"
            className="flex w-full items-center gap-3 border-b border-surface-strong py-3 text-left font-medium last:border-0 active:bg-black/5"
            onClick={() => onPicked(gateway)}
          >
            <CustomImageView image={gateway.featureGateway?.icon} className="size-9 rounded-lg" />
            <span className={`flex-1 ${texts.isUpperCase ? "uppercase" : ""}`}>{gateway.featureGateway?.nameEn}</span>
            <RowArrow />
          </button>
        ))}
      </div>
      {picking.isLoading && <LoadingViewTransparent isVisible />}
    </SheetFrame>
  );
});
