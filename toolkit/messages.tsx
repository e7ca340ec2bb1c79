import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";

interface Message {
  id: number;
  text: string;
  background?: string;
}

/** Counted for all lines together: React leaves one of two neighbours with the same key on the screen for good. */
let lastId = 0;

/** One short text at a time at the foot of the screen; a new one takes the place of the old. */
class MessageLine {
  current: Message | undefined = undefined;
  private timer: ReturnType<typeof setTimeout> | undefined = undefined;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  show(text: string, { background, milliseconds = 2000 }: { background?: string; milliseconds?: number } = {}): void {
    clearTimeout(this.timer);
    this.current = { id: ++lastId, text, background };
    this.timer = setTimeout(this.dismiss, milliseconds);
  }

  dismiss(): void {
    clearTimeout(this.timer);
    this.current = undefined;
  }
}

/** A dark pill over whatever is shown. Takes no taps. */
export const toast = new MessageLine();

/** A bar along the lower edge, 4 seconds long. */
export const snackBar = new MessageLine();

export function tellOffline(): void {
  toast.dismiss();
  toast.show("Internet Connection Unavailable");
}

export const MessagesView = observer(function MessagesView() {
  return (
    <div className="pb-safe pointer-events-none absolute inset-0 z-[1000] flex flex-col justify-end" aria-live="polite">
      {toast.current && (
        <p
          key={toast.current.id}
          role="status"
          data-message
          className={`mx-auto mb-20 max-w-[85%] rounded-3xl bg-neutral-800/90 px-5 py-2.5 text-center text-white ${toast.current.background ? "text-base" : "text-sm"}`}
          style={{ background: toast.current.background }}
        >
          {toast.current.text}
        </p>
      )}
      {snackBar.current && (
        <p
          key={snackBar.current.id}
          role="alert"
          data-message
          className="w-full px-4 py-3.5 text-sm text-white"
          style={{ background: snackBar.current.background ?? "#323232" }}
        >
          {snackBar.current.text}
        </p>
      )}
    </div>
  );
});
