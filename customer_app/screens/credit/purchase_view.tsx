/*
 * Sells one voucher by the payment method that is tapped, and guards against paying twice for it.
 * Before a purchase the open payments for the same voucher are checked; only when none of them may
 * still go through, or the customer insists, is a new one requested and the gateway's page opened.
 * When that page is left, the open payments are checked again, and a completed one leads to the
 * success page. The payment methods decide what the page shows, while the bank logos load beside
 * them and may be missing.
 */
import { observer } from "mobx-react-lite";
import { formatAmount } from "toolkit/amounts.ts";
import { toast } from "toolkit/messages.tsx";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { finish, standSoon, undisturbed, waive } from "toolkit/unfinished.ts";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { type OpenPayment, paymentsForVoucher } from "../../deeds/payments.ts";
import voucherIcon from "../../assets/images/purchase_success.svg";
import type { Banks } from "../../models/emi_response.ts";
import type { Payments } from "../../models/payment_methods_response.ts";
import type { GiftCards } from "../../models/voucher_response.ts";
import { PaymentRepository } from "../../repository/payment_repository.ts";
import { picked } from "../../repository/reply.ts";
import { CacheClearUtils } from "../../utils/cache_clear_utils.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { askBeforeRepeating } from "../payment/ask_before_repeating.tsx";
import { methodPicture } from "../payment/known_methods.ts";
import type { ReturnTo } from "../payment/return_to.ts";
import { SafeBadge } from "../payment/safe_badge.tsx";
import { OnlinePaymentScreen, PaymentSuccessScreen } from "../screens.tsx";

interface PurchaseViewProps {
  giftCard: GiftCards;
  returnTo: ReturnTo;
}

/** Any amount that has instalments: only the banks are shown. */
const emiExample = 5708;

export class PurchaseViewState implements ViewState {
  readonly payments: CustomerContent<Payments[]>;
  banks: Banks[] = [];
  /**
   * Stays true through the whole purchase, including the time on the gateway's page, since buyBy()
   * waits for that page to close.
   */
  private isPosting = false;
  private readonly context: ViewContext;
  private readonly props: PurchaseViewProps;
  private readonly repository = new PaymentRepository();

  constructor(context: ViewContext, props: PurchaseViewProps) {
    this.context = context;
    this.props = props;
    // Reduces the reply to its list of methods; a missing list becomes an empty one.
    const ask = async () => picked(await this.repository.getPaymentMethods({ payableType: "voucher" }), ({ payments = [] }) => payments);
    this.payments = new CustomerContent(context, ask, { isForGuests: true });
    observeState(this);
  }

  initState(): void {
    this.payments.start();
    void this.loadBanks();
  }

  private async loadBanks(): Promise<void> {
    const reply = await this.repository.getEMIInfo({ amount: emiExample });
    // A failure goes unmentioned and leaves the list empty, as the logos aren't needed for buying.
    if (reply.ok) this.banks = reply.data.info?.banks ?? [];
  }

  /** One purchase for two fast taps. */
  async buyVoucher({ method_name = "" }: Payments): Promise<void> {
    if (this.isPosting) return;
    this.isPosting = true;
    try {
      await undisturbed(() => this.buyBy(method_name), this.context);
    } finally {
      // In `finally`, so that a purchase that was refused or threw doesn't block the next tap.
      this.isPosting = false;
    }
  }

  private async buyBy(method: string): Promise<void> {
    const { context, repository, giftCardId, props } = this;
    const { giftCard, returnTo } = props;
    // Must come before the request below, which would otherwise open a second payment beside one
    // that may still go through.
    if (!(await this.mayBuy())) return;

    const reply = await context.whileLoading("Please wait...", () => repository.purchaseVoucher({ giftCardId, method }));
    if (!reply.ok) return toast.show(reply.message);
    const gateway = { billClearResponse: reply.data, paymentMethodName: method, dueAmount: giftCard.price ?? 0, returnTo, giftCardId };
    // Resolves when the gateway's page is closed, so what follows runs on the way back.
    await context.push(<OnlinePaymentScreen {...gateway} />, { name: "OnlinePaymentScreen" });
    // Whoever comes back from the gateway's page may have paid there all the same.
    if (context.onTop) await this.hasPaid(await paymentsForVoucher(giftCardId));
  }

