import { type PointerEvent, type ReactNode, useRef } from "react";

interface BaseInkWellProps {
  onTap: () => void;
  /** Corners of the ripple; square when absent. */
  radius?: number;
  /** Where the child has no text that names it. */
  label?: string;
  className?: string;
  children: ReactNode;
}

/** Makes its child tappable as a whole, with a ripple over it. The child keeps its look and takes no taps itself. */
export function BaseInkWell({ onTap, radius, label, className = "", children }: BaseInkWellProps) {
  const ripple = useRef<HTMLSpanElement>(null);
  const spread = ({ currentTarget, clientX, clientY }: PointerEvent) => {
    const box = currentTarget.getBoundingClientRect();
    const reach = 2 * Math.hypot(box.width, box.height);
    const { current: ink } = ripple;
    if (!ink) return;
    Object.assign(ink.style, {
      width: `${reach}px`,
      height: `${reach}px`,
      left: `${clientX - box.left - reach / 2}px`,
      top: `${clientY - box.top - reach / 2}px`,
    });
    ink.animate([{ transform: "scale(0)", opacity: 1 }, { transform: "none", opacity: 1, offset: 0.7 }, { opacity: 0 }], 200);
  };
  return (
    <button
      type="button"
      aria-label={label}
      className={`relative block overflow-hidden text-left ${className}`}
      style={{ borderRadius: radius }}
      onClick={onTap}
      onPointerDown={spread}
    >
      {children}
      <span ref={ripple} className="pointer-events-none absolute rounded-full bg-black/10 opacity-0" />
    </button>
  );
}
