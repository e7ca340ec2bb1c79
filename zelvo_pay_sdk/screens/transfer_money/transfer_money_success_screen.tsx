/*
 * Shows the receipt of a transfer, whether the money has arrived or is still on its way, and
 * offers to link the account that it went to. The sums and most rows come from the helpers of the
 * summary, so both pages agree. Whether there is anything to link is decided from the receiver and
 * the list of linked accounts.
 */
import { observer } from "mobx-react-lite";
import type { AccountToLink } from "../../money/linked_account_repository.ts";
import { useLinkOffer } from "../../money/link_offer.tsx";
import { NewBalance } from "../../money/new_balance.tsx";
import { TransactionSuccessPage } from "../../money/transaction_success.tsx";
import { SuccessPicture, WaitingPicture } from "../../global_widget/pictures.tsx";
import type { TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";
import { referenceRow, transferFigures, transferRows } from "./transfer_money_summary.tsx";

interface TransferMoneySuccessScreenProps {
  visit: TransferMoneyControllerV3;
  transactionId: string;
  /** False while the money is on its way. */
  hasArrived: boolean;
  /**
   * The words of `later` stand in only when this is left out: an empty text stays empty.
   */
  message?: string;
}

const later = "You will be notified via notification once the transfer is successful";

export const TransferMoneySuccessScreen = observer(function TransferMoneySuccessScreen(props: TransferMoneySuccessScreenProps) {
  const { visit, transactionId, hasArrived, message = later } = props;
  const offer = useLinkOffer({
    account: accountToLink(visit),
    text: "Add this account to the linked list",
    goHome: "Go back home",
    linked: "Account saved successfully",
    notLinked: "Account save failed",
  });
  // The offer is spread last, so its props win over those of the same name above it.
  return (
    <TransactionSuccessPage
      title="Transfer Money"
      picture={hasArrived ? <SuccessPicture size={80} /> : <WaitingPicture size={80} />}
      headline={hasArrived ? "Success" : "Request successful"}
      note={message}
      figures={transferFigures(visit)}
      rows={[
        ...transferRows(visit),
        { label: "New Balance", value: <NewBalance startsVisible={visit.isOverOlderGateway} /> },
        ...(transactionId ? [{ label: "Transaction ID", value: transactionId, copies: transactionId }] : []),
        ...referenceRow(visit),
      ]}
      shareText={`Taka ${visit.amount.text} to ${visit.to.number} is processing`}
      {...offer}
    />
  );
});

/** Nothing for a card, and for an account that is linked already. */
export function accountToLink({ to, gateway, linked }: TransferMoneyControllerV3): AccountToLink | undefined {
  const { bank, number, title } = to;
  // The kind of receiver picks the field: with a bank the bank account numbers are compared,
  // without one those of the mobile wallets. The match is exact, so a number written differently
  // counts as another account.
  const isLinked = linked.accounts.some((account) => (bank ? account.bankAccountNumber : account.mfsAccountNumber) === number);
  // Tested against undefined, so that even an empty token marks a card.
  if (to.linked || isLinked || to.cardToken !== undefined) return undefined;
  if (!bank) return { mfsAccountNumber: number, mfsAccountName: title, gateway };
  const names = { bankAccountHolderName: title.trim(), bankName: gateway?.nameEn ?? "" };
  return { ...names, bankAccountNumber: number, bankRoutingNumber: bank.routing, gateway };
}
