import type { ReactNode } from "react";
import { type Message, MessageSheet } from "toolkit/ui/message_sheet.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";

/** The app's standard sheets. Both give what the sheet is closed with: nothing when it is dismissed. */
export class CommonModalBottomSheetUtils {
  static showDialogue(message: Message): Promise<unknown> {
    return NavigationUtil.navigatorKey.show("sheet", <MessageSheet {...message} />);
  }

  static showCustomViewDialogue(view: ReactNode): Promise<unknown> {
    return NavigationUtil.navigatorKey.show("sheet", <SheetFrame>{view}</SheetFrame>);
  }
}
