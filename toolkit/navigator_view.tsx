import { observer } from "mobx-react-lite";
import { createContext, useContext, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from "react";
import { EntryBoundary } from "./entry_boundary.tsx";
import { dropEchoes } from "./tap_echo.ts";
import { Spinner } from "./ui/spinner.tsx";
import type { Entry, Navigator, Transition } from "./navigator.ts";

const EntryContext = createContext<{ navigator: Navigator; entry: Entry } | null>(null);

/** The entry that a component is drawn in. */
export function useEntry(): { navigator: Navigator; entry: Entry } {
  const found = useContext(EntryContext);
  if (!found) throw new Error("Only a component on the navigator's stack has an entry");
  return found;
}

interface Motion {
  duration: number;
  frames: Keyframe[];
}

const slideIn = [{ transform: "translateX(100%)" }, { transform: "none" }];
const fadeIn = [{ opacity: 0 }, { opacity: 1 }];
const motions: Record<Transition, Motion> = {
  slide: { duration: 300, frames: slideIn },
  quickSlide: { duration: 200, frames: slideIn },
  fade: { duration: 300, frames: fadeIn },
  platform: { duration: 300, frames: [{ transform: "translateY(6%)", opacity: 0 }, { transform: "none", opacity: 1 }] },
  none: { duration: 0, frames: [] },
};
const riseIn = [{ transform: "translateY(100%)" }, { transform: "none" }];

function motionOf(entry: Entry): Motion {
  if (entry.kind === "sheet") return { duration: 220, frames: riseIn };
  if (entry.kind === "page") return motions[entry.transition];
  return { duration: 120, frames: fadeIn };
}

/** Runs to its end even where animations are off or unknown. */
async function play(element: Element | null, { duration, frames }: Motion, backwards = false): Promise<void> {
  if (!element?.animate || !duration || matchMedia("(prefers-reduced-motion: reduce)").matches) return;
  const animation = element.animate(backwards ? frames.toReversed() : frames, { duration, fill: "both" });
  await animation.finished.catch(() => {});
  // A filled animation would go on deciding the layer's place; a popped layer keeps it until it is gone.
  if (!backwards) animation.cancel();
}

/** Draws the whole stack. Covered pages keep their state and scroll place, but are neither laid out nor painted. */
export const NavigatorView = observer(function NavigatorView({ navigator }: { navigator: Navigator }) {
  const [settled, setSettled] = useState<ReadonlySet<number>>(new Set());
  useLayoutEffect(() => {
    navigator.animated = true;
    return () => void (navigator.animated = false);
  }, [navigator]);

  useEffect(dropEchoes, []);

  const { entries, leaving } = navigator;
  const coveredBelow = entries.findLastIndex((entry) => entry.kind === "page" && settled.has(entry.id));
  /** A loader waits, too, while the customer is asked something. */
  const isPaused = (entry: Entry) => entry.kind === "loader" && entry !== navigator.top;
  const topPage = entries.findLastIndex((entry) => entry.kind === "page");
  const isUncovering = leaving.some(({ popped }) => popped);
  // Always in the order of opening: a layer that moved in the document would lose its scroll place.
  const layers = [
    ...entries.map((entry, at) => ({ entry, depth: at + 1, hidden: at < coveredBelow || isPaused(entry), isRead: at >= topPage, leaving: undefined })),
    ...leaving.map((gone) => ({
      entry: gone.entry,
      depth: gone.popped ? entries.length + 1 : 0,
      hidden: false,
      isRead: false,
      leaving: gone,
    })),
  ].sort((a, b) => a.entry.id - b.entry.id);

  return layers.map(({ entry, depth, hidden, isRead, leaving: gone }) => (
    <Layer
      key={entry.id}
      navigator={navigator}
      entry={entry}
      depth={depth}
      hidden={hidden}
      isRead={isRead}
      isMoving={!settled.has(entry.id) || isUncovering}
      inert={entry !== navigator.top}
      leaving={gone && (gone.popped ? "moving" : "covered")}
      onSettled={() => setSettled((before) => new Set(before).add(entry.id))}
    />
  ));
});

interface LayerProps {
  navigator: Navigator;
  entry: Entry;
  depth: number;
  hidden: boolean;
  /** Not one that leaves or lies below another page: it may still be seen, but a screen reader tells of the new page alone. */
  isRead: boolean;
  /** Still on its way in, or just being uncovered: the second half of a double tap must not land on it. */
  isMoving: boolean;
  inert: boolean;
  leaving: "moving" | "covered" | undefined;
  onSettled: () => void;
}

function Layer({ navigator, entry, depth, hidden, isRead, isMoving, inert, leaving, onSettled }: LayerProps) {
  const moving = useRef<HTMLDivElement>(null);
  const barrier = useRef<HTMLDivElement>(null);
  const comeIn = useEffectEvent(() => {
    void play(barrier.current, { duration: 150, frames: fadeIn });
    void play(moving.current, motionOf(entry)).then(onSettled);
  });
  useLayoutEffect(() => comeIn(), []);
  useLayoutEffect(() => {
    if (!leaving) return;
    const away =
      leaving === "moving"
        ? [play(moving.current, motionOf(entry), true), play(barrier.current, { duration: 150, frames: fadeIn }, true)]
        : // Stays below its successor until that one has come in.
          [play(moving.current, { duration: 300, frames: [{ opacity: 1 }, { opacity: 1 }] })];
    void Promise.all(away).then(() => navigator.left(entry));
  }, [leaving, navigator, entry]);

  const context = useState({ navigator, entry })[0];
  const onTopSince = useRef(0);
  useLayoutEffect(() => {
    if (!inert) onTopSince.current = performance.now();
  }, [inert]);
  const isOnTopFor = (milliseconds: number) => performance.now() - onTopSince.current > milliseconds;
  const content = (
    <EntryBoundary navigator={navigator} entry={entry}>
      {entry.kind === "loader" && typeof entry.content === "string" ? <LoaderCard text={entry.content} /> : entry.content}
    </EntryBoundary>
  );
  return (
    <div
      className={`absolute inset-0 ${entry.kind === "page" ? "" : "flex flex-col"}`}
      style={{ zIndex: depth, pointerEvents: isMoving ? "none" : undefined, visibility: hidden ? "hidden" : undefined }}
      inert={inert}
      aria-hidden={!isRead || undefined}
      data-entry={entry.name ?? entry.kind}
    >
      <EntryContext value={context}>
        {entry.kind === "page" ? (
          // A page ends above the system's lower bar; sheets reach below it. Its layout is skipped in here, not on the layer: where
          // something still moves in a skipped layer as another goes, such as the home's banners, Chromium may draw no new layer.
          <div ref={moving} className="pb-safe absolute inset-0 overflow-hidden bg-white" style={{ contentVisibility: hidden ? "hidden" : undefined }}>
            {content}
          </div>
        ) : (
          <>
            <div
              ref={barrier}
              className="absolute inset-0 bg-black/50"
              // The second tap of a double tap that opened a sheet lands beside it.
              onClick={() => entry.closesByTapBeside && isOnTopFor(500) && navigator.close(entry)}
            />
            <div
              ref={(element) => {
                moving.current = element;
                return nameByHeading(element);
              }}
              role="dialog"
              aria-modal="true"
              className={`relative m-auto max-h-full max-w-full ${entry.kind === "sheet" ? "mb-0 w-full" : ""}`}
            >
              {content}
            </div>
          </>
        )}
      </EntryContext>
    </div>
  );
}

/** The heading can come later than the sheet, and be another one after it has loaded. */
function nameByHeading(dialog: HTMLElement | null): (() => void) | undefined {
  if (!dialog) return;
  const name = () => {
    // Loaders and the like have a line of text instead.
    const heading = dialog.querySelector("h1, h2, h3") ?? dialog.querySelector("p");
    if (!heading) return dialog.removeAttribute("aria-labelledby");
    heading.id ||= `heading-${++headings}`;
    dialog.setAttribute("aria-labelledby", heading.id);
  };
  name();
  const watch = new MutationObserver(name);
  watch.observe(dialog, { childList: true, subtree: true });
  return () => watch.disconnect();
}
let headings = 0;

function LoaderCard({ text }: { text: string }) {
  return (
    <div className="flex flex-col items-center gap-2 rounded-2xl bg-white p-8 text-sm">
      <Spinner />
      <p>{text}</p>
    </div>
  );
}

/** The browser's back button uses up one entry of its history, and so does each page that a frame has gone to. */
export const spareHistoryEntry = () => history.pushState({ spare: true }, "");

/** Sends the browser's own back button and Escape through the navigator. */
export function useBrowserBack(navigator: Navigator): void {
  useEffect(() => {
    // One spare history entry lies in front of us, so that going back never leaves the page by itself.
    const onPop = () => {
      spareHistoryEntry();
      // A stand-in of the phone's own pickers lies over everything.
      const picker = document.querySelector<HTMLDialogElement>("dialog[open]");
      if (picker) picker.close();
      else void navigator.back();
    };
    const onKey = (event: KeyboardEvent) => {
      if (event.key === "Escape" && navigator.top?.kind !== "page") void navigator.back();
    };
    spareHistoryEntry();
    addEventListener("popstate", onPop);
    addEventListener("keydown", onKey);
    return () => {
      removeEventListener("popstate", onPop);
      removeEventListener("keydown", onKey);
    };
  }, [navigator]);
}
