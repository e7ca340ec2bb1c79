/*
 * Lets the customer pick a kind of bill, then a biller of that kind, and leads on to the biller's
 * form or to a card payment. One controller, made for the visit, is shared by all sections:
 * choosing a category sets it there, which makes the billers' section appear and fill. Each
 * section is an observer, so it redraws by itself when the part of the controller it reads
 * changes.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import type { SourceGateWay } from "../../core/feature_manager/feature_manager_repository.ts";
import { Card } from "../../global_widget/card.tsx";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { HistoryIcon, TickIcon } from "../../global_widget/icons.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { BillPaymentController } from "./bill_payment_controller.tsx";
import { BillPaymentHistoryScreen } from "./bill_payment_history_screen.tsx";
import { InputPreferencesForm } from "./input_preferences_form.tsx";
import { MyOrganizations } from "./my_organizations.tsx";

/** All that can be paid: what is saved, the kinds of bills, and the billers of the chosen kind. */
export const BillPaymentMainScreen = observer(function BillPaymentMainScreen() {
  // Made once per visit and passed down. The sections must not make their own, or a choice in one
  // would be unseen by the others.
  const controller = useViewState((context) => new BillPaymentController(context));
  const { billSources, selectedCategory } = controller;
  const history = (
    <IconButton label="Bill payment history" onTap={() => controller.open(<BillPaymentHistoryScreen />)}>
      <HistoryIcon />
    </IconButton>
  );
  // The spaced grey ground is left out only when loading has failed and there are no bills to
  // show. While loading, there is no value but no failure either, so the placeholders get it;
  // after a failed reload a list that is still there keeps it.
  return (
    <Page
      className={billSources.value?.length || !billSources.hasFailed ? "space-y-3 bg-surface-strong p-4" : ""}
      appBar={<NewAppbar title="Pay bill" actions={history} />}
    >
      <LoadedView of={billSources} what="bills" waiting={waiting}>
        {(sources) =>
          sources.length === 0 ? (
            <StatusPage title="This service is temporarily turned off. Thank you for your patience." />
          ) : (
            <>
              <MyOrganizations controller={controller} />
              <AllBillWidgets controller={controller} />
              {selectedCategory && <AllOperatorsWidgets controller={controller} />}
            </>
          )
        }
      </LoadedView>
    </Page>
  );
});

/**
 * Stands in for the first cards while the bills load. It is declared below the screen that uses
 * it, which works because it is read only at render, after the whole module has run.
 */
const waiting = (
  <>
    <Shimmer className="h-36 rounded-2xl" />
    <Shimmer className="h-48 rounded-2xl" />
  </>
);

const AllBillWidgets = observer(function AllBillWidgets({ controller }: { controller: BillPaymentController }) {
  const { billSources, selectedCategory } = controller;
  return (
    <Card title="All Organizations">
      <div className="-mx-2.5 grid grid-cols-4 gap-1">
        {billSources.value?.map((category) => {
          // Compared by identity, not by id: the selected category has to be the very object from
          // this list. A copy with the same id would leave its button unmarked.
          const isSelected = category === selectedCategory;
          return (
            <button
              key={category.id}
              type="button"
              aria-pressed={isSelected}
              className={`flex min-w-0 flex-col items-center gap-1.5 rounded-xl py-2.5 text-[10px] ${
                isSelected ? "bg-primary/8 font-semibold text-primary" : "active:bg-black/5"
              }`}
              onClick={() => void controller.selectCategory(category)}
            >
              <span className="relative">
                <CustomImageView image={category.icon} className="size-10 rounded-full" />
                {isSelected && (
                  <span className="absolute -top-1 -right-1 rounded-full bg-primary p-0.5 text-white">
                    <TickIcon size={12} />
                  </span>
                )}
              </span>
              <span className="line-clamp-2 max-w-full break-words">{category.nameEn}</span>
            </button>
          );
        })}
      </div>
    </Card>
  );
});

/**
 * Mounted only while a category is selected. The outer div stays in place whether billers,
 * placeholder or failure are inside, so the ref has something to scroll to in each case.
 */
const AllOperatorsWidgets = observer(function AllOperatorsWidgets({ controller }: { controller: BillPaymentController }) {
  const { gatewayList } = controller;
  // Read here and not only inside LoadedView, so that this component renders again for a new list
  // and the effect below sees the change.
  const { value } = gatewayList;
  const list = useRef<HTMLDivElement>(null);
  // Runs when the section first appears and again for each new list, as the list may be taller
  // than its placeholder. With "nearest" the page doesn't move if the section is already in view.
  useEffect(() => {
    // On small phones they begin below the screen's edge.
    void list.current?.scrollIntoView({ behavior: "smooth", block: "nearest" });
  }, [value]);
  // An entry without a gateway counts as an empty one: its keyword is undefined, so it goes to the
  // form and not to the card payment.
  const choose = (way: SourceGateWay) => {
    const { featureGateway: gateway = {} } = way;
    // A card payment takes the whole entry, while the form needs only the gateway in it.
    if (gateway.keyword === "VISA") void controller.creditCardPayment(way);
    else controller.open(<InputPreferencesForm controller={controller} gateway={gateway} />);
  };
  return (
    <Card title="All operators">
      <div ref={list} className="scroll-my-6 divide-y divide-line">
        <LoadedView of={gatewayList} what="billers" waiting={<Shimmer className="h-40 rounded-xl" />}>
          {(ways) =>
            ways.length === 0 ? (
              <p className="py-6 text-center text-ink-muted">No Data Found</p>
            ) : (
              ways.map((way) => (
                <button key={way.id} type="button" className="flex w-full items-center gap-3 py-3 text-left active:bg-black/5" onClick={() => choose(way)}>
                  <CustomImageView image={way.featureGateway?.icon} className="size-9 rounded-full" />
                  <span className="min-w-0 flex-1">{way.featureGateway?.nameEn}</span>
                  <RowArrow />
                </button>
              ))
            )
          }
        </LoadedView>
      </div>
    </Card>
  );
});
