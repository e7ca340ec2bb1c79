import { observer } from "mobx-react-lite";
import { ReviewPage } from "../../money/review_page.tsx";
import { Card } from "../../global_widget/card.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import type { MerchantPaymentController } from "./merchant_payment_controller.tsx";
import { MakePaymentToWidget } from "./make_payment_to_widget.tsx";
import { shown } from "./payment_receipts.tsx";

interface ReviewProps {
  visit: MerchantPaymentController;
}

export const MerchantPaymentReviewSummary = observer(function MerchantPaymentReviewSummary({ visit }: ReviewProps) {
  const { road, receiver, reference, isFromWallet, balanceAfter } = visit;
  const { Amount, ChargeAmount, ConvertedAmount } = road.charge ?? {};
  const isShort = !isFromWallet && balanceAfter !== undefined && balanceAfter < 0;
  const balances = isFromWallet
    ? [{ label: "Remaining balance", value: shown(balanceAfter) }]
    : [
        { label: "Current balance", value: shown(visit.currentBalance) },
        { label: "Balance after payment", value: <span className={isShort ? "text-danger" : ""}>{shown(balanceAfter)}</span> },
      ];
  const changeAmount = () => {
    visit.editPassThroughAmount();
    road.backToPin();
  };
  return (
    <ReviewPage
      title="Confirm Payment"
      road={road}
      figures={
        isFromWallet
          ? [
              { label: "Amount", value: shown(Amount) },
              { label: "Charge", value: shown(ChargeAmount) },
              { label: "Total amount", value: shown(ConvertedAmount) },
            ]
          : [
              { label: "Add money", value: shown(visit.passThroughAmount) },
              { label: "Charge", value: shown(ChargeAmount) },
              { label: "Money in", value: shown(visit.cashInAmount) },
            ]
      }
      rows={[...(isFromWallet && reference ? [{ label: "Reference", value: reference }] : []), ...(balanceAfter === undefined ? [] : balances)]}
      action={isShort && <PrimaryButton text="Change add money amount" onTap={changeAmount} />}
    >
      <TransferToOrAddFromWidget
        caption="Payment to"
        title={receiver.name || "Receiver"}
        subtitle={visit.receiverDetail}
        value={shown(visit.amount)}
      />
      {!isFromWallet && <MakePaymentToWidget visit={visit} />}
      {isShort && (
        <Card className="border border-warning">
          <h2 className="font-semibold text-warning">Attention needed</h2>
          <p className="mt-1 text-sm">
            You need to increase add money amount to ensure sufficient balance for merchant payment of <b>{shown(visit.amount)}</b>
          </p>
        </Card>
      )}
    </ReviewPage>
  );
});
