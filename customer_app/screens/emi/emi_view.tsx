/*
 * Shows what instalments cost by bank and number of months, and pays a bill that way when a
 * payment is given. The state loads the offers once and keeps two indexes, one for the bank and
 * one for its tenure; everything shown as selected is derived from them. `proceed` confirms the
 * payment, has the bill cleared with the chosen months and then opens the gateway. Without a
 * payment the same page only informs: a table replaces the choice of months, and there is no
 * button.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { realText } from "toolkit/model.ts";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import checkIcon from "../../assets/images/service_check_icon.svg";
import type { Banks, Emi, EmiInfo } from "../../models/emi_response.ts";
import { PayType } from "../../models/place_order/place_order_body.ts";
import { PaymentRepository } from "../../repository/payment_repository.ts";
import { picked } from "../../repository/reply.ts";
import { CacheClearUtils } from "../../utils/cache_clear_utils.ts";
import { CommonBottomButton } from "../../utils/common_bottom_button.tsx";
import { SnackBarUtils } from "../../utils/snack_bar_utils.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import type { OrderPayment } from "../payment/order_payment.ts";
import { openGateway } from "../payment/roads/gateway.tsx";
import { SafeBadge } from "../payment/safe_badge.tsx";
import { clearBill } from "../payment/why_not_now.ts";

const cardGateway = "online";
/**
 * Sent when the selected bank has no tenure to choose, so the request carries "3" as its months.
 */
const usualMonths = 3;

/**
 * Stores positions, not objects. The getters build on one another, from the banks to the selected
 * bank, its tenures and the selected tenure, so they cannot drift apart when an index changes.
 */
class EMIViewState implements ViewState {
  readonly content: CustomerContent<EmiInfo>;
  selectedBankIndex = 0;
  selectedTenureIndex = 0;
  private readonly context: ViewContext;

  constructor(context: ViewContext, payment: OrderPayment | undefined) {
    this.context = context;
    // The amount is read when the question is asked. Without a payment it is undefined, and the
    // offers are not tied to a bill.
    const ask = async () => picked(await new PaymentRepository().getEMIInfo({ amount: payment?.due }), ({ info }) => info);
    this.content = new CustomerContent(context, ask, { isForGuests: true });
    observeState(this);
  }

  initState(): void {
    this.content.start();
  }

  /**
   * Empty until the content has data, which lets the getters below work without a check of their
   * own.
   */
  get banks(): Banks[] {
    return this.content.data?.banks ?? [];
  }

  /**
   * Undefined when there are no banks, in which case the tenures are empty too.
   */
  get selectedBank(): Banks | undefined {
    return this.banks[this.selectedBankIndex];
  }

  get tenures(): Emi[] {
    return this.selectedBank?.emi ?? [];
  }

  get selectedTenure(): Emi | undefined {
    return this.tenures[this.selectedTenureIndex];
  }

  /**
   * Each bank has its own tenures, so the position starts over. Keeping position 2 for a bank with
   * two tenures would select nothing.
   */
  selectBank(index: number): void {
    this.selectedBankIndex = index;
    this.selectedTenureIndex = 0;
  }

  selectTenure(index: number): void {
    this.selectedTenureIndex = index;
  }

  /**
   * Runs in a fixed order: confirm, clear, open the gateway. The gateway needs both the confirmed
   * payment and the data of the clearance, so it is reached with a good reply only.
   */
  async proceed(payment: OrderPayment): Promise<void> {
    const emiMonths = String(this.selectedTenure?.number_of_months ?? usualMonths);
    // Fixes the bill as the customer saw it. `payment.due` may change during the wait, and the
    // comparison below needs the earlier amount.
    const confirmed = payment.confirm({ method_name: cardGateway });
    const reply = await this.context.whileLoading("Please wait...", () => clearBill(payment, confirmed, { emiMonths }));
    // No reply is different from a failed one, and no message is shown for it here. If 6,000 was
    // confirmed and 4,500 is due now, the screen closes; if 6,000 is still due, it stays open.
    if (!reply) {
      // What is shown are instalments of the bill as it was. Of a smaller one there may be none.
      if (payment.due !== confirmed.bill.due) this.context.close();
      return;
    }
    // The screen stays open with the choice intact, so the customer can try again.
    if (!reply.ok) return SnackBarUtils.showError(reply.message);
    const payType = payment.payNowSelected ? PayType.payNow : PayType.payLater;
    await openGateway(this.context, { payment, confirmed, cleared: reply.data, payType });
  }
}

