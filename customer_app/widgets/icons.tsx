/*
 * Makes icon components with one factory: `line` takes the inner paths and returns a component
 * that draws them in a shared frame. Paths are written on a 24 by 24 grid, so `size` scales the
 * strokes too: at 12 they are 1 pixel wide.
 */
import type { ReactNode } from "react";

interface IconProps {
  size?: number;
}

/** Line icons in the colour of the text around them. */
function line(path: ReactNode) {
  // Hidden from screen readers, so a control with nothing but an icon needs its own label.
  return ({ size = 24 }: IconProps) => (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="2"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
    >
      {path}
    </svg>
  );
}

export const BackIcon = line(<path d="M20 12H4.5M11 5l-7 7 7 7" />);
export const CloseIcon = line(<path d="M5.5 5.5l13 13M18.5 5.5l-13 13" />);
export const PlusIcon = line(<path d="M12 5v14M5 12h14" />);
export const MinusIcon = line(<path d="M5 12h14" />);
export const PencilIcon = line(<path d="M4 20l1-4.5L16.5 4a2.1 2.1 0 0 1 3 3L8 18.5 4 20zM14 6.5l3.5 3.5" />);
export const CalendarIcon = line(<path d="M5 5.5h14a1 1 0 0 1 1 1V19a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1V6.5a1 1 0 0 1 1-1zM4 10h16M8 3v4M16 3v4M8.5 15l2.3 2 4.7-4" />);
