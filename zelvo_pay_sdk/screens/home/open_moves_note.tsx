import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { fateOf, forget, hasMoved, looseMoves, type OpenMove, openMoves } from "../../money/open_moves.ts";
import { unclearWords, wordsOf } from "../../money/unanswered.tsx";
import { refreshAfterPayment } from "../../money/refresh_after_payment.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { hasPaidOrder } from "../merchant_payment/order_money.ts";

class OpenMovesState implements ViewState {
  /** Looked for, and still unclear. */
  unclear: OpenMove[] = [];
  isLooking = false;

  constructor(context: ViewContext) {
    context.watchTop((onTop) => onTop && void this.look());
    observeState(this);
  }

  initState(): void {
    void this.look();
  }

  async look(): Promise<void> {
    if (this.isLooking) return;
    this.isLooking = true;
    for (const move of await openMoves()) if (move.order) await hasPaidOrder(move);
    const unclear: OpenMove[] = [];
    for (const move of await looseMoves()) if (!(await this.settle(move))) unclear.push(move);
    this.unclear = unclear;
    this.isLooking = false;
  }

  /** True when the end is known. The customer has been told then. */
  private async settle(move: OpenMove): Promise<boolean> {
    const fate = await fateOf(move);
    if (fate.is !== "gone" && fate.is !== "not gone") return false;
    await (fate.is === "gone" ? hasMoved(move) : forget(move));
    ZPayToastHelper.showMessage(wordsOf(move, fate));
    refreshAfterPayment();
    return true;
  }
}

/** Payments that nobody has answered for so far. */
export const OpenMovesNote = observer(function OpenMovesNote() {
  const state = useViewState((context) => new OpenMovesState(context));
  if (!state.unclear.length) return null;
  return (
    <Card title="No answer so far">
      {state.unclear.map((move) => (
        <p key={move.id} className="mb-2 text-sm">
          {unclearWords(move)}
        </p>
      ))}
      <Button kind="outlined" size="small" busy={state.isLooking} onTap={() => void state.look()}>
        Check again
      </Button>
    </Card>
  );
});
