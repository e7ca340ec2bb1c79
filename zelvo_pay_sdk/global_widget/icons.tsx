/*
 * Makes the wallet's line icons by passing SVG paths to `line`, which gives back a component for
 * each. This happens once, when the module loads, so a component stays the same between renders.
 * The paths keep their coordinates between 0 and 24, and a new one has to fit the same square.
 */
import { line } from "toolkit/ui/icons.tsx";

// The wallet's own, so that they load with it.
export const LockIcon = line(<path d="M6 11h12v9H6zM8.5 11V7.5a3.5 3.5 0 0 1 7 0V11M12 15v1.5" />);
export const ShareIcon = line(<path d="M12 15V4M8 7.5L12 3.5l4 4M5 12v8h14v-8" />);
export const WalletIcon = line(<path d="M4 7h15a1 1 0 0 1 1 1v11a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1zM4 7l11-3v3M16 13.5h.5" />);
export const HomeIcon = line(<path d="M4 11l8-7 8 7v9h-5.5v-6h-5v6H4z" />);
export const QrIcon = line(<path d="M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h2v2M20 14v2M14 20h2M20 19v1h-1" />);
/**
 * The arc runs from beside the arrowhead nearly all the way round and stops short of its start, so
 * that the arrow has a gap to point into.
 */
export const HistoryIcon = line(<path d="M4 5v5h5M4.5 10a8 8 0 1 1-.5 3.5M12 8v4.5l3 2" />);
export const EyeIcon = line(<path d="M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12zM12 15a3 3 0 1 0 0-6 3 3 0 0 0 0 6z" />);
/**
 * The outline is in pieces to leave gaps beside the slash that runs from 4,4 to 20,20.
 */
export const EyeOffIcon = line(<path d="M4 4l16 16M9.5 5.8A9 9 0 0 1 12 5.5c6 0 9.5 6.5 9.5 6.5a17 17 0 0 1-3 3.7M6.5 7.5A16 16 0 0 0 2.5 12S6 18.5 12 18.5a9 9 0 0 0 4-.9M10 10a3 3 0 0 0 4 4" />);
export const PhoneIcon = line(<path d="M5 4h4l1.5 5-2.5 1.5a12 12 0 0 0 5.5 5.5L15 13.5l5 1.5v4a1 1 0 0 1-1 1A15 15 0 0 1 4 5a1 1 0 0 1 1-1z" />);
export const DocumentIcon = line(<path d="M6 3.5h8l4 4v13H6zM14 3.5v4h4M9 12h6M9 16h6" />);
/**
 * The circle is two half arcs, from 12,21 up to 12,3 and back: SVG leaves out an arc that ends
 * where it starts.
 */
export const InfoIcon = line(<path d="M12 21a9 9 0 1 0 0-18 9 9 0 0 0 0 18zM12 11v5M12 8v.1" />);
/**
 * Three strokes of a tenth of a unit, which look like dots when the line ends are round.
 */
export const MoreIcon = line(<path d="M5 12h.1M12 12h.1M19 12h.1" />);
export const ShieldIcon = line(<path d="M12 3l7.5 3v5.5c0 4.5-3 8-7.5 9.5-4.5-1.5-7.5-5-7.5-9.5V6zM9 12l2 2 4-4" />);
export const BoltIcon = line(<path d="M13.5 3L5.5 13.5H11L10 21l8.5-11H13z" />);
export const GaugeIcon = line(<path d="M4.5 18a9 9 0 1 1 15 0M12 14l4-5" />);
export const GiftIcon = line(<path d="M4 9h16v4H4zM6 13h12v8H6zM12 9v12M12 9S7 9 7 6.5 10.5 4 12 9zM12 9s5 0 5-2.5S13.5 4 12 9z" />);
export const ChatIcon = line(<path d="M4 5h16v11h-9l-4 4v-4H4zM8 9.5h8M8 12.5h5" />);
export const SignOutIcon = line(<path d="M10 4H5v16h5M9.5 12H20M16 8l4 4-4 4" />);
export const CameraIcon = line(<path d="M4 7.5h4L9.5 5h5L16 7.5h4V19H4zM12 16a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7z" />);
export const GalleryIcon = line(<path d="M4 5h16v14H4zM4 16l5-5 4 4 2.5-2.5L20 16M15.5 9.5h.1" />);
export const CardIcon = line(<path d="M3.5 6h17v12h-17zM3.5 10h17M7 14.5h3" />);
export const BackspaceIcon = line(<path d="M9 5h11v14H9l-6-7zM12 9.5l5 5M17 9.5l-5 5" />);
export const TrashIcon = line(<path d="M5 7h14M9.5 7V4h5v3M7 7l1 13h8l1-13M10.5 11v5M13.5 11v5" />);
export const TickIcon = line(<path d="M5 12.5l4.5 4.5L19 7.5" />);
