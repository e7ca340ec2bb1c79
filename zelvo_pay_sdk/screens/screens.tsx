import { later } from "toolkit/ui/later.tsx";

// The wallet's screens that others open, each loaded with its first use.
export const ZpayDashBoardView = later(() => import("./dashboard/zpay_dash_board_view.tsx").then((file) => file.ZpayDashBoardView));
export const ChangePin = later(() => import("./login/change_pin.tsx").then((file) => file.ChangePin));
export * from "./not_built_yet.tsx";
