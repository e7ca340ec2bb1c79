import { finish, type Stand, standSoon, waive } from "toolkit/unfinished.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../global_widget/bottom_sheet_loader.tsx";
import { asKnownNow, awaited, foundJustNow, isLike, note, type OpenMove, type Purpose, wordsOf } from "./open_moves.ts";

const looking = <BottomSheetLoader title="Please Wait" message="Looking into your history..." />;
export const noAnswer = "No answer so far";

const lookUp = (journey: ViewContext, move: OpenMove): Promise<Stand> => journey.whileLoading(looking, () => standSoon(move));

/** What the customer knows of it in the end. "unclear" when they don't want to wait until somebody knows. */
type Told = { is: "gone" | "on its way" | "not gone" | "unclear"; goOn?: () => void };

/**
 * For money that was asked to move, and no answer came. Who was at a gateway's page knows whether they paid there.
 */
export async function tellWhatBecameOf(journey: ViewContext, move: OpenMove, { wasAtGateway = false } = {}): Promise<Told> {
  for (;;) {
    const { is, news } = await lookUp(journey, move);
    if (is === "done") {
      await CustomAlertPopUp.successAlert(news!.message, { mustAnswer: true });
      await finish(move);
      return { is: "gone", goOn: news!.toDo?.go };
    }
    if (is === "not done") {
      await CustomAlertPopUp.errorAlert(news!.message);
      await finish(move);
      return { is: "not gone" };
    }
    if (news) {
      await CustomAlertPopUp.errorAlert(news.message);
      return { is: "unclear" };
    }
    const known = asKnownNow(move);
    if (known.seen?.is === "on its way") {
      await CustomAlertPopUp.showSuccessPopUp();
      await note(move, { heard: "pending" });
      return { is: "on its way" };
    }
    const again = await CustomAlertPopUp.choose({
      title: noAnswer,
      message: `${wordsOf(known)} Please don't pay again before you know.`,
      button: "Check again",
      cancel: wasAtGateway ? "I haven't paid" : "Close",
      neither: wasAtGateway ? "Close" : undefined,
    });
    if (again) continue;
    if (!wasAtGateway || again === undefined) return { is: "unclear" };
    await finish(move);
    return { is: "not gone" };
  }
}

/** Before money moves: true unless the same was asked for before, may have gone, and the customer doesn't want it twice. */
export async function mayMoveAgain(journey: ViewContext, purpose: Purpose): Promise<boolean> {
  for (const move of await awaited()) if (isLike(purpose, move) && !(await mayMoveBeside(journey, move))) return false;
  for (const found of await foundJustNow()) {
    if (!isLike(purpose, found.begun)) continue;
    if ((await askWhetherToPayAgain(found.news!.message, { isKnown: true })) !== "pay again") return false;
    found.isRead = true;
  }
  return true;
}

async function mayMoveBeside(journey: ViewContext, move: OpenMove): Promise<boolean> {
  for (let hasAsked = false; ; hasAsked = true) {
    const { is, news } = await lookUp(journey, move);
    if (is === "not done") {
      // Who has been asked hears the end before anything else moves.
      if (hasAsked) await CustomAlertPopUp.errorAlert(news!.message);
      await finish(move);
      return !hasAsked;
    }
    const isKnown = is === "done";
    if (news && !isKnown) {
      await CustomAlertPopUp.errorAlert(news.message);
      return false;
    }
    // The application takes along the one that has been paid.
    const wish = isKnown && move.isCardFee ? "pay again" : await askWhetherToPayAgain(isKnown ? news!.message : wordsOf(asKnownNow(move)), { isKnown });
    if (wish === "check again") continue;
    if (isKnown) await finish(move);
    else if (wish === "pay again") await waive(move);
    return wish === "pay again";
  }
}

/** Only what isn't known can be checked again. */
async function askWhetherToPayAgain(words: string, { isKnown }: { isKnown: boolean }): Promise<"pay again" | "check again" | "don't pay"> {
  const message = `${words} Do you want to pay the same once more?`;
  const button = isKnown ? "Not now" : "Check again";
  const answer = await CustomAlertPopUp.choose({ title: "Pay once more?", message, button, cancel: "Pay once more", final: true });
  if (answer === false) return "pay again";
  return answer && !isKnown ? "check again" : "don't pay";
}
