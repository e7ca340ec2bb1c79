/*
 * Shows the credit balance with a few recent transactions and questions, and ways to the full
 * lists and to buying a voucher. One request brings the balance and the transactions; the
 * questions follow in a second one after it has succeeded. The state object is shared by the page,
 * its summary and its header, and holds the refresh flag that swaps the balance for moving dots. A
 * refresh can come from the header's button or from an event on the bus, and both take the same
 * path.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { formatAmount } from "toolkit/amounts.ts";
import { BackButton } from "toolkit/ui/app_bar.tsx";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { PlusIcon } from "toolkit/ui/icons.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import type { CreditResponse } from "../../models/credit_response.ts";
import type { Faqs } from "../../models/faq_response.ts";
import { CreditRepository } from "../../repository/credit_repository.ts";
import type { Reply } from "../../repository/reply.ts";
import { EventBusUtils, ZelvoCreditHomeRefresh } from "../../utils/event_bus_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ScreenStates } from "../../utils/screen_states_enum.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { FaqCard } from "../../widgets/faq_card.tsx";
import { CreditHistoryView, FaqView, VoucherListView } from "../screens.tsx";
import { TransactionRow } from "./transaction_row.tsx";

/** How many transactions and questions are shown here; one more is asked for, to know whether there are more. */
const shown = 3;

class CreditSummaryState implements ViewState {
  readonly content: CustomerContent<CreditResponse>;
  /**
   * True from the start, since initState() sets off the first load. From then on refresh() raises
   * it and ask() lowers it.
   */
  isRefreshing = true;
  /**
   * Stays empty until the questions have arrived, and the section is left out for as long.
   */
  faqs: Faqs[] = [];
  private readonly context: ViewContext;
  private readonly repository = new CreditRepository();

  constructor(context: ViewContext) {
    this.context = context;
    // Every load that CustomerContent makes runs through ask(), also those that refresh() didn't
    // start, so the flag and the questions are looked after in one place.
    this.content = new CustomerContent(context, () => this.ask());
    observeState(this);
  }

  initState(): void {
    this.content.start({ keepsFresh: true });
    // An event whose isTrue is false is ignored.
    const onRefresh = ({ isTrue }: ZelvoCreditHomeRefresh) => void (isTrue && this.refresh());
    // The subscription is given to the context to end when the screen goes; otherwise the bus
    // would hold on to this state and keep refreshing it.
    this.context.whenGone(EventBusUtils.getInstance().on(ZelvoCreditHomeRefresh, onRefresh));
  }

  /** The customer has asked for it, and sees that it is under way. */
  async refresh(): Promise<void> {
    // Set before the load, so that the dots replace the balance at once. The load itself is quiet,
    // and the header with its dots is what shows the customer that something is happening.
    this.isRefreshing = true;
    await this.content.load({ isQuiet: true });
    // Without a network nothing was asked.
    if (this.content.isOld) this.isRefreshing = false;
  }

  private async ask(): Promise<Reply<CreditResponse>> {
    // Asks for 4 with `shown` at 3. If 4 come back, three are drawn and "View All" appears; if 3
    // come back, all are drawn and there is no button.
    const reply = await this.repository.getCreditHistory({ offset: 0, limit: shown + 1 });
    // Lowered before the outcome is looked at, so a failed reply stops the dots as well.
    this.isRefreshing = false;
    // Not awaited, so the balance needn't wait for the questions.
    if (reply.ok) void this.loadFaqs();
    return reply;
  }

  private async loadFaqs(): Promise<void> {
    const reply = await this.repository.getFaqs();
    // A failed reply keeps the questions that are already there, and a reply without any clears
    // them.
    if (reply.ok) this.faqs = (reply.data.faqs ?? []).slice(0, shown);
  }
}

/** The customer's marketplace credit at a glance. */
export const CreditSummaryView = observer(function CreditSummaryView() {
  // The plain app bar is drawn only while there is no data. With data, the summary brings its own
  // header with title and back button, so the two never stand together.
  const state = useViewState((context) => new CreditSummaryState(context));
  return (
    <div className="flex h-full flex-col bg-surface">
      {state.content.screenState !== ScreenStates.HAS_DATA && CommonAppBar.getAppBar("Zelvo Credit")}
      <main className="relative min-h-0 flex-1">
        <CustomerContentView content={state.content} empty={<EmptyView />}>
          {(credit) => <Summary state={state} credit={credit} />}
        </CustomerContentView>
      </main>
    </div>
  );
});

