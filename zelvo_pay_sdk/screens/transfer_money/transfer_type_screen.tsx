/*
 * Lets the customer choose between an instant and a regular transfer before the amount is asked
 * for. The page draws a radio button for each entry of its table, the gateway says which of them
 * can be pressed, and the controller keeps the choice. Going on takes a chosen channel.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { CalendarIcon } from "toolkit/ui/icons.tsx";
import { SelectionIcon } from "toolkit/ui/selection_icon.tsx";
import { BoltIcon, InfoIcon } from "../../global_widget/icons.tsx";
import { StepPage } from "../../money/step_page.tsx";
import type { TransferChannel, TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";
import { TransferReceiver } from "./transfer_money_pin_input_screen.tsx";

/**
 * The channel does two jobs: it is the value that the controller is given, and the first part of
 * the gateway's field that opens the button, as "regular" gives `regularTransferActive`. A new
 * entry therefore needs a field named in the same way, or its button stays disabled.
 */
const types: { channel: TransferChannel; icon: ReactNode; title: string; subtitle: string }[] = [
  { channel: "instant", icon: <BoltIcon />, title: "Instant Transfer", subtitle: "Get money in the bank instantly" },
  { channel: "regular", icon: <CalendarIcon />, title: "Regular Transfer", subtitle: "You will receive the money on the next bank working day" },
];

/** How fast a bank gets the money. */
export const TransferMoneyChoseTransferTypeScreen = observer(function TransferMoneyChoseTransferTypeScreen({
  visit,
}: {
  visit: TransferMoneyControllerV3;
}) {
  // Renamed because each entry below brings a `channel` of its own to compare with it. A channel
  // that the controller has already set shows as selected and makes the page ready without a tap.
  // While there is no gateway, both buttons are disabled.
  const { channel: chosen, gateway } = visit;
  return (
    <StepPage title="Select Transfer Type" button="Next" isReady={chosen !== undefined} onContinue={() => void visit.goToAmount()}>
      <TransferReceiver visit={visit} />
      <p className="flex items-start gap-2 rounded-xl bg-info/10 p-3 text-sm text-ink-soft">
        <InfoIcon size={20} />
        <span className="flex-1">
          Transfers are safe and fast. You will be notified via notification once the transaction is completed.
        </span>
      </p>
      <div role="radiogroup" aria-label="Transfer type" className="space-y-3">
        {types.map(({ channel, icon, title, subtitle }) => (
          <button
            key={channel}
            type="button"
            role="radio"
            aria-checked={channel === chosen}
            disabled={!gateway?.[`${channel}TransferActive`]}
            className="group flex w-full items-center gap-3 rounded-2xl bg-white p-4 text-left disabled:bg-line/60 disabled:text-ink-faint"
            onClick={() => visit.setChannel(channel)}
          >
            <span className="flex size-10 shrink-0 items-center justify-center rounded-full bg-primary/10 text-primary group-disabled:bg-line group-disabled:text-inherit">
              {icon}
            </span>
            <span className="flex-1">
              <span className="block font-semibold">{title}</span>
              <span className="block text-xs opacity-70">{subtitle}</span>
            </span>
            <SelectionIcon selected={channel === chosen} />
          </button>
        ))}
      </div>
    </StepPage>
  );
});
