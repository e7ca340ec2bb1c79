/*
 * Shows the vouchers on sale with help texts below them, and opens the purchase of the one that is
 * tapped. `CustomerContent` calls back into the state to load the vouchers. The same answer brings
 * the instructions, while the FAQs come from a second request that starts once there is at least
 * one voucher. The list is drawn from the content and the help from fields of the state, so FAQs
 * that come late are added without asking for the vouchers again.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import placeholder from "../../assets/images/service_place_holder.svg";
import type { Faqs } from "../../models/faq_response.ts";
import type { GiftCards, Instructions } from "../../models/voucher_response.ts";
import { CreditRepository } from "../../repository/credit_repository.ts";
import { type Reply, success } from "../../repository/reply.ts";
import { CacheClearUtils } from "../../utils/cache_clear_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { FaqCard } from "../../widgets/faq_card.tsx";
import type { ReturnTo } from "../payment/return_to.ts";
import { PurchaseView } from "../screens.tsx";

class VoucherListState implements ViewState {
  readonly content: CustomerContent<GiftCards[]>;
  instructions: Instructions[] = [];
  faqs: Faqs[] = [];
  private readonly repository = new CreditRepository();

  constructor(context: ViewContext) {
    this.content = new CustomerContent(context, () => this.ask());
    observeState(this);
  }

  initState(): void {
    this.content.start();
  }

  /**
   * Hands the vouchers back to `content` and keeps the instructions as a side effect. A failed
   * reply is returned untouched, with the instructions left as they were.
   */
  private async ask(): Promise<Reply<GiftCards[]>> {
    const reply = await this.repository.getVouchers();
    if (!reply.ok) return reply;
    // An answer without a body, or with either list left out, counts as empty lists, so the length
    // check below has an array to work on.
    const { gift_cards: vouchers = [], instructions = [] } = reply.data.data ?? {};
    this.instructions = instructions;
    // Not awaited: the vouchers can be shown while the FAQs are still on their way.
    if (vouchers.length) void this.loadFaqs();
    return success(vouchers);
  }

  /**
   * A failure is silent. `faqs` keeps what it had, at first an empty list, and `Help` then leaves
   * the FAQ section out.
   */
  private async loadFaqs(): Promise<void> {
    const reply = await this.repository.getFaqs();
    if (reply.ok) this.faqs = reply.data.faqs ?? [];
  }
}

/** The vouchers on sale. `returnTo` says where the purchase of one leads. */
export const VoucherListView = observer(function VoucherListView({ returnTo = "" }: { returnTo?: ReturnTo }) {
  const state = useViewState((context) => new VoucherListState(context));
  const buy = (giftCard: GiftCards) =>
    void NavigationUtil.goToNextScreen(<PurchaseView giftCard={giftCard} returnTo={returnTo} />, { routeName: "purchaseVoucher" });
  return (
    <Page appBar={CommonAppBar.getAppBar("Purchase Voucher")}>
      <CustomerContentView content={state.content} empty={<EmptyView />}>
        {(vouchers) => (
          <div className="divide-y-4 divide-surface pb-6">
            <Section title="Available Vouchers">
              {vouchers.map((voucher, at) => (
                <Voucher key={voucher.id ?? at} voucher={voucher} onTap={() => buy(voucher)} />
              ))}
            </Section>
            <Help state={state} />
          </div>
        )}
      </CustomerContentView>
    </Page>
  );
});

/**
 * An observer of its own: it reads both lists while it renders, so FAQs that arrive after the
 * vouchers redraw this part.
 */
const Help = observer(function Help({ state: { instructions, faqs } }: { state: VoucherListState }) {
  return (
    <>
      {instructions.length > 0 && (
        <Section title="How To Use Vouchers?">
          <dl className="text-sm">
            {instructions.map(({ question, answer }, at) => (
              <div key={at} className="py-2">
                <dt className="font-medium">{question}</dt>
                <dd className="mt-0.5 text-ink-muted">{answer}</dd>
              </div>
            ))}
          </dl>
        </Section>
      )}
      {faqs.length > 0 && (
        <Section title="FAQ">
          <div className="flex flex-col gap-3">
            {faqs.map((faq, at) => (
              <FaqCard key={at} {...faq} />
            ))}
          </div>
        </Section>
      )}
    </>
  );
});

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="px-4 py-4">
      <h2 className="mb-2 text-lg font-bold">{title}</h2>
      {children}
    </section>
  );
}

function Voucher({ voucher, onTap }: { voucher: GiftCards; onTap: () => void }) {
  // Turns true with the first image that loads and takes the spinner away. If the voucher's own
  // image fails, `onError` swaps in the placeholder, and it is the placeholder's load that ends
  // the spinner.
  const [isLoaded, setLoaded] = useState(false);
  const { image, credit } = voucher;
  return (
    <button
      type="button"
      aria-label={`Voucher of ${credit ?? 0} taka`}
      className="relative mb-3 flex min-h-32 w-full items-center justify-center overflow-hidden rounded-xl active:brightness-95"
      onClick={onTap}
    >
      {!isLoaded && (
        <span className="absolute">
          <Spinner />
        </span>
      )}
      <img
        src={CacheClearUtils.isValidUrl(image) || placeholder}
        alt=""
        className="relative w-full bg-white object-contain"
        onLoad={() => setLoaded(true)}
        onError={({ currentTarget }) => (currentTarget.src = placeholder)}
      />
    </button>
  );
}
