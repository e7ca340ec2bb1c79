import { observeState } from "toolkit/view_state.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import { PaymentRepository } from "../../repository/payment_repository.ts";
import { isNone } from "../../repository/reply.ts";
import { cashOnDelivery, generatePaymentMethods, methodNamed, zelvoCredit, zelvoPay } from "./payment_methods.ts";

/** The ways that the marketplace offers to pay with, and the one that is chosen. */
export class PaymentChoice {
  onlinePaymentMethods: Payments[] = [];
  codPayment: Payments | undefined = undefined;
  creditPayment: Payments | undefined = undefined;
  zelvoPayPayment: Payments | undefined = undefined;
  selectedPayment: Payments | undefined = undefined;
  /** The customer's marketplace credit, once it is known. */
  credit: number | undefined = undefined;
  private rows: readonly Payments[] = [];

  constructor() {
    observeState(this);
  }

  get selectedMethodName(): string | undefined {
    return this.selectedPayment?.method_name;
  }

  get hasCredit(): boolean {
    return (this.credit ?? 0) > 0 && this.creditPayment !== undefined;
  }

  /** Something other than cash can be chosen. */
  get hasOnline(): boolean {
    return this.onlinePaymentMethods.length > 0 || this.zelvoPayPayment !== undefined || this.hasCredit;
  }

  async loadCredit(): Promise<void> {
    this.credit = await readCredit();
  }

  /** As long as nobody knows better, what is shown stays. */
  async refreshCredit(): Promise<void> {
    this.credit = (await readCredit()) ?? this.credit;
  }

  /** Cash can only be chosen for an order that isn't placed yet. */
  offer(payments: readonly Payments[], { withCash }: { withCash: boolean }): void {
    const rows = payments.filter(({ is_published }) => is_published !== 0);
    if (withCash) this.codPayment = methodNamed(rows, cashOnDelivery);
    this.creditPayment = methodNamed(rows, zelvoCredit);
    this.zelvoPayPayment = methodNamed(rows, zelvoPay);
    this.rows = rows;
    this.onlinePaymentMethods = generatePaymentMethods(rows, 0, Infinity);
  }

  /** Instalments are for larger amounts only, and credit that is spent pays nothing more. */
  offerFor(amount: number, emiThreshold: number): void {
    this.onlinePaymentMethods = generatePaymentMethods(this.rows, amount, emiThreshold);
    const isEmi = ({ asset }: Payments) => asset === "emi";
    if (this.selectedPayment && isEmi(this.selectedPayment) && !this.onlinePaymentMethods.some(isEmi)) this.select(undefined);
    if (this.selectedMethodName === zelvoCredit && !this.hasCredit) this.select(undefined);
  }

  select(payment: Payments | undefined): void {
    this.selectedPayment = payment;
  }

  /** What the customer chose stays; cash is only the last resort, and instalments are for those who ask for them. */
  selectDefaultPaymentMethod({ withCash, withZelvoPay }: { withCash: boolean; withZelvoPay: boolean }): void {
    if (this.selectedPayment && this.selectedMethodName !== cashOnDelivery) return;
    this.selectedPayment =
      (withZelvoPay ? this.zelvoPayPayment : undefined) ??
      (this.hasCredit ? this.creditPayment : undefined) ??
      this.onlinePaymentMethods.find(({ asset }) => asset !== "emi") ??
      (withCash ? (this.selectedPayment ?? this.codPayment) : undefined);
  }
}

async function readCredit(): Promise<number | undefined> {
  const reply = await new PaymentRepository().getZelvoCredit();
  return reply.ok ? (reply.data.settings?.credit ?? 0) : isNone(reply) ? 0 : undefined;
}
