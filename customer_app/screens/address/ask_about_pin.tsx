import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import type { ViewContext } from "toolkit/view_state.ts";

/**
 * The pin decides where somebody comes, and words never move it. Where they name something that the map doesn't know there, only
 * the customer can say whether the pin is meant. Without such words, the question is about a pin that lies where the phone only
 * roughly is. Nothing when they turn away.
 */
export async function askAboutPin(
  context: ViewContext,
  address: string | null | undefined,
  written?: string,
): Promise<"right" | "move" | undefined> {
  const roughly = `${address ? `It is at ${address}, but your` : "Your"} phone knows only roughly where you are.`;
  const doubt = written === undefined ? roughly : `It is at ${address}, and you wrote “${written.trim()}”.`;
  const sheet = (
    <MessageSheet
      final
      title="Is the pin in the right place?"
      message={`${doubt} We go by the pin.`}
      buttonText="Yes, it is"
      action={(close) => close("right")}
      bottomButtonText="Move the pin"
      onTapBottomButton={(close) => close("move")}
    />
  );
  return (await context.show("sheet", sheet)) as "right" | "move" | undefined;
}
