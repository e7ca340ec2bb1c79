/*
 * Collects holder, account number and routing number of a bank account and hands them on once they
 * fit. What is typed goes into `account`, the faults are worked out from it at each rendering, and
 * `touched` decides which of them are shown. The keyword of the gateway picks the rule for the
 * account number, and with it the keyboard and the characters that the field lets in.
 */
import { type ReactNode, useState } from "react";
import { digitsOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import type { FeatureGateway } from "../core/feature_manager/feature_manager_repository.ts";
import { Card } from "../global_widget/card.tsx";
import { TransferToOrAddFromWidget } from "../global_widget/transfer_to_or_add_from_widget.tsx";
import {
  accountNameValidator,
  accountNumberFrom,
  type BankAccount,
  bankAccountValidator,
  routingNumberValidator,
} from "./bank_account.ts";
import { StepPage } from "./step_page.tsx";

interface BankFormPageProps {
  title: string;
  gateway: FeatureGateway | undefined;
  /** The label and the hint of each field. */
  texts: Record<keyof BankAccount, [label: string, hint: string]>;
  /** Runs with an account that fits the rules of the bank. */
  onContinue: (account: BankAccount) => void;
  /** More of the form. */
  children?: ReactNode;
}

/** A bank account that isn't linked yet. */
export function BankFormPage({ title, gateway, texts, onContinue, children }: BankFormPageProps) {
  const [account, setAccount] = useState<BankAccount>({ holder: "", number: "", routing: "" });
  const [touched, setTouched] = useState<(keyof BankAccount)[]>([]);
  // While the gateway is undefined, so is this, and the general rule for account numbers holds:
  // digits alone, at least 10 of them.
  const bank = gateway?.keyword;
  // Worked out anew from `account` instead of being stored, so a fault can't outlast the text it
  // is about.
  const faults = {
    holder: accountNameValidator(account.holder),
    number: bankAccountValidator(account.number, bank),
    routing: routingNumberValidator(account.routing),
  };
  // A fault stays hidden until its field has been changed, so a fresh form doesn't open full of
  // errors.
  const field = (name: keyof BankAccount) => ({
    label: texts[name][0],
    hint: texts[name][1],
    value: account[name],
    error: touched.includes(name) ? faults[name] : undefined,
    autoComplete: "off",
    onChanged(text: string) {
      setAccount({ ...account, [name]: text });
      // A name is added with every key. Repeats change nothing, since the list is only asked
      // whether it includes a name.
      setTouched([...touched, name]);
    },
  });
  const goOn = () => {
    // The button is ready from the start. With a fault left, pressing it marks all three fields as
    // touched, which shows what is still wrong, and `onContinue` isn't called.
    if (faults.holder || faults.number || faults.routing) setTouched(["holder", "number", "routing"]);
    else onContinue(account);
  };
  return (
    <StepPage title={title} button="Next" isReady onContinue={goOn}>
      <TransferToOrAddFromWidget caption="Selected Gateway" image={gateway?.icon ?? ""} title={gateway?.nameEn ?? ""} />
      <Card className="space-y-5 pt-5">
        <TextField {...field("holder")} />
        <TextField
          {...field("number")}
          inputMode={bank === "MDB" ? "text" : "numeric"}
          maxLength={20}
          reads={(typed) => accountNumberFrom(typed, bank)}
        />
        <TextField {...field("routing")} inputMode="numeric" maxLength={9} reads={digitsOf} />
        {children}
      </Card>
    </StepPage>
  );
}
