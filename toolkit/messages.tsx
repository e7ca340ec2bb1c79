import { makeAutoObservable, reaction } from "mobx";
import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import { coveredBy, freePlace, thingsInTheWay } from "./message_place.ts";
import type { Navigator } from "./navigator.ts";
import { textOn } from "./ui/contrast.ts";
import { IconButton } from "./ui/icon_button.tsx";
import { CloseIcon } from "./ui/icons.tsx";

interface Look {
  background?: string;
  /** Drawn as a white card with a sign of danger, which can be closed. */
  isAlarm?: boolean;
}

interface Message extends Look {
  id: number;
  kind: "toast" | "snackBar";
  text: string;
  shownAt: number;
}

/** One short text at a time, whoever shows it: a new one takes the place of the old. */
class Messages {
  current: Message | undefined = undefined;
  private lastId = 0;
  private timer: ReturnType<typeof setTimeout> | undefined = undefined;
  private lastTap = 0;

  constructor() {
    makeAutoObservable(this, {}, { autoBind: true });
  }

  /** An empty text says nothing: what is shown stays. */
  show(kind: Message["kind"], text: string, milliseconds: number, look: Look): void {
    if (!text.trim()) return;
    clearTimeout(this.timer);
    this.current = { id: ++this.lastId, kind, text, shownAt: performance.now(), ...look };
    this.timer = setTimeout(this.dismiss, milliseconds);
  }

  dismiss(): void {
    clearTimeout(this.timer);
    this.current = undefined;
  }

  tapped(): void {
    this.lastTap = performance.now();
  }

  /** What led elsewhere. A message that came after the tap tells of what it did, and goes along. */
  leaveBehind(wentBackAt = 0): void {
    if (this.current && this.current.shownAt < Math.max(this.lastTap, wentBackAt)) this.dismiss();
  }
}

const messages = new Messages();

/** In milliseconds. */
const timeToRead = (text: string) => Math.max(2000, text.length * 60);

class MessageLine {
  private readonly kind: Message["kind"];

  constructor(kind: Message["kind"]) {
    this.kind = kind;
  }

  get current(): Message | undefined {
    return messages.current?.kind === this.kind ? messages.current : undefined;
  }

  show(text: string, { milliseconds = timeToRead(text), ...look }: Look & { milliseconds?: number } = {}): void {
    messages.show(this.kind, text, milliseconds, look);
  }

  /** Leaves a message of the other kind alone. */
  dismiss(): void {
    if (this.current) messages.dismiss();
  }
}

/** A dark pill over whatever is shown. Takes no taps. */
export const toast = new MessageLine("toast");

/** A bar for what went wrong. */
export const snackBar = new MessageLine("snackBar");

export const tellOffline = () => toast.show("Internet Connection Unavailable");

/**
 * A message speaks of the screen it came on: when a tap after it has led elsewhere, or made another try succeed, its
 * moment has passed. The navigator is watched for that; a screen that changes as a whole within its entry calls this.
 */
export const leaveMessageBehind = () => messages.leaveBehind();

function useMomentOf(navigator: Navigator): void {
  useEffect(() => {
    const gestures = ["pointerdown", "click", "keydown"];
    for (const gesture of gestures) addEventListener(gesture, messages.tapped, { capture: true });
    const stop = reaction(
      () => navigator.top,
      (top) => top?.kind !== "loader" && messages.leaveBehind(navigator.wentBackAt),
    );
    return () => {
      stop();
      for (const gesture of gestures) removeEventListener(gesture, messages.tapped, { capture: true });
    };
  }, [navigator]);
}

export const MessagesView = observer(function MessagesView({ navigator }: { navigator: Navigator }) {
  useMomentOf(navigator);
  const { current } = messages;
  return (
    <div className="pointer-events-none absolute inset-0 z-[1000] overflow-hidden" aria-live="polite">
      {current && (
        <Placed key={current.id}>
          {current.isAlarm ? <Alarm text={current.text} /> : current.kind === "toast" ? <Pill {...current} /> : <Bar {...current} />}
        </Placed>
      )}
    </div>
  );
});

/** Lies where it covers no button and no field, as far down as that goes, and moves when one comes under it. */
function Placed({ children }: { children: ReactNode }) {
  const box = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const element = box.current!;
    const screen = element.parentElement!;
    let top = Number.NaN;
    const place = () => {
      const inTheWay = thingsInTheWay();
      const { offsetHeight: height } = element;
      const isFine = top + height <= screen.clientHeight && !coveredBy(top, height, inTheWay);
      if (!isFine) top = freePlace(height, screen.clientHeight, inTheWay);
      element.style.top = `${top}px`;
    };
    place();
    let next = 0;
    const soon = () => {
      cancelAnimationFrame(next);
      next = requestAnimationFrame(place);
    };
    // A page loads or is scrolled, a loader goes, the keyboard comes.
    const watch = new MutationObserver(soon);
    watch.observe(screen.parentElement!, { childList: true, subtree: true, attributeFilter: ["inert"] });
    addEventListener("resize", soon);
    addEventListener("scrollend", soon, { capture: true });
    return () => {
      cancelAnimationFrame(next);
      watch.disconnect();
      removeEventListener("resize", soon);
      removeEventListener("scrollend", soon, { capture: true });
    };
  }, []);
  return (
    <div ref={box} className="absolute inset-x-0 px-4">
      {children}
    </div>
  );
}

function Pill({ text, background }: Message) {
  return (
    <p
      role="status"
      data-message
      className={`mx-auto w-fit max-w-full rounded-3xl bg-neutral-800/90 px-5 py-2.5 text-center text-white ${background ? "text-base" : "text-sm"}`}
      style={background ? { background, color: textOn(background) } : undefined}
    >
      {text}
    </p>
  );
}

function Bar({ text, background = "#323232" }: Message) {
  return (
    <p role="alert" data-message className="rounded-xl px-4 py-3.5 text-sm shadow-lg" style={{ background, color: textOn(background) }}>
      {text}
    </p>
  );
}

function Alarm({ text }: { text: string }) {
  return (
    <div role="alert" data-message className="flex min-h-17 items-stretch gap-3 overflow-hidden rounded-2xl bg-white text-sm shadow-lg ring-1 ring-line">
      <span aria-hidden className="flex w-12 shrink-0 items-center justify-center bg-danger text-2xl font-bold text-white">
        !
      </span>
      <p className="min-w-0 flex-1 self-center py-2">{text}</p>
      <IconButton label="Close message" className="pointer-events-auto self-center" onTap={messages.dismiss}>
        <CloseIcon size={18} />
      </IconButton>
    </div>
  );
}
