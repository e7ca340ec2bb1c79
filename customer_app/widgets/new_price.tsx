import { taka } from "toolkit/amounts.ts";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import type { ViewContext } from "toolkit/view_state.ts";

interface NewPrice {
  shown: number;
  now: number;
  /** A sentence on what has changed, where more than the price has. */
  reason?: string;
}

/** An order costs something else than the customer was shown. True: they want it at the new price. */
export async function takesNewPrice(context: ViewContext, { shown, now, reason = "" }: NewPrice): Promise<boolean> {
  const sheet = (
    <MessageSheet
      final
      title={now > shown ? "The price has gone up" : "The price has gone down"}
      message={`${reason} Your order costs ${taka(now)} now. It was ${taka(shown)} when you last saw it.`.trim()}
      buttonText={`Continue with ${taka(now)}`}
      action={(close) => close(true)}
      bottomButtonText="Not now"
      onTapBottomButton={(close) => close()}
    />
  );
  return (await context.show("sheet", sheet)) === true;
}
