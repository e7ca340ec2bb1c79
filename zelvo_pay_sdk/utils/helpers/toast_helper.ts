import { snackBar, toast } from "toolkit/messages.tsx";

/** Short messages that need no answer. */
export class ZPayToastHelper {
  static showError(text: string): void {
    snackBar.show(text, { isAlarm: true, milliseconds: 5000 });
  }

  static showSuccessToast(text: string): void {
    toast.show(text, { background: "#01D64F" });
  }

  static showMessage(text: string): void {
    toast.show(text);
  }
}