const Summary = observer(function Summary({ state, credit }: { state: CreditSummaryState; credit: CreditResponse }) {
  // Up to 4 transactions arrive here: the length decides on "View All", and the slice below keeps
  // the extra one off the screen.
  const { warning_message: warning, transactions = [] } = credit;
  return (
    <div className="flex h-full flex-col">
      <Header state={state} balance={credit.balance ?? 0} />
      <div className="min-h-0 flex-1 overflow-y-auto pb-6">
        {warning && (
          <p className="flex items-center gap-3 bg-warning/10 px-4 py-3 text-sm text-warning">
            <svg viewBox="0 0 24 24" className="size-6 shrink-0" aria-hidden="true">
              <rect width="24" height="24" rx="6" fill="currentColor" />
              <path d="M12 5.5a6.5 6.5 0 1 0 .1 0zM12 8.5V12l2.3 1.6" fill="none" stroke="#fff" strokeWidth="1.6" strokeLinecap="round" />
            </svg>
            {warning}
          </p>
        )}
        {transactions.length > 0 && (
          <Section title="Recent Transactions" all={transactions.length > shown ? <CreditHistoryView /> : undefined}>
            <div className="divide-y divide-line">
              {transactions.slice(0, shown).map((transaction, at) => (
                <TransactionRow key={transaction.id ?? at} transaction={transaction} />
              ))}
            </div>
          </Section>
        )}
        {state.faqs.length > 0 && (
          <Section title="Frequently Asked Question" all={<FaqView />}>
            <div className="flex flex-col gap-3 px-4 pb-4">
              {state.faqs.map((faq, at) => (
                <FaqCard key={at} {...faq} />
              ))}
            </div>
          </Section>
        )}
      </div>
    </div>
  );
});

/**
 * `balance` comes from the last good reply, while isRefreshing is read from the state. During a
 * refresh the dots hide the old amount, and after a failed one it can return.
 */
const Header = observer(function Header({ state, balance }: { state: CreditSummaryState; balance: number }) {
  const buyVoucher = () => void NavigationUtil.goToNextScreen(<VoucherListView returnTo="toVoucherPurchase" />);
  return (
    <header className="pt-safe shrink-0 bg-linear-to-b from-info to-chosen text-center text-white">
      <div className="flex h-14 items-center px-1.5">
        <BackButton />
        <h1 className="min-w-0 flex-1 px-2 text-left text-xl font-semibold">Zelvo Credit</h1>
        <IconButton label="Refresh" onTap={() => void state.refresh()}>
          <svg viewBox="0 0 24 24" className="size-6" fill="none" stroke="currentColor" strokeWidth="2" strokeLinecap="round" aria-hidden="true">
            <path d="M19.5 12a7.5 7.5 0 1 1-2.2-5.3M19.5 3.5v4h-4" strokeLinejoin="round" />
          </svg>
        </IconButton>
      </div>
      <p className="mt-2 text-sm opacity-90">Available Credit</p>
      <p className="flex h-12 items-center justify-center text-[32px] font-semibold" aria-live="polite">
        {state.isRefreshing ? <BouncingDots /> : formatAmount(balance)}
      </p>
      <button
        type="button"
        className="reach relative mx-auto mt-3 mb-6 flex min-h-10 items-center gap-2 rounded-full bg-white px-5 text-sm font-semibold text-chosen active:brightness-95"
        onClick={buyVoucher}
      >
        <PlusIcon size={18} />
        Purchase Voucher
      </button>
    </header>
  );
});

/**
 * Three dots with the same animation, each starting 160 ms after the one before, which makes the
 * wave. The delays also serve as keys, so they must differ.
 */
function BouncingDots() {
  return (
    <span role="status" aria-label="Loading" className="flex gap-2">
      {[0, 160, 320].map((delay) => (
        <span key={delay} className="size-2.5 animate-bounce rounded-full bg-white" style={{ animationDelay: `${delay}ms` }} />
      ))}
    </span>
  );
}

/** `all` is the page with the rest. */
function Section({ title, all, children }: { title: string; all?: ReactNode; children: ReactNode }) {
  // Without `all` the heading stands alone. The button's label for screen readers includes the
  // title, since two sections on one page can both have a "View All".
  return (
    <section className="mt-2 bg-white">
      <div className="flex min-h-12 items-center justify-between pl-4">
        <h2 className="text-sm font-semibold">{title}</h2>
        {all && (
          <button
            type="button"
            aria-label={`View All: ${title}`}
            className="h-11 px-4 text-sm font-medium text-primary active:opacity-60"
            onClick={() => void NavigationUtil.navigatorKey.push(all)}
          >
            View All
          </button>
        )}
      </div>
      {children}
    </section>
  );
}
