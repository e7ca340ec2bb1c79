import { observer } from "mobx-react-lite";
import { type KeyboardEvent, type PointerEvent, useEffectEvent, useRef, useState } from "react";
import { moveMs, SlideAction } from "./slide_to_act.ts";

interface SlideToConfirmButtonProps {
  /** The control stays shut until this has ended. */
  onConfirm: () => Promise<unknown>;
  caption?: string;
  className?: string;
}

const knobWidth = 68;

/** The last step before money moves. */
export const SlideToConfirmButton = observer(function SlideToConfirmButton(props: SlideToConfirmButtonProps) {
  const { caption = "To complete your transaction", className = "px-8 py-4" } = props;
  const confirm = useEffectEvent(() => props.onConfirm());
  const [slide] = useState(() => new SlideAction(() => confirm()));
  const track = useRef<HTMLDivElement>(null);
  const lastX = useRef(0);

  const wayOfKnob = () => track.current!.clientWidth - knobWidth / 2 - 40;
  const press = (event: PointerEvent) => {
    lastX.current = event.clientX;
    event.currentTarget.setPointerCapture(event.pointerId);
  };
  const move = (event: PointerEvent) => {
    if (!event.currentTarget.hasPointerCapture(event.pointerId)) return;
    slide.drag((event.clientX - lastX.current) / wayOfKnob());
    lastX.current = event.clientX;
  };
  const release = () => void slide.release();
  /** For those who can't drag. */
  const onKey = ({ key }: KeyboardEvent) => {
    if (key === "ArrowRight") slide.drag(0.1);
    if (key === "ArrowLeft") slide.drag(-0.1);
    if (key === "Enter") release();
  };

  const { look, progress, isHeld } = slide;
  const isShut = look === "closing" || look === "ticked";
  const transition = isHeld ? "none" : `all ${moveMs}ms ease-in-out`;
  return (
    <div className={`bg-white text-center ${className}`}>
      <div
        ref={track}
        role="slider"
        tabIndex={0}
        aria-label="Slide to Confirm"
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(progress * 100)}
        aria-disabled={slide.isSubmitting}
        className="relative flex h-[62px] touch-none items-center justify-center outline-offset-2"
        onPointerDown={press}
        onPointerMove={move}
        onPointerUp={release}
        onPointerCancel={release}
        onKeyDown={onKey}
      >
        <div
          className="absolute inset-y-0 m-auto flex items-center overflow-hidden rounded-full bg-primary/10 text-primary"
          style={{ width: isShut ? 62 : "100%", transition }}
        >
          <Tick isShown={look === "ticked"} />
        </div>
        <span
          className="absolute left-24 font-semibold text-primary"
          style={{ opacity: slide.isSubmitting ? 0 : 1 - progress, transition }}
        >
          Slide to Confirm
        </span>
        <span
          className="absolute flex size-[52px] items-center justify-center rounded-full bg-primary text-white"
          style={{
            left: `calc(8px + (100% - ${knobWidth / 2 + 40}px) * ${progress})`,
            transform: `scale(${slide.isSubmitting ? 0 : 1})`,
            transition,
          }}
        >
          <svg width="24" height="24" viewBox="0 0 24 24" fill="none" stroke="currentColor" strokeWidth="2.5" strokeLinecap="round" strokeLinejoin="round" aria-hidden="true">
            <path d="M4 12h15M13 6l6 6-6 6" />
          </svg>
        </span>
      </div>
      <p className="mt-2 text-xs text-ink-muted">{caption}</p>
    </div>
  );
});

function Tick({ isShown }: { isShown: boolean }) {
  return (
    <svg
      className="m-auto"
      width="28"
      height="28"
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="3"
      strokeLinecap="round"
      strokeLinejoin="round"
      strokeDasharray="20"
      style={{ strokeDashoffset: isShown ? 0 : 20, transition: `stroke-dashoffset ${moveMs}ms ease-out` }}
      aria-hidden="true"
    >
      <path d="M5 12.5l4.5 4.5L19 7.5" />
    </svg>
  );
}
