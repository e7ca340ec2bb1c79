import { isUnknown, mayBeDone } from "toolkit/answer.ts";
import { undisturbed } from "toolkit/unfinished.ts";
import type { ViewContext } from "toolkit/view_state.ts";
import type { Reply } from "../repository/reply.ts";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { CommonModalBottomSheetUtils } from "./common_modal_bottom_sheet_utils.tsx";

/**
 * Makes something by a call that may be repeated (`makeOnce`), until it is known whether it was made. The screen can't be
 * left meanwhile. Gives nothing when the customer doesn't want to wait for an end: what is shown may be old then. `doubt`
 * goes on after "We don’t know yet whether".
 */
export const untilKnown = <T,>(context: ViewContext, doubt: string, make: () => Promise<Reply<T>>): Promise<Reply<T> | undefined> =>
  undisturbed(() => askUntilKnown(context, doubt, make), context);

async function askUntilKnown<T>(context: ViewContext, doubt: string, make: () => Promise<Reply<T>>): Promise<Reply<T> | undefined> {
  for (;;) {
    const reply = await context.whileLoading("Please wait...", make);
    if (reply.ok || !mayBeDone(reply)) return reply;
    const answer = await CommonModalBottomSheetUtils.showDialogue({
      final: true,
      title: "No answer yet",
      message: `We don’t know yet whether ${doubt}. If it wasn’t, checking again tries once more.`,
      buttonText: "Check again",
      action: (close) => close("check"),
      bottomButtonText: "Do it again anyway",
      onTapBottomButton: (close) => close("again"),
    });
    if (!answer) return undefined;
    if (answer === "again") await reply.makeAnyway?.();
  }
}

/** Says that something couldn't be loaded. True: the customer wants another try. */
export async function offerAnotherTry(title: string, message: string): Promise<boolean> {
  const answer = await CommonModalBottomSheetUtils.showDialogue({
    title,
    message,
    buttonText: "Try Again",
    action: (close) => close(true),
  });
  return answer === true;
}

/**
 * Asks until there is an answer, or the customer gives up or goes elsewhere: the reply is unknown then, and nothing is
 * left to say.
 */
export async function untilAnswered<T>(title: string, message: string, ask: () => Promise<Reply<T>>): Promise<Reply<T>> {
  const screen = NavigationUtil.shownScreen;
  for (;;) {
    const reply = await ask();
    if (!isUnknown(reply) || NavigationUtil.shownScreen !== screen || !(await offerAnotherTry(title, message))) return reply;
  }
}

/** For offers: an order can do without them, but only if the customer says so. */
export async function askAboutMissingOffers(): Promise<"again" | "without" | undefined> {
  const answer = await CommonModalBottomSheetUtils.showDialogue({
    title: "Offers couldn’t be loaded",
    message: "You may pay more than you need to. Try again before you order.",
    buttonText: "Try Again",
    action: (close) => close("again"),
    bottomButtonText: "Continue without offers",
    onTapBottomButton: (close) => close("without"),
  });
  return answer as "again" | "without" | undefined;
}
