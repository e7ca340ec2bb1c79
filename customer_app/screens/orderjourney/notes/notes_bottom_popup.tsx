import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { type Note, NotesView } from "./notes_view.tsx";

export class NotesBottomPopup {
  /** Shows the terms and waits until the customer has closed them. */
  static async showNotesBottomSheet(notes: Note[]): Promise<void> {
    await NavigationUtil.navigatorKey.show("sheet", <NotesView notes={notes} />);
  }
}
