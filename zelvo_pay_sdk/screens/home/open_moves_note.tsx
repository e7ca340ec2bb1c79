/*
 * Lists the payments of the current source wallet whose end is still awaited, and lets the
 * customer check on them or put the note away. Without such payments it draws nothing.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "toolkit/ui/button.tsx";
import { carryOn, waive } from "toolkit/unfinished.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { Card } from "../../global_widget/card.tsx";
import { awaitedNow, wordsOf } from "../../money/open_moves.ts";

/** Money that is on its way, or that nobody knows the end of. The end itself is told wherever the customer is. */
export const OpenMovesNote = observer(function OpenMovesNote() {
  const [isLooking, setIsLooking] = useState(false);
  // Taken anew on each render, so a payment that is settled or waived drops out, and the card goes
  // with the last one.
  const open = awaitedNow(find(ZPayGlobalController).sourceWallet);
  if (!open.length) return null;
  const look = async () => {
    setIsLooking(true);
    await carryOn();
    setIsLooking(false);
  };
  // "Close" waives each payment listed in this render, not just one of them. "Check again" only
  // shows itself busy while carryOn runs.
  return (
    <Card title="Earlier payments">
      {open.map((move) => (
        <p key={move.id} className="mb-2 text-sm">
          {wordsOf(move)}
        </p>
      ))}
      <div className="flex gap-3 *:flex-1">
        <Button kind="outlined" size="small" busy={isLooking} onTap={() => void look()}>
          Check again
        </Button>
        <Button kind="outlined" size="small" onTap={() => open.forEach((move) => void waive(move))}>
          Close
        </Button>
      </div>
    </Card>
  );
});