/** What instalments cost at which bank. With a payment, it is made that way. */
export const EMIView = observer(function EMIView({ payment }: { payment?: OrderPayment }) {
  const state = useViewState((context) => new EMIViewState(context, payment));
  return (
    <Page
      appBar={CommonAppBar.getAppBar(payment ? "Pay with EMI" : "EMI Details")}
      bottom={payment && state.content.data && <CommonBottomButton text="Proceed" top={16} onTap={() => void state.proceed(payment)} />}
      className="pb-6"
    >
      <CustomerContentView content={state.content} empty={<EmptyView />}>
        {({ static_info: texts }) => (
          <>
            {state.banks.length > 0 && <BankChoice state={state} />}
            {payment && state.selectedBank && <TenureChoice state={state} due={payment.due} />}
            {!payment && state.tenures.length > 0 && <TenureTable tenures={state.tenures} />}
            <Points title="How EMI Works" texts={texts?.how_emi_works} />
            <Points title="Terms and Conditions" texts={texts?.terms_and_conditions} />
          </>
        )}
      </CustomerContentView>
    </Page>
  );
});

/**
 * The negative margins of the scrolling rows inside undo this horizontal padding of 4, so those
 * rows reach the edges of the screen.
 */
function Section({ title, aside, children }: { title?: string; aside?: ReactNode; children: ReactNode }) {
  return (
    <section className="px-4 pt-6">
      <div className="flex items-center justify-between gap-3">
        <h2 className="font-semibold">{title}</h2>
        {aside}
      </div>
      {children}
    </section>
  );
}

/**
 * Gives banks and tenures the same border for a marked and an unmarked choice.
 */
const chosen = (isChosen: boolean) => (isChosen ? "border-primary" : "border-line");

/**
 * Tapping a bank also moves the choice of months back to the first. The grid fills two rows from
 * top to bottom and then scrolls sideways: of its 108 pixels, 12 are the gap, which leaves 48 for
 * each row.
 */
const BankChoice = observer(function BankChoice({ state }: { state: EMIViewState }) {
  return (
    <Section title="EMI Bank & Tenures" aside={<SafeBadge />}>
      <p className="mt-1 mb-3 text-sm text-ink-muted">Select your preferred credit card</p>
      <div
        role="radiogroup"
        aria-label="Bank"
        className="-mx-4 grid h-[108px] auto-cols-[76px] grid-flow-col grid-rows-2 gap-3 overflow-x-auto px-4 [scrollbar-width:none]"
      >
        {state.banks.map(({ name, logo }, index) => (
          <button
            key={name ?? index}
            type="button"
            role="radio"
            aria-checked={index === state.selectedBankIndex}
            aria-label={name}
            className={`overflow-hidden rounded-lg border bg-white p-0.5 ${chosen(index === state.selectedBankIndex)}`}
            onClick={() => state.selectBank(index)}
          >
            {ImageViewerUtil.networkImageWithShimmer(6, CacheClearUtils.isValidUrl(logo))}
          </button>
        ))}
      </div>
    </Section>
  );
});

/**
 * Offers the months of the selected bank, with the costs of the marked one below. A bank without
 * tenures keeps its heading and leaves the breakdown out.
 */
