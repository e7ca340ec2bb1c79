import checkIcon from "../../assets/svgs/ic_check_green.svg";
import { CommonBorder } from "../../widgets/common_widgets.tsx";

interface Step {
  label: string;
  state: "finished" | "current" | "coming";
}

/** How far the customer has come, in one row. */
export function StepStrip({ steps }: { steps: readonly Step[] }) {
  return (
    <ol className="flex items-center justify-center gap-1 text-xs text-ink-muted">
      {steps.map(({ label, state }, at) => (
        <li key={label} aria-current={state === "current" ? "step" : undefined} className="flex min-w-0 items-center gap-1">
          {/* The narrower the phone, the shorter the way. */}
          {at > 0 && <span className="h-px w-[clamp(4px,calc(50vw-166px),22px)] shrink-0 bg-line-strong" />}
          {state === "finished" ? (
            <img src={checkIcon} alt="" width={22} height={22} className="shrink-0" />
          ) : (
            <span
              className={`flex size-5 shrink-0 items-center justify-center rounded-full border ${
                state === "current" ? "border-success/20 bg-success/5 text-success" : "border-line-strong text-ink-faint"
              }`}
            >
              {at + 1}
            </span>
          )}
          <span className="min-w-0 text-left leading-tight">{label}</span>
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
      <div className="px-1 py-3">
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
