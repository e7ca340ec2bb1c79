import type { ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../global_widget/bottom_sheet_loader.tsx";

/**
 * Reads what the next step can't do without. When no answer comes, `problem` says so and the customer may have it read
 * again; gives nothing to those who don't want to.
 */
export async function readUntilKnown<T>(context: ViewContext, read: () => Promise<T | undefined>, problem: string): Promise<T | undefined> {
  const answer = await context.whileReading(<BottomSheetLoader title="Please Wait" />, read);
  if (answer !== undefined) return answer;
  const wantsIt = await CustomAlertPopUp.ask({ title: "No answer", message: problem, button: "Try Again", cancel: "Cancel" });
  return wantsIt ? readUntilKnown(context, read, problem) : undefined;
}
