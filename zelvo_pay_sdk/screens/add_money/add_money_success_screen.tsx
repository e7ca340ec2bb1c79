import { observer } from "mobx-react-lite";
import { maskNumberAfter4 } from "../../money/bank_card.ts";
import { cardToLink } from "../../money/linked_account_repository.ts";
import { useLinkOffer } from "../../money/link_offer.tsx";
import { NewBalance } from "../../money/new_balance.tsx";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import type { AddMoneyBaseController } from "./add_money_controller.tsx";
import { addMoneyFigures, addMoneyRows } from "./add_money_summary.tsx";

interface AddMoneySuccessScreenProps {
  visit: AddMoneyBaseController;
  transactionId: string;
}

export const AddMoneySuccessScreen = observer(function AddMoneySuccessScreen({ visit, transactionId }: AddMoneySuccessScreenProps) {
  const { card, gateway, amount, payer, choice } = visit;
  const offer = useLinkOffer({
    account: card && cardToLink(card, gateway),
    text: "Add this account to your linked account",
    goHome: "Go home",
    linked: "Account linked successfully",
    notLinked: "Account link failed",
  });
  const number = choice?.kind === "BANK" ? maskNumberAfter4(payer.number) : payer.number;
  return (
    <TransactionSuccessPage
      title="Add money"
      headline="Add Money successful"
      figures={addMoneyFigures(visit)}
      rows={[
        ...addMoneyRows(visit),
        { label: "New Balance", value: <NewBalance /> },
        ...(transactionId ? [{ label: "Transaction ID", value: transactionId, copies: transactionId }] : []),
      ]}
      shareText={`${number} - এ ${amount.text} টাকা অ্যাড মানি সফল হয়েছে।`}
      {...offer}
    />
  );
});
