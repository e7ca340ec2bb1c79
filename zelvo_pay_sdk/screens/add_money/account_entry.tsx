/*
 * Shows the two forms with which a customer names a source for adding money: a bank account to
 * link, or a card for a single payment. Both hand what was typed to the visit, which carries on
 * from there; neither talks to a service itself.
 */
import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { SelfCardWithBalance } from "../../global_widget/self_card_with_balance.tsx";
import { type BankCard, cardFaults } from "../../money/bank_card.ts";
import { BankFormPage } from "../../money/bank_form_page.tsx";
import { CardForm } from "../../money/card_form.tsx";
import { CardTerms } from "../../money/card_terms.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { birthdayOf } from "./account_linking.tsx";
import type { AddMoneyBaseController } from "./add_money_controller.tsx";

/** A bank account to be linked. The bank compares its owner with what the wallet knows of the customer. */
export function AddMoneyBankInfoInputScreen({ visit }: { visit: AddMoneyBaseController }) {
  // The page closes by its own entry, and not before `linkBank` calls back, so what was typed is
  // still there if the linking doesn't get that far.
  const { navigator, entry } = useEntry();
  // Shown read-only, since the bank compares them with its own records. A birthday that can't be
  // read shows as "Invalid Date Format" instead of an empty field.
  const { customerInfo, sourceWallet } = find(ZPayGlobalController);
  return (
    <BankFormPage
      title={`Add money from ${visit.gatewayName}`}
      gateway={visit.gateway}
      texts={{
        holder: ["Account holder name", "Write account holder name"],
        number: ["Account number", "Write account Number"],
        routing: ["Routing number", "write bank routing number"],
      }}
      onContinue={(bank) => void visit.linkBank(bank, () => navigator.close(entry))}
    >
      <TextField label="NID number" value={customerInfo.ID_Number ?? ""} readOnly />
      <TextField label="Date of birth" value={birthdayOf(customerInfo.DOB) || "Invalid Date Format"} readOnly />
      <TextField label="Mobile no" value={sourceWallet} readOnly />
    </BankFormPage>
  );
}

/** A card for one payment. */
export function AddMoneyCardInfoInputScreen({ visit }: { visit: AddMoneyBaseController }) {
  const [card, setCard] = useState<BankCard>({ number: "", expiry: "", cvv: "", holder: "" });
  // The check and the form get the same brand, so the button and the fields judge the card alike.
  const brand = visit.gateway?.keyword ?? "";
  // Worked out again at each change of the card. One remaining fault in a field keeps "Next"
  // disabled.
  const isReady = Object.values(cardFaults(card, brand)).every((fault) => !fault);
  return (
    <StepPage title={`${visit.gatewayName} card to zelvo pay`} button="Next" isReady={isReady} onContinue={() => visit.chooseCard(card)}>
      <SelfCardWithBalance />
      <CardForm card={card} onChanged={setCard} brand={brand} />
      <CardTerms />
    </StepPage>
  );
}
