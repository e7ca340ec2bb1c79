/*
 * Lets the customer say which outside account gets the money, by picking a linked one or by
 * filling in a bank or mobile wallet form. The visit's controller chooses which of these pages to
 * open, and all three end by calling its sendTo. That call carries the account and moves the
 * journey on. The pages read the chosen gateway from the visit, so a choice has to be made before
 * they open.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { phoneOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import { Card } from "../../global_widget/card.tsx";
import { SecurePaymentBadge } from "../../global_widget/secure_payment_badge.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { BankFormPage } from "../../money/bank_form_page.tsx";
import { LinkedAccountsPage } from "../../money/linked_accounts_page.tsx";
import { StepPage } from "../../money/step_page.tsx";
import type { TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";

interface Visit {
  visit: TransferMoneyControllerV3;
}

/**
 * These objects are spread into LinkedAccountsPage, so their keys must match its props.
 */
const bankTexts = { title: "Linked Bank Accounts", heading: "Bank", add: "Add Account" };
const mfsTexts = { title: "Linked MFS Accounts", heading: "Mobile Wallet", add: "Add Wallet" };

/** The accounts that the customer has sent money to before, or draws money from. */
export const LinkedDestinations = observer(function LinkedDestinations({ visit }: Visit) {
  // The choice is asserted, not checked. The controller's choose sets it before it pushes this
  // page, and opening the page without one would throw.
  const { kind, source } = visit.choice!;
  const texts = kind === "BANK" ? bankTexts : mfsTexts;
  // Brings both sorts of account to the title and number that a destination needs. A mobile wallet
  // without a name becomes "Linked Wallet", while a bank account without a holder keeps an empty
  // title.
  const read = (account: (typeof visit.linked.accounts)[number]) =>
    kind === "BANK"
      ? { title: account.bankAccountHolderName ?? "", number: account.bankAccountNumber ?? "" }
      : { title: account.mfsAccountName ?? "Linked Wallet", number: account.mfsAccountNumber ?? "" };
  // The picked account goes along as linked, which makes the controller name it to the service by
  // its id instead of its number. The unlink and addAccount methods are passed bare, so they must
  // work when called without the visit.
  return (
    <LinkedAccountsPage
      {...texts}
      subheading={texts.title}
      kind={kind}
      linked={visit.linked}
      icon={source.icon}
      describe={(account) => [account.gateway?.nameEn, read(account).title, read(account).number]}
      picksWhileEditing={kind !== "BANK"}
      onPicked={(linked) => visit.sendTo({ ...read(linked), linked })}
      onUnlink={visit.unlink}
      onAdd={visit.addAccount}
    />
  );
});

/**
 * The whole bank record goes along beside title and number, because the controller takes the
 * routing number from it.
 */
export function TransferToBankDetailInputScreen({ visit }: Visit) {
  return (
    <BankFormPage
      title={`Transfer to ${visit.gateway?.nameEn ?? ""}`}
      gateway={visit.gateway}
      texts={{
        holder: ["Account Holder Name", "Enter Account Holder Name"],
        number: ["Account Number", "Enter Account Number"],
        routing: ["Bank Routing Number", "Enter Bank Routing Number"],
      }}
      onContinue={(bank) => visit.sendTo({ title: bank.holder, number: bank.number, bank })}
    />
  );
}

export function TransferToMfsWalletNumberInputScreen({ visit }: Visit) {
  const [name, setName] = useState("");
  const [number, setNumber] = useState("");
  const [isChecked, setIsChecked] = useState(false);
  const { nameEn = "", icon = "", keyword } = visit.gateway ?? {};
  // A ROCKET number has 12 digits and the others 11. The same length limits the typing and decides
  // validity, so 01811000222 passes for BKASH but is one digit short for ROCKET.
  const length = keyword === "ROCKET" ? 12 : 11;
  // Worked out anew on every render, but shown only after the first try to continue, so an
  // untouched form carries no errors.
  const faults = {
    name: name ? undefined : "Enter Wallet Name",
    number: number.length === length ? undefined : "Enter Valid Wallet Number",
  };
  // The button stays enabled so that a tap can reveal what is lacking. The check reads faults
  // itself, since isChecked doesn't change until the next render.
  const goOn = () => {
    setIsChecked(true);
    if (!faults.name && !faults.number) visit.sendTo({ title: name, number });
  };
  return (
    <StepPage title={`Transfer to ${nameEn}`} actions={<SecurePaymentBadge />} button="Next" isReady onContinue={goOn}>
      <TransferToOrAddFromWidget caption="Selected MFS" image={icon} title={nameEn} />
      <Card title="Transfer" className="space-y-5">
        <TextField label="Wallet Name" hint="Enter Wallet Name" value={name} error={isChecked ? faults.name : undefined} onChanged={setName} />
        <TextField
          label="Wallet Number"
          hint="Enter Wallet Number"
          inputMode="numeric"
          value={number}
          error={isChecked ? faults.number : undefined}
          maxLength={length}
          reads={phoneOf}
          onChanged={setNumber}
        />
      </Card>
    </StepPage>
  );
}
