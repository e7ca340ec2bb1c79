import type { ReactNode } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "./button.tsx";
import { SheetFrame } from "./sheet_frame.tsx";

/** Closes the sheet with a result. Only an action that calls it closes the sheet. */
export type CloseSheet = (result?: unknown) => void;

export interface Message {
  title: string;
  message: ReactNode;
  buttonText: string;
  action: (close: CloseSheet) => void;
  /** A second, quieter button. */
  bottomButtonText?: string;
  onTapBottomButton?: (close: CloseSheet) => void;
  /** An imported picture over the title. */
  image?: string;
  /** What it asks about goes out with the answer. */
  final?: boolean;
}

/** A question or a notice, to be shown as a sheet. */
export function MessageSheet(props: Message) {
  const { navigator, entry } = useEntry();
  const close: CloseSheet = (result) => void navigator.close(entry, result);
  return (
    <SheetFrame>
      <div className="flex flex-col items-center px-4 pb-4 text-center">
        {props.image && <img src={props.image} alt="" className="mb-4 size-36 object-contain" />}
        <h2 className="font-semibold">{props.title}</h2>
        <p className="mt-2 mb-6 text-sm/[1.5] text-ink-muted">{props.message}</p>
        <Button final={props.final} onTap={() => props.action(close)}>{props.buttonText}</Button>
        {props.bottomButtonText && (
          <Button kind="plain" final={props.final} className="mt-2" onTap={() => props.onTapBottomButton?.(close)}>
            {props.bottomButtonText}
          </Button>
        )}
      </div>
    </SheetFrame>
  );
}
