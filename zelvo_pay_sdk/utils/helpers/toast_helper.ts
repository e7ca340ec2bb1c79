import { snackBar, toast } from "toolkit/messages.tsx";
import { ZelvoPay } from "../../zelvo_pay.ts";

/** Short messages that need no answer. */
export class ZPayToastHelper {
  static showError(text: string): void {
    if (!ZelvoPay.login?.isSaid(text)) snackBar.show(text, { isAlarm: true, milliseconds: 5000 });
  }

  static showSuccessToast(text: string): void {
    toast.show(text, { background: "#01D64F" });
  }

  static showMessage(text: string): void {
    toast.show(text);
  }
}
