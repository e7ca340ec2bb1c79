export { ZpayDashBoardView } from "./screens/screens.tsx";
export { ZPayNavigationUtil } from "./utils/navigation_util.tsx";
export { ZelvoPay } from "./zelvo_pay.ts";

export class ZPayAppColors {
  static primaryColor = "#D50F64";
}