const TenureChoice = observer(function TenureChoice({ state, due }: { state: EMIViewState; due: number }) {
  const { selectedBank, selectedTenure, tenures } = state;
  return (
    <Section title={selectedBank?.name}>
      <p className="mt-1 mb-3 text-sm text-ink-muted">Select preferable month</p>
      <div role="radiogroup" aria-label="Months" className="-mx-4 flex h-[68px] gap-3 overflow-x-auto px-4 [scrollbar-width:none]">
        {tenures.map(({ number_of_months, amount, interest }, index) => {
          // Compared by position, in line with the state, so two tenures with equal figures are
          // still told apart.
          const isChosen = index === state.selectedTenureIndex;
          return (
            <button
              key={number_of_months ?? index}
              type="button"
              role="radio"
              aria-checked={isChosen}
              className={`shrink-0 rounded-xl border px-4 text-left text-sm ${chosen(isChosen)} ${isChosen ? "bg-primary/5" : "bg-white"}`}
              onClick={() => state.selectTenure(index)}
            >
              <span className="block font-medium">
                {number_of_months} Months - BDT {amount}/Month
              </span>
              <span className="mt-0.5 block text-xs text-ink-muted">Payable @ {interest}</span>
            </button>
          );
        })}
      </div>
      {selectedTenure && <Breakdown tenure={selectedTenure} due={due} />}
    </Section>
  );
});

/**
 * Calculates nothing: the fees, the total and the monthly amount are shown as the offer gives
 * them, and only the bill amount comes from the payment. A value left out becomes empty text, so
 * its row shows the currency sign alone instead of "undefined".
 */
function Breakdown({ tenure, due }: { tenure: Emi; due: number }) {
  const { interest = "", total_interest = "", bank_transaction_fee = "", total_amount = "", amount = "" } = tenure;
  const row = (label: string, value: string, className = "") => (
    <div className={`flex justify-between gap-4 py-1.5 ${className}`}>
      <dt>{label}</dt>
      <dd>৳{value}</dd>
    </div>
  );
  return (
    <div className="mt-4 rounded-xl bg-surface p-4 text-sm">
      <h3 className="mb-1 font-semibold">Breakdown</h3>
      <dl>
        {row("Bill Amount", realText(due))}
        {row(`Interest Fee (${interest})`, total_interest)}
        {row("Bank Transaction Fee", bank_transaction_fee)}
        {row("Total", total_amount, "mt-1.5 border-t border-dashed border-line-strong pt-3 font-bold")}
        {row("Payable/Month", amount, "font-bold text-primary")}
      </dl>
    </div>
  );
}

/**
 * Serves the page without a payment, where there is no bill to break down. The rows belong to the
 * bank marked above and cannot be tapped.
 */
function TenureTable({ tenures }: { tenures: Emi[] }) {
  return (
    <Section title="Breakdown">
      <table className="mt-3 w-full table-fixed overflow-hidden rounded-xl text-center text-sm">
        <thead className="bg-line font-medium">
          <tr>
            <th className="w-[24%] py-3 font-semibold">Months</th>
            <th className="font-semibold">Monthly EMI</th>
            <th className="font-semibold">Total Cost</th>
          </tr>
        </thead>
        <tbody>
          {tenures.map(({ number_of_months, interest }, index) => (
            <tr key={number_of_months ?? index} className="odd:bg-surface even:bg-surface-strong">
              <td className="py-3">{number_of_months}</td>
              <td>{interest}</td>
              <td className="px-1 py-2 text-[13px]">Min 5,000 to Above</td>
            </tr>
          ))}
        </tbody>
      </table>
    </Section>
  );
}

/**
 * Missing or empty texts leave out the whole section, heading included. The text itself is the key
 * of its row, so the texts within one list have to differ.
 */
function Points({ title, texts = [] }: { title: string; texts: string[] | undefined }) {
  if (!texts.length) return null;
  return (
    <Section title={title}>
      <ul className="mt-2">
        {texts.map((text) => (
          <li key={text} className="flex items-baseline gap-2.5 py-1.5 text-sm text-ink-soft">
            <img src={checkIcon} alt="" width={12} height={12} className="shrink-0" />
            {text}
          </li>
        ))}
      </ul>
    </Section>
  );
}
