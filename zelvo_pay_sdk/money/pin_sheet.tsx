import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { BackspaceIcon } from "../global_widget/icons.tsx";
import { PrimaryButton } from "../global_widget/primary_button.tsx";
import type { MoneyRoad } from "./money_road.tsx";

/** The PIN of a payment over the page that it begins on, with keys of its own. */
export const PinSheet = observer(function PinSheet({ road }: { road: MoneyRoad<any> }) {
  const { pin } = road;
  // What was typed goes with the sheet.
  useEffect(() => () => road.setPin(""), [road]);
  return (
    <SheetFrame>
      <div className="px-4 text-center">
        <h2 className="text-lg font-semibold">Enter your PIN number</h2>
        <div className="my-6 flex justify-center gap-2" role="img" aria-label={`${pin.length} of 6 digits`}>
          {Array.from({ length: 6 }, (_, at) => (
            <span key={at} className={`flex size-10 items-center justify-center rounded-lg border ${at < pin.length ? "border-primary" : "border-line"}`}>
              {at < pin.length && "●"}
            </span>
          ))}
        </div>
        <div className="mx-auto mb-6 grid w-72 grid-cols-3 justify-items-center gap-y-3">
          {"123456789".split("").map((digit) => (
            <Key key={digit} name={digit} onTap={() => road.setPin((pin + digit).slice(0, 6))} />
          ))}
          <span />
          <Key name="0" onTap={() => road.setPin(`${pin}0`.slice(0, 6))} />
          <Key name="Backspace" onTap={() => road.setPin(pin.slice(0, -1))} />
        </div>
        <div className="sticky bottom-0 bg-white pb-4">
          <PrimaryButton text="Next" inactive={!road.isPinComplete} onTap={() => void road.goToReview()} />
        </div>
      </div>
    </SheetFrame>
  );
});

function Key({ name, onTap }: { name: string; onTap: () => void }) {
  const isDigit = name.length === 1;
  // On a short screen they leave room for the button.
  return (
    <button
      type="button"
      aria-label={name}
      className={`flex size-[clamp(2.75rem,9dvh,4rem)] items-center justify-center rounded-full text-2xl font-medium active:bg-primary/10 ${isDigit ? "border border-line" : ""}`}
      onClick={onTap}
    >
      {isDigit ? name : <BackspaceIcon />}
    </button>
  );
}
