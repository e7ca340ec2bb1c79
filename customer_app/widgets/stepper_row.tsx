/*
 * Draws a quantity between two controls and keeps no state. What the left and right controls are
 * depends on the props; their taps go straight to the handlers in steps or to onEdit, and a new
 * number appears only when the owner passes it in.
 */
import type { ReactNode } from "react";
import { MinusIcon, PencilIcon, PlusIcon } from "toolkit/ui/icons.tsx";
import deleteIcon from "../assets/svgs/ic_delete.svg";
import { SvgHelper } from "../utils/helpers/svg_helper.tsx";
import type { Steps } from "./stepping.ts";

interface StepperRowProps {
  /**
   * When undefined, the number is left blank but both controls remain.
   */
  quantity: number | undefined;
  /**
   * The handlers are passed on detached from this object, so they must not use this; those made by
   * stepping read closed-over values instead.
   */
  steps: Steps;
  /** Minus instead of the delete control. */
  canDecrease: boolean;
  /** Edit instead of plus. */
  onEdit?: () => void;
  /**
   * Blocks both controls, the edit one included.
   */
  disabled?: boolean;
  /** Minus and plus at the ends of the width it is given. */
  fillWidth?: boolean;
}

/**
 * With canDecrease false and onEdit given, the row offers delete and pencil, and increaseValue
 * can't be reached from it.
 */
export function StepperRow({ quantity, steps, canDecrease, onEdit, disabled = false, fillWidth = false }: StepperRowProps) {
  // Where the quantity is typed, only the delete control turns grey: number and pencil stay dark.
  const isGrey = disabled && !onEdit;
  return (
    <div
      role="group"
      aria-label="Quantity"
      className={`flex h-8 items-center justify-between rounded-2xl bg-surface-strong ${isGrey ? "text-ink-muted" : "text-ink-soft"} ${
        fillWidth ? "w-full" : "w-fit min-w-[104px]"
      }`}
    >
      {canDecrease ? (
        <Control label="Decrease" disabled={disabled} onTap={steps.decreaseValue}>
          <MinusIcon size={16} />
        </Control>
      ) : (
        <Control label="Delete" disabled={disabled} onTap={steps.deleteButton}>
          {SvgHelper.fromAssets(deleteIcon, { color: disabled ? "var(--color-ink-faint)" : "currentColor", width: 16, height: 16 })}
        </Control>
      )}
      <output className={`min-w-6 text-center text-sm font-semibold ${isGrey ? "" : "text-ink"}`}>{quantity}</output>
      {onEdit ? (
        <Control label="Edit quantity" disabled={disabled} onTap={onEdit}>
          <PencilIcon size={16} />
        </Control>
      ) : (
        <Control label="Increase" disabled={disabled} onTap={steps.increaseValue}>
          <PlusIcon size={16} />
        </Control>
      )}
    </div>
  );
}

interface ControlProps {
  label: string;
  disabled: boolean;
  onTap: () => void;
  children: ReactNode;
}

/**
 * The label is the button's accessible name, as its only content is an icon. A disabled button
 * fires no click, so the handlers need no check of their own.
 */
function Control({ label, disabled, onTap, children }: ControlProps) {
  return (
    <button
      type="button"
      aria-label={label}
      disabled={disabled}
      className="reach relative flex h-8 w-10 shrink-0 items-center justify-center rounded-2xl enabled:active:bg-black/10"
      onClick={onTap}
    >
      {children}
    </button>
  );
}
