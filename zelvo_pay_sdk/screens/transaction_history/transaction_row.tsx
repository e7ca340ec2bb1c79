/*
 * Draws one transaction as a row that opens its details when tapped. SideOf works out how the
 * transaction looks from the signed-in wallet, and the picture, the names, the sign and the colour
 * of the amount all follow from it. The status is read separately by the badge and by the amount's
 * colour, which group its values differently.
 */
import { observer } from "mobx-react-lite";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { find } from "../../global_binding/shared.ts";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { type Kind, SideOf, type TransactionHistoryPayloadItem } from "./transaction.ts";
import { TransactionDetailsScreen } from "./transaction_details_screen.tsx";
import { TransactionHistoryController } from "./transaction_history_controller.ts";

/** One transaction of the signed-in wallet, which opens its details. */
export const TransactionRow = observer(function TransactionRow({ transaction }: { transaction: TransactionHistoryPayloadItem }) {
  const history = find(TransactionHistoryController);
  // The direction depends on whose number is asking, so the wallet's own msisdn goes in with the
  // transaction. The same object is passed on to the details screen, which keeps the row and its
  // details in agreement.
  const side = new SideOf(transaction, history.msisdn);
  const { amount, fee, status, reference } = transaction;
  // Amount and fee must be numbers here, since toFixed is called on them directly; a fee of 5
  // reads ৳5.00. Incoming money gets a plus, while outgoing money has no minus and is told apart
  // by its colour.
  return (
    <button
      type="button"
      className="flex w-full items-center gap-3 border-b border-surface-strong py-3 text-left last:border-0 active:bg-black/5"
      onClick={() => void ZPayNavigationUtil.goToNextScreen(<TransactionDetailsScreen side={side} />)}
    >
      <span className="relative shrink-0">
        <KindPicture side={side} />
        <StatusBadge status={status} />
      </span>
      <span className="min-w-0 flex-1">
        <span className="block font-medium break-words">{side.paymentName}</span>
        <span className="block text-xs break-words text-ink-soft">
          {side.isWithBank ? history.getDesName(reference) : side.otherName}
        </span>
        <span className="block text-[11px] text-balance text-ink-muted">{side.moment}</span>
      </span>
      <span className="shrink-0 text-right">
        <span className={`block font-medium ${amountColour(side)}`}>
          {side.isCredit && "+"}৳{amount.toFixed(2)}
        </span>
        <span className="block text-[11px] text-ink-muted">Charge: ৳{fee.toFixed(2)}</span>
        <span className="mt-0.5 flex justify-end">
          <RowArrow />
        </span>
      </span>
    </button>
  );
});

/**
 * Status is tested before direction, so 2 and 8 get a neutral colour whichever way the money went.
 * An incoming 50 with status 0 is a green +৳50.00; with status 8 it is muted but keeps its plus.
 */
function amountColour({ transaction: { status }, isCredit }: SideOf): string {
  if (status === 2) return "text-ink";
  if (status === 8) return "text-ink-muted";
  return isCredit ? "text-success" : "text-danger";
}

/**
 * Stroke paths on a 24 by 24 grid, which KindPicture centres in its 40 by 40 view box. The Record
 * type makes a new Kind fail to compile until it has a path here.
 */
const signs: Record<Kind, string> = {
  send: "M7 17L17 7M9 7h8v8",
  pay: "M5 9h14l-1 11H6zM9 9V7a3 3 0 0 1 6 0v2",
  bill: "M7 4h10v16l-2.5-2-2.5 2-2.5-2-2.5 2zM10 9h4M10 13h4",
  recharge: "M8 3h8v18H8zM12 8l-2 4h4l-2 4",
  add: "M12 5v12M7 12l5 5 5-5M5 20h14",
  transfer: "M4 10l8-5 8 5zM7 10v7M12 10v7M17 10v7M4 20h16",
};

/** The other one's picture, or the sign of the kind. */
function KindPicture({ side: { kind, otherImage, isCredit } }: { side: SideOf }) {
  // Sending is the one kind whose sign turns with the direction: the arrow points up and out for
  // money sent, and down and in for money received.
  const comesIn = kind === "send" && isCredit;
  const sign = (
    <svg width="40" height="40" viewBox="-8 -8 40 40" className="rounded-full bg-primary/10 text-primary" aria-hidden="true">
      <path d={comesIn ? "M17 7L7 17M7 9v8h8" : signs[kind]} fill="none" stroke="currentColor" strokeWidth="1.8" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  );
  // The sign is always built but serves as the fallback, so a transaction without a usable picture
  // of the other party still shows its kind.
  return <CustomImageView image={otherImage} fallback={sign} className="size-10 rounded-full bg-surface-strong" />;
}

/** 0 completed, 8 failed; anything else is still on its way. */
function StatusBadge({ status }: { status: number | undefined }) {
  // An undefined status ends up in the last branch and shows as pending. The label becomes the
  // accessible name of the badge, the one place in the row where the status is put into words.
  const [label, colour, mark] =
    status === 0
      ? ["Completed", "text-success", "M4.5 8.3l2.3 2.3 4.7-4.9"]
      : status === 8
        ? ["Failed", "text-danger", "M5.5 5.5l5 5M10.5 5.5l-5 5"]
        : ["Pending", "text-warning", "M8 4.5V8.3l2.3 1.5"];
  return (
    <svg width="16" height="16" viewBox="0 0 16 16" role="img" aria-label={label} className={`absolute -top-1 -right-1 ${colour}`}>
      <circle cx="8" cy="8" r="7.5" fill="currentColor" stroke="#fff" />
      <path d={mark} fill="none" stroke="#fff" strokeWidth="1.6" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  );
}
