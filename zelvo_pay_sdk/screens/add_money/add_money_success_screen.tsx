import { observer } from "mobx-react-lite";
import { useState } from "react";
import { maskNumberAfter4 } from "../../money/bank_card.ts";
import { MiddlewareLinkAccountRepository } from "../../money/linked_account_repository.ts";
import { LinkOffer } from "../../money/link_offer.tsx";
import { NewBalance } from "../../money/new_balance.tsx";
import { Receipt } from "../../money/receipt.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import type { AddMoneyBaseController } from "./add_money_controller.tsx";
import { addMoneyFigures, addMoneyRows } from "./add_money_summary.tsx";

interface AddMoneySuccessScreenProps {
  visit: AddMoneyBaseController;
  transactionId: string;
}

export const AddMoneySuccessScreen = observer(function AddMoneySuccessScreen({ visit, transactionId }: AddMoneySuccessScreenProps) {
  const { card, amount, payer, choice } = visit;
  const [linksCard, setLinksCard] = useState(card !== undefined);
  const leave = () => {
    if (linksCard) void linkCard(visit);
    returnToWalletHome();
  };
  const number = choice?.kind === "BANK" ? maskNumberAfter4(payer.number) : payer.number;
  return (
    <Receipt
      title="Add money"
      headline="Add Money successful"
      figures={addMoneyFigures(visit)}
      rows={[
        ...addMoneyRows(visit),
        { label: "New Balance", value: <NewBalance /> },
        ...(transactionId ? [{ label: "Transaction ID", value: transactionId, copies: transactionId }] : []),
      ]}
      shareText={`${number} - এ ${amount.text} টাকা অ্যাড মানি সফল হয়েছে।`}
      offer={card && <LinkOffer text="Add this account to your linked account" isTaken={linksCard} onChanged={setLinksCard} />}
      button={linksCard ? "Save and go home" : "Go home"}
      onLeave={leave}
    />
  );
});

async function linkCard({ card, gateway }: AddMoneyBaseController): Promise<void> {
  const { number: cardNumber, expiry: cardExpiryDate, cvv: cardCvv, holder } = card!;
  const account = { cardNumber, cardExpiryDate, cardCvv, cardHolderName: holder.trim(), gateway };
  const { data } = await MiddlewareLinkAccountRepository.middlewareLinkAccount(account);
  if (data?.issuccess) ZPayToastHelper.showSuccessToast("Account linked successfully");
  else ZPayToastHelper.showError("Account link failed");
}
