import checkIcon from "../../assets/svgs/ic_check_green.svg";
import { CommonBorder } from "../../widgets/common_widgets.tsx";

interface Step {
  label: string;
  state: "finished" | "current" | "coming";
}

/** How far the customer has come, in one row. */
export function StepStrip({ steps }: { steps: readonly Step[] }) {
  return (
    <ol className="flex w-max min-w-full items-center justify-center gap-1.5 text-xs text-ink-muted">
      {steps.map(({ label, state }, at) => (
        <li key={label} aria-current={state === "current" ? "step" : undefined} className="flex items-center gap-1.5">
          {/* The narrower the phone, the shorter the way. */}
          {at > 0 && <span className="h-px w-[clamp(4px,calc(50vw-166px),22px)] bg-line-strong" />}
          {state === "finished" ? (
            <img src={checkIcon} alt="" width={22} height={22} />
          ) : (
            <span
              className={`flex size-5 items-center justify-center rounded-full border ${
                state === "current" ? "border-success/20 bg-success/10 text-success" : "border-line-strong text-ink-faint"
              }`}
            >
              {at + 1}
            </span>
          )}
          <span className="max-w-24 truncate">{label}</span>
        </li>
      ))}
    </ol>
  );
}

/** From the checkout to the placed order. */
export function OrderStepView() {
  return (
    <>
      <CommonBorder />
      <div className="overflow-x-auto px-2 py-3">
        <StepStrip
          steps={[
            { label: "Select method", state: "finished" },
            { label: "Payment", state: "current" },
            { label: "Order placed", state: "coming" },
          ]}
        />
      </div>
    </>
  );
}
