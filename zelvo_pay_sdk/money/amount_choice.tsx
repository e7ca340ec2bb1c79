import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { toNonNullInt } from "toolkit/model.ts";
import { observeState } from "toolkit/view_state.ts";
import { SecurePaymentBadge } from "../global_widget/secure_payment_badge.tsx";
import { SelfCardWithBalance } from "../global_widget/self_card_with_balance.tsx";
import { AmountField } from "./amount_field.tsx";
import { StepPage } from "./step_page.tsx";
import { sumFault } from "./sum_fault.ts";

export const minimum = "Minimum ৳50";

/** How much money goes through a gateway: typed, or one of the sums offered. */
export class AmountChoice {
  text = "";
  private typed: string | undefined = undefined;
  private readonly rule: (taka: number) => string;

  /** `rule` gives what is wrong with an amount that is not too small, or "". */
  constructor(rule: (taka: number) => string = () => "") {
    this.rule = rule;
    observeState(this);
  }

  get taka(): number {
    return toNonNullInt(this.text);
  }

  /** What is wrong with the amount that was typed last. The balance that it depends on may come later. */
  get fault(): string {
    if (this.typed === undefined) return "";
    const taka = toNonNullInt(this.typed);
    return sumFault(this.typed) ?? (taka < 50 ? minimum : this.rule(taka));
  }

  type(text: string): void {
    this.text = this.typed = text;
  }

  /** Takes a sum as it is: the check of the charge has the last word. */
  take(text: string): void {
    this.text = text;
    // What was typed before, and was too much, says nothing of this one.
    this.typed = undefined;
  }

  clear(): void {
    this.text = "";
  }
}

interface AmountStepProps {
  title: string;
  amount: AmountChoice;
  onSuggested: (amount: string) => void;
  onContinue: () => void;
  /** Where the money comes from or goes to. */
  children: ReactNode;
}

export const AmountStep = observer(function AmountStep({ title, amount, onSuggested, onContinue, children }: AmountStepProps) {
  const { text, fault } = amount;
  return (
    <StepPage title={title} actions={<SecurePaymentBadge />} button="Next" isReady={text !== "" && !fault} onContinue={onContinue}>
      <SelfCardWithBalance />
      <AmountField
        amount={text}
        onChanged={amount.type}
        onSuggested={onSuggested}
        hint={fault || minimum}
        isWrong={text !== "" && fault !== ""}
        suggestions={["500", "1000", "1500", "2000"]}
      />
      {children}
    </StepPage>
  );
});
