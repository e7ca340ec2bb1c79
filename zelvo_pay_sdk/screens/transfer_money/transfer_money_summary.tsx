/*
 * Turns the state of a transfer into labelled figures and rows, and builds the review page from
 * them. The helpers are plain functions of the controller that the receipt calls too, so a change
 * to one shows in both places. They keep nothing: an observer has to call them while it renders,
 * or the page won't follow the controller.
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import type { Figure } from "../../money/figures.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import type { TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";
import { TransferReceiver } from "./transfer_money_pin_input_screen.tsx";

/** The sums, for the summary and for the receipt. */
export const transferFigures = ({ amount, charge, totalAmount }: TransferMoneyControllerV3): Figure[] => [
  { label: "Amount", value: `৳${amount.text}` },
  { label: "Charge", value: `৳${realText(charge)}` },
  { label: "Total Amount", value: `৳${totalAmount}` },
];

/**
 * A card keeps its account row, but with no number in it. Where no channel was chosen the type
 * reads INSTANT.
 */
export const transferRows = ({ choice, to, gateway, channel = "instant" }: TransferMoneyControllerV3): Figure[] => [
  { label: "Transfer Account", value: choice?.kind === "CARD" ? "" : to.number },
  { label: "Transfer With", value: gateway?.nameEn ?? "" },
  { label: "Transfer Type", value: channel.toUpperCase() },
];

/**
 * A list, so that callers can spread it: a reference of blanks gives no row at all.
 */
export const referenceRow = ({ reference }: TransferMoneyControllerV3): Figure[] =>
  reference.trim() ? [{ label: "Reference", value: reference.trim() }] : [];

export const TransferMoneySummaryWidget = observer(function TransferMoneySummaryWidget({ visit }: { visit: TransferMoneyControllerV3 }) {
  return (
    <ReviewPage
      title="Transfer Money Summary"
      road={visit.road}
      figures={transferFigures(visit)}
      rows={[...transferRows(visit), ...referenceRow(visit)]}
    >
      <TransferReceiver visit={visit} />
    </ReviewPage>
  );
});
