/*
 * Lets the customer choose how much of a bill to pay now and takes that amount on to the gateway.
 * The state object holds the text of the field; each change is first cut to a valid amount by
 * `typedAmount` and then stored. On PROCEED the text becomes a number, the bill is cleared for it,
 * and only a successful reply opens the gateway. The amount due is read from the shared payment
 * each time, so it can differ from what it was when the page opened.
 */
import { observer } from "mobx-react-lite";
import { taka } from "toolkit/amounts.ts";
import { toast } from "toolkit/messages.tsx";
import { realText, toNonNullDouble } from "toolkit/model.ts";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TypedInput } from "toolkit/ui/typed_input.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import editIcon from "../../assets/images/edit.svg";
import type { Payments } from "../../models/payment_methods_response.ts";
import { CommonBottomButton } from "../../utils/common_bottom_button.tsx";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { methodPicture } from "./known_methods.ts";
import type { OrderPayment } from "./order_payment.ts";
import { typedAmount } from "./part_amount.ts";
import { showRefused } from "./payment_outcome.tsx";
import { openGateway } from "./roads/gateway.tsx";
import { clearBill } from "./why_not_now.ts";

export class PartialPaymentViewState {
  /**
   * Includes the sign in front, which `proceed` cuts off by position; whatever is stored here must
   * start with it.
   */
  text: string;
  readonly method: Payments;
  private readonly context: ViewContext;
  private readonly payment: OrderPayment;

  constructor(context: ViewContext, payment: OrderPayment, method: Payments) {
    this.context = context;
    this.payment = payment;
    this.method = method;
    // The field starts with all that is due: 1500 gives "৳1500.0".
    this.text = `৳${realText(payment.due)}`;
    observeState(this);
  }

  /**
   * Needs the text from before the change, so it has to run before `onTyped` overwrites it. The
   * view passes it on as a bare function, as it does `onTyped` and `change`, so `this` must stay
   * bound.
   */
  read(typed: string): string {
    return typedAmount(typed, this.text, this.payment.due);
  }

  onTyped(text: string): void {
    this.text = text;
  }

  /**
   * Every way out before the last line leaves the page open, so the customer can correct the
   * amount or try again.
   */
  async proceed(): Promise<void> {
    const { context, payment } = this;
    const enteredAmount = toNonNullDouble(this.text.slice(1));
    // A part is paid in whole taka. All that is due may have paisa, which would stay due.
    const amount = payment.due - enteredAmount < 0.01 ? undefined : Math.floor(enteredAmount);
    // A part below one taka is floored to 0 and refused: "৳0.75" of 1500. A whole bill of 0.50
    // passes, because then the entered amount is tested instead. The upper limit matters when the
    // amount due has sunk since the text was typed.
    if (!((amount ?? enteredAmount) > 0 && enteredAmount <= payment.due)) return toast.show("Please insert a valid amount");
    // Taken once, before the wait, so that clearing and the gateway work with the same
    // confirmation.
    const confirmed = payment.confirm(this.method);
    // An undefined amount stands for the whole bill.
    const reply = await context.whileLoading("Please wait...", () => clearBill(payment, confirmed, { amount }));
    if (!reply) return;
    if (!reply.ok) return showRefused(payment, reply.message);
    // The gateway gets a number in either case: 2512.5 when the whole of 2512.5 is paid, 2512 when
    // 2512.25 was typed.
    await openGateway(context, { payment, confirmed, cleared: reply.data, amount: amount ?? enteredAmount });
  }

  change(): void {
    this.context.close();
  }
}

/** How much of the bill is paid now. */
export const PartialPaymentView = observer(function PartialPaymentView({ payment, method }: { payment: OrderPayment; method: Payments }) {
  const state = useViewState((context) => new PartialPaymentViewState(context, payment, method));
  // A message of blanks becomes an empty text, and then the line below the name isn't drawn.
  const discount = method.discount_message?.trim();
  return (
    <Page
      appBar={CommonAppBar.getAppBar("Payment Amount")}
      bottom={<CommonBottomButton text="PROCEED" onTap={() => void state.proceed()} />}
      className="px-4"
    >
      <p className="flex justify-between gap-4 border-b border-line py-4">
        <span className="text-ink-soft">Total payable amount</span>
        <strong className="whitespace-nowrap">{taka(payment.due)}</strong>
      </p>
      <TypedInput
        aria-label="Amount you want to pay"
        className="mt-10 w-full text-center text-[32px]/[1.3] font-semibold outline-none"
        inputMode="decimal"
        autoFocus
        value={state.text}
        reads={state.read}
        onChanged={state.onTyped}
      />
      <p className="mb-10 text-center text-sm text-ink-faint" aria-hidden="true">
        Amount you want to pay
      </p>
      <div className="flex items-center justify-between">
        <h2 className="text-sm font-semibold">Selected payment option</h2>
        <Button
          kind="plain"
          size="medium"
          icon={<img src={editIcon} alt="" width={16} height={16} />}
          className="-mr-2"
          onTap={state.change}
        >
          Change
        </Button>
      </div>
      <div className="mt-1 flex items-center gap-3 rounded-xl border border-line p-3">
        <img src={methodPicture(method.asset)} alt="" className="size-10 object-contain" />
        <div className="min-w-0">
          <p className="text-sm font-medium">{method.name}</p>
          {discount && <p className="text-xs text-ink-muted">{discount}</p>}
        </div>
      </div>
    </Page>
  );
});
