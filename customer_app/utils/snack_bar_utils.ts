/*
 * Shows an error text on a danger-coloured snack bar for four seconds.
 */
import { snackBar } from "toolkit/messages.tsx";

export class SnackBarUtils {
  static showError(text: string): void {
    snackBar.show(text, { background: "var(--color-danger)", milliseconds: 4000 });
  }
}