  /** Whoever has paid for this voucher gets it, and no second one without saying so. */
  private async mayBuy(): Promise<boolean> {
    // Each round looks at the payments anew. With one still undecided, "check" brings the customer
    // back to the question if nothing has changed, and "repeat" makes the next round the last.
    for (let isUnpaid = false; ; ) {
      // Payments the customer has already given up are left out, so they don't raise the question
      // again.
      const open = (await paymentsForVoucher(this.giftCardId)).filter(({ isWaived }) => !isWaived);
      const isPaid = await this.hasPaid(open);
      if (isPaid) return false;
      // Reached only after "repeat" and one more look that found no payment made. Waiving them
      // here keeps the next purchase from asking about the same ones.
      if (isUnpaid) for (const payment of open) await waive(payment);
      // The comparison with false matters: undefined means that a payment may still arrive, and
      // leads to the question instead.
      if (isUnpaid || isPaid === false) return true;
      const title = "Have you paid already?";
      const message = "We haven’t heard of your last payment for this voucher yet. If you made it, wait a moment and check again.";
      const choice = await askBeforeRepeating(this.context, { title, message, repeatText: "Buy the voucher now" });
      // Closing the question without an answer buys nothing.
      if (!choice) return false;
      // Whatever they say, it may have arrived meanwhile.
      isUnpaid = choice === "repeat";
    }
  }

  /** Shows the payment that was made. Nothing when one may still be. */
  private async hasPaid(payments: readonly OpenPayment[]): Promise<boolean | undefined> {
    if (!payments.length) return false;
    const { context, props } = this;
    // All are asked side by side, and the results keep the order of `payments`, so an index in one
    // fits the other.
    const ends = await context.whileLoading("Please wait...", () => Promise.all(payments.map(standSoon)));
    const at = ends.findIndex(({ is }) => is === "done");
    // No payment was made. "not done" twice gives false, but "not done" beside any undecided one
    // gives undefined.
    if (at < 0) return ends.every(({ is }) => is === "not done") ? false : undefined;
    // With "not done" and "done", `at` is 1 and the second payment is finished. If several are
    // done, only the first is.
    await finish(payments[at]!);
    // Not awaited, so the purchase ends and isPosting is released while the success page is still
    // open.
    void context.push(<PaymentSuccessScreen amount={props.giftCard.price} from={props.returnTo} />);
    return true;
  }

  /**
   * Used for the purchase as well as for finding its open payments; the two must agree, or an
   * earlier payment would go unnoticed.
   */
  private get giftCardId(): number {
    return this.props.giftCard.id ?? 0;
  }
}

/** Buys one voucher with the payment option that is tapped. */
export const PurchaseView = observer(function PurchaseView(props: PurchaseViewProps) {
  const state = useViewState((context) => new PurchaseViewState(context, props));
  const { credit = 0, price = 0 } = props.giftCard;
  return (
    <Page appBar={CommonAppBar.getAppBar("Purchase Voucher")} className="px-4 pb-6">
      <CustomerContentView content={state.payments} empty={<EmptyView />}>
        {(payments) => (
          <>
            <p className="mt-4 flex items-center gap-2 rounded-xl bg-success/10 p-4 text-sm">
              <img src={voucherIcon} alt="" width={20} height={20} />
              <strong className="flex-1 font-semibold text-success">{formatAmount(credit)} Bonus Credit</strong>
              <span className="whitespace-nowrap">৳ {formatAmount(price)}</span>
            </p>
            <div className="mt-6 mb-3 flex items-center justify-between">
              <h2 className="font-semibold">Payment Options</h2>
              <SafeBadge />
            </div>
            {payments.map((payment, at) => (
              <PaymentOption key={payment.name ?? at} payment={payment} onTap={() => void state.buyVoucher(payment)} />
            ))}
            <h2 className="mt-6 mb-3 font-semibold">We support</h2>
            <ul className="grid grid-cols-5 gap-2">
              {state.banks.map(({ name = "", logo }, at) => (
                <li key={at} className="h-10 overflow-hidden rounded-lg border border-line bg-white p-0.5">
                  {ImageViewerUtil.networkImageWithShimmer(6, CacheClearUtils.isValidUrl(logo), { label: name })}
                </li>
              ))}
            </ul>
          </>
        )}
      </CustomerContentView>
    </Page>
  );
});

function PaymentOption({ payment, onTap }: { payment: Payments; onTap: () => void }) {
  // A message of nothing but spaces is trimmed to an empty string and gets no line.
  const discount = payment.discount_message?.trim();
  return (
    <button
      type="button"
      className="mb-3 flex w-full items-center gap-3 rounded-xl border border-line p-3 text-left active:bg-surface"
      onClick={onTap}
    >
      <img src={methodPicture(payment.asset)} alt="" className="size-10 object-contain" />
      <span className="min-w-0 flex-1">
        <span className="block text-sm font-medium">{payment.name}</span>
        {discount && <span className="block text-xs text-ink-muted">{discount}</span>}
      </span>
      <RowArrow />
    </button>
  );
}
