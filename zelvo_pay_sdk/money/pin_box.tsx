import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { Card } from "../global_widget/card.tsx";
import { CustomPinView } from "../global_widget/custom_pin_view.tsx";
import { LockIcon } from "../global_widget/icons.tsx";
import type { MoneyRoad } from "./money_road.tsx";

/** Where the PIN of a payment is typed. */
export const PinBox = observer(function PinBox({ road, title = "Enter PIN" }: { road: MoneyRoad<any>; title?: string }) {
  // Whoever leaves the step types the PIN anew.
  useEffect(() => () => road.setPin(""), [road]);
  return (
    <Card title={title}>
      <div className="flex items-center rounded-xl border border-line bg-surface py-1 pl-3 focus-within:border-primary">
        <span className="text-primary">
          <LockIcon />
        </span>
        <CustomPinView className="mx-auto py-1.5" pin={road.pin} onChanged={road.setPin} />
        <IconButton label="Clear PIN" onTap={() => road.setPin("")}>
          <CloseIcon size={18} />
        </IconButton>
      </div>
    </Card>
  );
});
