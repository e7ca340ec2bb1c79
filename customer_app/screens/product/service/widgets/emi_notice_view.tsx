/*
 * Shows the instalment banner while the notice it is given says so, and takes no room otherwise.
 */
import { observer } from "mobx-react-lite";
import { CommonEMIView } from "../../../../widgets/common_emi_view.tsx";
import type { EmiNotice } from "./emi_notice.ts";

export const EmiBanner = observer(function EmiBanner({ emi }: { emi: EmiNotice }) {
  if (!emi.isShown) return null;
  return (
    <div className="mx-4 mt-2">
      <CommonEMIView />
    </div>
  );
});
