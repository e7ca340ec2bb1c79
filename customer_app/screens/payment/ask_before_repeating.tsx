import type { ReactNode } from "react";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import type { ViewContext } from "toolkit/view_state.ts";

interface Doubt {
  title: string;
  message: ReactNode;
  /** What the customer says to have it done again. */
  repeatText: string;
}

/** For what may be done already: only the customer's word lets it be done again. Nothing when they turn away. */
export async function askBeforeRepeating(context: ViewContext, { title, message, repeatText }: Doubt): Promise<"check" | "repeat" | undefined> {
  const sheet = (
    <MessageSheet
      final
      title={title}
      message={message}
      buttonText="Check again"
      action={(close) => close("check")}
      bottomButtonText={repeatText}
      onTapBottomButton={(close) => close("repeat")}
    />
  );
  return (await context.show("sheet", sheet)) as "check" | "repeat" | undefined;
}
