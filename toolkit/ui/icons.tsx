import type { ReactNode } from "react";

interface IconProps {
  size?: number;
}

/** Line icons in the colour of the text around them. */
export function line(path: ReactNode) {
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
export const ArrowRightIcon = line(<path d="M4 12h15.5M13 5l7 7-7 7" />);
export const CloseIcon = line(<path d="M5.5 5.5l13 13M18.5 5.5l-13 13" />);
export const PlusIcon = line(<path d="M12 5v14M5 12h14" />);
export const MinusIcon = line(<path d="M5 12h14" />);
export const PencilIcon = line(<path d="M4 20l1-4.5L16.5 4a2.1 2.1 0 0 1 3 3L8 18.5 4 20zM14 6.5l3.5 3.5" />);
export const CalendarIcon = line(<path d="M5 5.5h14a1 1 0 0 1 1 1V19a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1V6.5a1 1 0 0 1 1-1zM4 10h16M8 3v4M16 3v4M8.5 15l2.3 2 4.7-4" />);
export const SearchIcon = line(<path d="M20 20l-4.2-4.2M10.5 17a6.5 6.5 0 1 0 0-13 6.5 6.5 0 0 0 0 13z" />);
export const SendIcon = line(<path d="M21 3L10 14M21 3l-7 18-4-7-7-4z" />);
export const ChevronRightIcon = line(<path d="M9 5l7 7-7 7" />);
export const ChevronDownIcon = line(<path d="M5 9l7 7 7-7" />);

export function StarIcon({ size = 24 }: IconProps) {
  return (
    <svg width={size} height={size} viewBox="0 0 24 24" fill="currentColor" aria-hidden="true">
      <path d="M12 2.5l2.9 6 6.6.9-4.8 4.6 1.2 6.5L12 17.3l-5.9 3.2 1.2-6.5L2.5 9.4l6.6-.9z" />
    </svg>
  );
}
