import { observer } from "mobx-react-lite";
import { somethingChanged } from "toolkit/moments.ts";
import { Button } from "toolkit/ui/button.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { close, type Fate, fateOf, forget, hasMoved, type OpenMove, openMoves } from "../../money/open_moves.ts";
import { noAnswer, wordsOf } from "../../money/unanswered.tsx";

export class OpenMovesState implements ViewState {
  /** What the customer doesn't know the end of. */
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
    const open: typeof this.open = [];
    for (const move of await openMoves()) open.push({ move, fate: await fateOf(move) });
    // Some may have been closed meanwhile.
    const ids = (await openMoves()).map(({ id }) => id);
    const ended = this.ended.map(({ move }) => move.id);
    this.open = open.filter(({ move }) => ids.includes(move.id));
    if (this.ended.some(({ move }) => !ended.includes(move.id))) somethingChanged();
    this.isLooking = false;
  }

  get ended(): typeof this.open {
    return this.open.filter(({ fate }) => fate.is === "gone" || fate.is === "not gone");
  }

  /** The customer has read it, and wants to hear no more of it. */
  async close(): Promise<void> {
    const { open } = this;
    this.open = [];
    for (const { move, fate } of open) {
      if (fate.is === "gone") await hasMoved(move);
      else await (fate.is === "not gone" ? forget(move) : close(move));
    }
  }
}

const titles: Record<Fate["is"], string> = { gone: "Successful", "not gone": "Failed", "on its way": "On the way", unclear: noAnswer };

/** Payments whose end the customer hasn't heard yet. They stay until "Close": a message that goes by itself could be missed. */
export const OpenMovesNote = observer(function OpenMovesNote() {
  const state = useViewState((context) => new OpenMovesState(context));
  if (!state.open.length) return null;
  const [first, ...others] = new Set(state.open.map(({ fate }) => titles[fate.is]));
  return (
    <Card title={others.length ? "Earlier payments" : first}>
      {state.open.map(({ move, fate }) => (
        <p key={move.id} className="mb-2 text-sm">
          {wordsOf(move, fate)}
        </p>
      ))}
      <div className="flex gap-3 *:flex-1">
        {state.ended.length < state.open.length && (
          <Button kind="outlined" size="small" busy={state.isLooking} onTap={() => void state.look()}>
            Check again
          </Button>
        )}
        <Button kind="outlined" size="small" onTap={() => void state.close()}>
          Close
        </Button>
      </div>
    </Card>
  );
});
