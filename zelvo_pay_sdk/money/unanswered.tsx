import { wait } from "toolkit/clock.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../global_widget/bottom_sheet_loader.tsx";
import { ZPayDateTimeUtils } from "../utils/datetime_utils.ts";
import { close, type Fate, fateOf, forget, hasMoved, inWords, type OpenMove, openMovesLike, type Purpose } from "./open_moves.ts";

const looking = <BottomSheetLoader title="Please Wait" message="Looking into your history..." />;
export const noAnswer = "No answer so far";

/** The loader lets nothing through, so it doesn't wait for ever: gives nothing then. */
const mostMs = 15_000;
export const lookUp = <T,>(journey: ViewContext, look: () => Promise<T>): Promise<T | void> =>
  journey.whileLoading(looking, () => Promise.race([look(), wait(mostMs)]));
const askFate = async (journey: ViewContext, move: OpenMove): Promise<Fate> =>
  (await lookUp(journey, () => fateOf(move))) ?? { is: "unclear" };

/** What is known of it, as a sentence. */
export function wordsOf(move: OpenMove, { is, lines }: Fate): string {
  const payment = `our ${inWords(move)}`;
  const [line] = lines ?? [];
  const moment = line && ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(line.createdAt);
  if (is === "gone") return `Y${payment} went through${moment && `: ${moment}`}.`;
  if (is === "not gone") return `Y${payment} didn't go through. No money has moved.`;
  if (is === "on its way") return `Y${payment} is on its way.`;
  const hint = moment ? ` Your history has one like it: ${moment}.` : lines ? " Your history doesn't have it so far." : "";
  return `We don't know yet whether y${payment} went through.${hint}`;
}

/**
 * For money that was asked to move, and no answer came. Gives true when it has moved or is about to, false when it
 * hasn't and may be sent again, and nothing when the customer doesn't want to wait for that. Who has left the page of a
 * gateway knows whether they paid there.
 */
export async function tellWhatBecameOf(journey: ViewContext, move: OpenMove, { hasLeftGateway = false } = {}): Promise<boolean | undefined> {
  for (;;) {
    const fate = await askFate(journey, move);
    const words = wordsOf(move, fate);
    if (fate.is === "gone") {
      await hasMoved(move, fate.lines![0]);
      await CustomAlertPopUp.successAlert(words, { mustAnswer: true });
      return true;
    }
    if (fate.is === "on its way") {
      await CustomAlertPopUp.showSuccessPopUp();
      return true;
    }
    if (fate.is === "not gone") {
      await forget(move);
      await CustomAlertPopUp.errorAlert(words);
      return false;
    }
    const again = await CustomAlertPopUp.choose({
      title: noAnswer,
      message: `${words} Please don't pay again before you know.`,
      button: "Check again",
      cancel: hasLeftGateway ? "I haven't paid" : "Close",
    });
    if (again) continue;
    if (!hasLeftGateway || again === undefined) return undefined;
    await forget(move);
    return false;
  }
}

/** Before money moves: true unless the same was asked for before, may have gone, and the customer doesn't want it twice. */
export async function mayMoveAgain(journey: ViewContext, purpose: Purpose): Promise<boolean> {
  for (const move of await openMovesLike(purpose)) {
    for (;;) {
      const fate = await askFate(journey, move);
      if (fate.is === "not gone") {
        await forget(move);
        break;
      }
      const isKnown = fate.is === "gone";
      if (isKnown) await hasMoved(move, fate.lines![0]);
      const payAgain = await payOnceMore(wordsOf(move, fate), isKnown ? "Not now" : "Check again");
      if (payAgain === undefined || (isKnown && !payAgain)) return false;
      if (!payAgain) continue;
      if (!isKnown) await close(move);
      break;
    }
  }
  return true;
}

/** False for the button, nothing when the customer turns away from the question. */
export async function payOnceMore(words: string, button: string): Promise<boolean | undefined> {
  const message = `${words} Do you want to pay the same once more?`;
  const answer = await CustomAlertPopUp.choose({ title: "Pay once more?", message, button, cancel: "Pay once more" });
  return answer === undefined ? undefined : !answer;
}
