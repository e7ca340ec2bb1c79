import { soon } from "toolkit/ask_again.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../global_widget/bottom_sheet_loader.tsx";
import { ZPayDateTimeUtils } from "../utils/datetime_utils.ts";
import { close, type Fate, fateOf, forget, hasMoved, inWords, type OpenMove, openMovesLike, type Purpose } from "./open_moves.ts";

const looking = <BottomSheetLoader title="Please Wait" message="Looking into your history..." />;
export const noAnswer = "No answer so far";

/** Gives nothing when it takes too long. */
export const lookUp = <T,>(journey: ViewContext, look: () => Promise<T>): Promise<T | undefined> =>
  journey.whileLoading(looking, () => soon(look()));
const askFate = async (journey: ViewContext, move: OpenMove): Promise<Fate> =>
  (await lookUp(journey, () => fateOf(move))) ?? { is: "unclear" };

/** What is known of it, as a sentence. */
export function wordsOf(move: OpenMove, { is, lines }: Fate): string {
  const payment = `our ${inWords(move)}`;
  const [line] = lines ?? [];
  const moment = line && ZPayDateTimeUtils.convertAny_DateTime_To_31_Jan_2000_And_11_18_AM(line.createdAt);
  if (is === "gone") return [`Y${payment} went through${moment && `: ${moment}`}.`, move.whenPaid].filter(Boolean).join(" ");
  if (is === "not gone") return `Y${payment} didn't go through. No money has moved.`;
  if (is === "on its way") return `Y${payment} is on its way.`;
  const hint = moment ? ` Your history has one like it: ${moment}.` : lines ? " Your history doesn't have it so far." : "";
  return `We don't know yet whether y${payment} went through.${hint}`;
}

/**
 * For money that was asked to move, and no answer came. Gives what the customer knows of it in the end: "unclear" when they
 * don't want to wait until somebody knows. Who was at a gateway's page knows whether they paid there.
 */
export async function tellWhatBecameOf(journey: ViewContext, move: OpenMove, { wasAtGateway = false } = {}): Promise<Fate["is"]> {
  for (;;) {
    const fate = await askFate(journey, move);
    const words = wordsOf(move, fate);
    if (fate.is === "gone") {
      await hasMoved(move, fate.lines![0]);
      await CustomAlertPopUp.successAlert(words, { mustAnswer: true });
      return fate.is;
    }
    if (fate.is === "on its way") {
      await CustomAlertPopUp.showSuccessPopUp();
      return fate.is;
    }
    if (fate.is === "not gone") {
      await forget(move);
      await CustomAlertPopUp.errorAlert(words);
      return fate.is;
    }
    const again = await CustomAlertPopUp.choose({
      title: noAnswer,
      message: `${words} Please don't pay again before you know.`,
      button: "Check again",
      cancel: wasAtGateway ? "I haven't paid" : "Close",
      neither: wasAtGateway ? "Close" : undefined,
    });
    if (again) continue;
    if (!wasAtGateway || again === undefined) return "unclear";
    await forget(move);
    return "not gone";
  }
}

/** Before money moves: true unless the same was asked for before, may have gone, and the customer doesn't want it twice. */
export async function mayMoveAgain(journey: ViewContext, purpose: Purpose): Promise<boolean> {
  for (const move of await openMovesLike(purpose)) if (!(await mayMoveBeside(journey, move))) return false;
  return true;
}

async function mayMoveBeside(journey: ViewContext, move: OpenMove): Promise<boolean> {
  for (let hasAsked = false; ; hasAsked = true) {
    const fate = await askFate(journey, move);
    const words = wordsOf(move, fate);
    if (fate.is === "not gone") {
      await forget(move);
      // Who has been asked hears the end before anything else moves.
      if (hasAsked) await CustomAlertPopUp.errorAlert(words);
      return !hasAsked;
    }
    const isKnown = fate.is === "gone";
    if (isKnown) await hasMoved(move, fate.lines![0]);
    const wish = await askWhetherToPayAgain(words, { isKnown });
    if (wish === "check again") continue;
    if (wish === "pay again" && !isKnown) await close(move);
    return wish === "pay again";
  }
}

/** Only what isn't known can be checked again. */
export async function askWhetherToPayAgain(words: string, { isKnown = false } = {}): Promise<"pay again" | "check again" | "don't pay"> {
  const message = `${words} Do you want to pay the same once more?`;
  const button = isKnown ? "Not now" : "Check again";
  const answer = await CustomAlertPopUp.choose({ title: "Pay once more?", message, button, cancel: "Pay once more" });
  if (answer === false) return "pay again";
  return answer && !isKnown ? "check again" : "don't pay";
}
