import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";
import { IconButton } from "./ui/icon_button.tsx";
import { CloseIcon } from "./ui/icons.tsx";

interface Message {
  id: number;
  text: string;
  background?: string;
  /** Drawn as a white card with a sign of danger, which can be closed. */
  isAlarm?: boolean;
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

  show(text: string, { milliseconds = 2000, ...look }: Pick<Message, "background" | "isAlarm"> & { milliseconds?: number } = {}): void {
    clearTimeout(this.timer);
    this.current = { id: ++lastId, text, ...look };
    this.timer = setTimeout(this.dismiss, milliseconds);
  }

  dismiss(): void {
    clearTimeout(this.timer);
    this.current = undefined;
  }
}

/** A dark pill over whatever is shown. Takes no taps. */
export const toast = new MessageLine();

/** A bar for what went wrong. */
export const snackBar = new MessageLine();

export function tellOffline(): void {
  toast.dismiss();
  toast.show("Internet Connection Unavailable");
}

/** They lie above the place of a page's main button, with or without tabs below it. */
export const MessagesView = observer(function MessagesView() {
  return (
    <div className="pb-safe pointer-events-none absolute inset-0 z-[1000] flex flex-col justify-end" aria-live="polite">
      <div className="mb-32 space-y-2 px-4">
        {toast.current && (
          <p
            key={toast.current.id}
            role="status"
            data-message
            className={`mx-auto w-fit max-w-[92%] rounded-3xl bg-neutral-800/90 px-5 py-2.5 text-center text-white ${toast.current.background ? "text-base" : "text-sm"}`}
            style={{ background: toast.current.background }}
          >
            {toast.current.text}
          </p>
        )}
        {snackBar.current && <Bar key={snackBar.current.id} {...snackBar.current} />}
      </div>
    </div>
  );
});

function Bar({ text, background = "#323232", isAlarm }: Message) {
  if (!isAlarm) {
    return (
      <p role="alert" data-message className="rounded-xl px-4 py-3.5 text-sm text-white shadow-lg" style={{ background }}>
        {text}
      </p>
    );
  }
  return (
    <div role="alert" data-message className="flex min-h-17 items-stretch gap-3 overflow-hidden rounded-2xl bg-white text-sm shadow-lg ring-1 ring-line">
      <span aria-hidden className="flex w-12 shrink-0 items-center justify-center bg-danger text-2xl font-bold text-white">
        !
      </span>
      <p className="flex-1 self-center py-2">{text}</p>
      <IconButton label="Close message" className="pointer-events-auto self-center" onTap={snackBar.dismiss}>
        <CloseIcon size={18} />
      </IconButton>
    </div>
  );
}
