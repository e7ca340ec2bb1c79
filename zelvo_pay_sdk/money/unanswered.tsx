import { wait } from "toolkit/clock.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../global_widget/bottom_sheet_loader.tsx";
import { ZPayDateTimeUtils } from "../utils/datetime_utils.ts";
import { type Fate, fateOf, forget, hasMoved, inWords, type OpenMove, openMovesLike, type Purpose } from "./open_moves.ts";

const looking = <BottomSheetLoader title="Please Wait" message="Looking into your history..." />;
export const noAnswer = "No answer so far";

/** The loader lets nothing through, so it doesn't wait for ever. */
const mostMs = 15_000;
const askFate = (journey: ViewContext, move: OpenMove) =>
  journey.whileLoading(looking, () => Promise.race([fateOf(move), wait(mostMs).then((): Fate => ({ is: "unclear" }))]));

export const unclearWords = (purpose: Purpose) => `We don't know yet whether your ${inWords(purpose)} went through.`;

/** What is known of it, as a sentence. */
export function wordsOf(move: OpenMove, fate: Fate): string {
  const payment = `Your ${inWords(move)}`;
  if (fate.is === "not gone") return `${payment} didn't go through. No money has moved.`;
  if (fate.is === "on its way") return `${payment} is on its way.`;
  if (fate.is !== "gone") return unclearWords(move);
  const moment = ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(fate.lines[0]!.createdAt);
  return `${payment} went through${moment && `: ${moment}`}.`;
}

/**
 * For money that was asked to move, and no answer came. Gives true when it has moved or is about to, false when it
 * hasn't and may be sent again, and nothing when the customer doesn't want to wait for that.
 */
export async function tellWhatBecameOf(journey: ViewContext, move: OpenMove): Promise<boolean | undefined> {
  for (;;) {
    const fate = await askFate(journey, move);
    if (fate.is === "gone") {
      await hasMoved(move);
      await CustomAlertPopUp.successAlert(wordsOf(move, fate), { mustAnswer: true });
      return true;
    }
    if (fate.is === "on its way") {
      await CustomAlertPopUp.showSuccessPopUp();
      return true;
    }
    if (fate.is === "not gone") {
      await forget(move);
      await CustomAlertPopUp.errorAlert(wordsOf(move, fate));
      return false;
    }
    const message = `${unclearWords(move)} Please don't pay again before you know.`;
    const again = await CustomAlertPopUp.ask({ title: noAnswer, message, button: "Check again", cancel: "Close" });
    if (!again) return undefined;
  }
}

/** Before money moves: true unless the same was asked for before, may have gone, and the customer doesn't want it twice. */
export async function mayMoveAgain(journey: ViewContext, purpose: Purpose): Promise<boolean> {
  for (const move of await openMovesLike(purpose)) {
    for (;;) {
      const fate = await askFate(journey, move);
      if (fate.is === "not gone") break;
      if (fate.is === "gone") await hasMoved(move);
      const message = wordsOf(move, fate);
      const payAgain = await CustomAlertPopUp.choose({
        title: "Pay once more?",
        message: `${message} Do you want to pay the same once more?`,
        button: fate.is === "gone" ? "Not now" : "Check again",
        cancel: "Pay once more",
      });
      if (payAgain === false) break;
      if (payAgain === undefined || fate.is === "gone") return false;
    }
    await forget(move);
  }
  return true;
}
