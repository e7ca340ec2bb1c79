/*
 * Makes the icon components of the card screens by handing path data to the toolkit's line helper.
 * The coordinates all stay below 24, so a new icon should be drawn to the same scale.
 */
import { line } from "toolkit/ui/icons.tsx";

export const CardIcon = line(<path d="M3 6h18v12H3zM3 10h18M6.5 14.5h4" />);
/**
 * The three h.1 strokes at the end are so short that they show as dots of paint.
 */
export const PaletteIcon = line(<path d="M12 3a9 9 0 1 0 0 18c1.5 0 2-1 2-2s-.8-1.5-.8-2.5S14 15 15.5 15H18c2 0 3-1.5 3-3.5C21 6.5 17 3 12 3zM7.5 12h.1M9.5 7.8h.1M14.5 7.5h.1" />);
/**
 * The head is two half circles, because an arc that ends where it starts is not drawn.
 */
export const PersonIcon = line(<path d="M12 12a4 4 0 1 0 0-8 4 4 0 0 0 0 8zM4.5 20.5c.6-4 3.5-6 7.5-6s6.9 2 7.5 6" />);
export const PeopleIcon = line(<path d="M9 11.5a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM2.5 19.5c.5-3.5 3-5 6.5-5s6 1.5 6.5 5M16 4.8a3.5 3.5 0 0 1 0 6.4M18 14.9c2 .7 3.2 2.2 3.5 4.6" />);
export const PlaceIcon = line(<path d="M12 21s7-6 7-11.5a7 7 0 0 0-14 0C5 15 12 21 12 21zM12 12a2.5 2.5 0 1 0 0-5 2.5 2.5 0 0 0 0 5z" />);
export const CrossIcon = line(<path d="M7 7l10 10M17 7L7 17" />);
export const BankIcon = line(<path d="M4 10l8-6 8 6zM6.5 10v7M12 10v7M17.5 10v7M4 20h16" />);
export const PrinterIcon = line(<path d="M7 8V4h10v4M7 16H4V8h16v8h-3M7 13h10v7H7z" />);
/**
 * The first wheel closes with an absolute arc back to 7,19, so moving it means changing that point
 * as well as its start.
 */
export const TruckIcon = line(<path d="M3 6h11v10H3zM14 9.5h4l3 3.5v3h-7M7 19a1.8 1.8 0 1 0 0-3.6A1.8 1.8 0 0 0 7 19zM17.5 19a1.8 1.8 0 1 0 0-3.6 1.8 1.8 0 0 0 0 3.6z" />);
export const SnowflakeIcon = line(<path d="M12 3v18M4.2 7.5l15.6 9M19.8 7.5l-15.6 9M9.5 4.5L12 7l2.5-2.5M9.5 19.5L12 17l2.5 2.5" />);
export const ClockIcon = line(<path d="M12 21a9 9 0 1 0 0-18 9 9 0 0 0 0 18zM12 7.5V12l3 2" />);
export const PenIcon = line(<path d="M3 20.5c3-5 5-8 6.5-7s-2 5.5-.5 6 3-3 4-2.5.5 2 2 2 2.5-1 6-1M13 12l6.5-7.5 2 2L14 13.5z" />);
export const BellIcon = line(<path d="M6 17V11a6 6 0 0 1 12 0v6l1.5 1.5h-15zM10 21.5h4" />);
export const FlipIcon = line(<path d="M4 11a8 8 0 0 1 14-4.5L20 9M20 4v5h-5M20 13a8 8 0 0 1-14 4.5L4 15M4 20v-5h5" />);
export const StepsIcon = line(<path d="M4 19h5v-5h5V9h5V5" />);
