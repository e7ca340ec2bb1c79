/*
 * Shows the last look at a money request before it is confirmed: the sums, the reference, the
 * people asked and the terms. It keeps no state and takes what it shows from RequestMoneyProvider,
 * while ReviewPage gets the provider's road to carry the request on.
 */
import { observer } from "mobx-react-lite";
import { Card } from "../../global_widget/card.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { ReviewPage } from "../../money/review_page.tsx";
import type { RequestMoneyProvider } from "./request_money_provider.tsx";

/**
 * The texts serve as React keys as well, so no two terms may be worded the same.
 */
const terms = [
  "You may submit up to 5 requests per day.",
  "There is a monthly request limit of ৳50,000.",
  "Each request has a validity period of 3 days.",
];

export const ConfirmRequestView = observer(function ConfirmRequestView({ request }: { request: RequestMoneyProvider }) {
  // One shownAmount fills the subtotal, the total and the request amount. That holds only while
  // the fee is the fixed zero below; a real fee would need a total of its own.
  const { road, members, title, shownAmount, note } = request;
  return (
    <ReviewPage
      title="Confirm request money"
      road={road}
      caption="To complete your request"
      figures={[
        { label: "Subtotal", value: shownAmount },
        { label: "Fee", value: "৳0.0" },
        { label: "Total", value: shownAmount },
      ]}
      rows={[
        { label: "Request amount", value: shownAmount },
        { label: "Reference", value: note },
      ]}
    >
      <TransferToOrAddFromWidget caption="Requesting to" title={title || "Empty"} subtitle={members.map(({ msisdn }) => msisdn).join(", ")} />
      <Card title="Terms and conditions">
        <ul className="list-disc space-y-1 pl-5 text-sm">
          {terms.map((term) => (
            <li key={term}>{term}</li>
          ))}
        </ul>
      </Card>
    </ReviewPage>
  );
});
