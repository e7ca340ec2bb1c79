import { snackBar } from "toolkit/messages.tsx";

export class SnackBarUtils {
  static showError(text: string): void {
    snackBar.show(text, { background: "#F44336", milliseconds: 4000 });
  }
}
