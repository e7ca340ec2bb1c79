import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { close, type Fate, fateOf, forget, hasMoved, type OpenMove, openMoves, openOrderMoves } from "../../money/open_moves.ts";
import { noAnswer, wordsOf } from "../../money/unanswered.tsx";
import { refreshAfterPayment } from "../../money/refresh_after_payment.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { hasPaidOrder } from "../merchant_payment/order_money.ts";

export class OpenMovesState implements ViewState {
  /** Looked for, and still without an end. */
  open: { move: OpenMove; fate: Fate }[] = [];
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
    for (const move of await openOrderMoves()) await hasPaidOrder(move);
    const open: typeof this.open = [];
    for (const move of await openMoves()) {
      const fate = await fateOf(move);
      if (fate.is === "gone" || fate.is === "not gone") await this.tellEnd(move, fate);
      else open.push({ move, fate });
    }
    // Some may have been closed meanwhile.
    const ids = (await openMoves()).map(({ id }) => id);
    this.open = open.filter(({ move }) => ids.includes(move.id));
    this.isLooking = false;
  }

  private async tellEnd(move: OpenMove, fate: Fate): Promise<void> {
    await (fate.is === "gone" ? hasMoved(move, fate.lines![0]) : forget(move));
    ZPayToastHelper.showMessage(wordsOf(move, fate));
    refreshAfterPayment();
  }

  /** The customer has read it, and wants to hear no more of it. */
  async close(): Promise<void> {
    const { open } = this;
    this.open = [];
    for (const { move } of open) await close(move);
  }
}

/** Payments that have no end so far. */
export const OpenMovesNote = observer(function OpenMovesNote() {
  const state = useViewState((context) => new OpenMovesState(context));
  if (!state.open.length) return null;
  const areOnTheirWay = state.open.every(({ fate }) => fate.is === "on its way");
  return (
    <Card title={areOnTheirWay ? "On the way" : noAnswer}>
      {state.open.map(({ move, fate }) => (
        <p key={move.id} className="mb-2 text-sm">
          {wordsOf(move, fate)}
        </p>
      ))}
      <div className="flex gap-3 *:flex-1">
        <Button kind="outlined" size="small" busy={state.isLooking} onTap={() => void state.look()}>
          Check again
        </Button>
        <Button kind="outlined" size="small" onTap={() => void state.close()}>
          Close
        </Button>
      </div>
    </Card>
  );
});
