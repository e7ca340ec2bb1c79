import type { ReactNode } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { NavigationUtil } from "../utils/navigation_util.tsx";
import { AllOverButton } from "./all_over_button.tsx";
import { CloseIcon } from "./icons.tsx";

/** Closes the sheet with a result. Only an action that calls it closes the sheet. */
type Close = (result?: unknown) => void;

interface Dialogue {
  title: string;
  message: ReactNode;
  buttonText: string;
  action: (close: Close) => void;
  /** A second, quieter button. */
  bottomButtonText?: string;
  onTapBottomButton?: (close: Close) => void;
  /** An imported picture over the title. */
  image?: string;
}

/** The app's standard sheets. Both give what the sheet is closed with: nothing when it is dismissed. */
export class CommonModalBottomSheetUtils {
  static showDialogue(dialogue: Dialogue): Promise<unknown> {
    return NavigationUtil.navigatorKey.show("sheet", <MessageSheet {...dialogue} />);
  }

  static showCustomViewDialogue(view: ReactNode): Promise<unknown> {
    return NavigationUtil.navigatorKey.show("sheet", <SheetFrame>{view}</SheetFrame>);
  }
}

interface SheetFrameProps {
  /** Of the upper corners. */
  radius?: number;
  closeSize?: number;
  children: ReactNode;
}

/** White, round at the top, with a close mark; scrolls when it is taller than the screen. */
export function SheetFrame({ radius = 12, closeSize = 24, children }: SheetFrameProps) {
  const { navigator, entry } = useEntry();
  return (
    <div
      className="pb-safe flex max-h-[calc(100dvh-48px)] flex-col bg-white"
      style={{ borderRadius: `${radius}px ${radius}px 0 0` }}
    >
      <button
        type="button"
        aria-label="Close"
        className="mt-2 mr-2 flex size-10 shrink-0 items-center justify-center self-end rounded-full text-[#212121] active:bg-black/5"
        onClick={() => navigator.close(entry)}
      >
        <CloseIcon size={closeSize} />
      </button>
      <div className="min-h-0 overflow-y-auto">{children}</div>
    </div>
  );
}

function MessageSheet(props: Dialogue) {
  const { navigator, entry } = useEntry();
  const close: Close = (result) => void navigator.close(entry, result);
  return (
    <SheetFrame radius={24} closeSize={18}>
      <div className="flex flex-col items-center px-4 pb-4 text-center">
        {props.image && <img src={props.image} alt="" className="mb-4 size-36 object-contain" />}
        <h2 className="font-semibold text-black">{props.title}</h2>
        <p className="mt-2 mb-6 text-sm/[1.5] text-[#606268]">{props.message}</p>
        <AllOverButton text={props.buttonText} onTap={() => props.action(close)} />
        {props.bottomButtonText && (
          <button
            type="button"
            className="mt-2 h-12 w-full rounded-lg font-medium text-primary active:bg-primary/5"
            onClick={() => props.onTapBottomButton?.(close)}
          >
            {props.bottomButtonText}
          </button>
        )}
      </div>
    </SheetFrame>
  );
}
