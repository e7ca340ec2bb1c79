import type { ReactNode } from "react";
import { snackBar } from "toolkit/messages.tsx";
import type { EntryOptions } from "toolkit/navigator.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { ZPayNavigationUtil } from "../utils/navigation_util.tsx";
import { ZelvoPay } from "../zelvo_pay.ts";
import { PrimaryButton } from "./primary_button.tsx";
import { AlertPicture, InfoPicture, SuccessPicture, WaitingPicture } from "./pictures.tsx";

interface Alert {
  title?: string;
  button?: string;
  /** Only the button closes it: what follows must not be missed. */
  mustAnswer?: boolean;
  /** Takes the place of the sign of a success or an error. */
  picture?: ReactNode;
}

interface Choice {
  title: string;
  message: string;
  /** The words of the action that is asked about. */
  button: string;
  /** Left out where a tap beside the question takes its place. */
  cancel?: string;
  /** A third button, for neither. */
  neither?: string;
  picture?: ReactNode;
  /** What it asks about goes out with the answer. */
  final?: boolean;
}

/**
 * The wallet's dialogs. Each closes by itself and then gives true for its button, false for any other way out:
 * what is to happen next stands after the `await`.
 */
export class CustomAlertPopUp {
  static errorAlert(message: string, { title = "Error", button = "OK", mustAnswer, picture = <AlertPicture /> }: Alert = {}): Promise<boolean> {
    return show({ picture, title, message, button }, mustAnswer ? lasting : undefined);
  }

  /** For a choice that leads nowhere. */
  static notAvailable(message: string): Promise<boolean> {
    return show({ picture: <InfoPicture />, title: "", message, button: "OK" });
  }

  static successAlert(message: string, { title = "Successful", button = "OK", mustAnswer, picture = <SuccessPicture /> }: Alert = {}): Promise<boolean> {
    return show({ picture, title, message, button }, mustAnswer ? lasting : undefined);
  }

  /** For money that is on its way. */
  static showSuccessPopUp(): Promise<boolean> {
    const message = "Your payment is pending. You will be notified once it is completed";
    return show({ picture: <WaitingPicture />, title: "Pending", message, button: "OK" }, lasting);
  }

  static showConfirmationDialog(title: string, description = "Do you want to unlink this account?"): Promise<boolean> {
    return show({ title, message: description, button: "Unlink", cancel: "Cancel" }, passing);
  }

  /** Any other question: gives true when the customer wants it. */
  static ask(choice: Choice): Promise<boolean> {
    return show(choice, choice.cancel ? undefined : passing);
  }

  /** Between two ways on: true for the first button, false for the second, nothing for neither. */
  static choose(choice: Choice & { cancel: string }): Promise<boolean | undefined> {
    return open(choice) as Promise<boolean | undefined>;
  }
}

/** Closed by its buttons alone. */
const lasting = { dismissible: false };
/** Closed by a tap beside it, too. Others only by a button or a way back. */
const passing = { dismissible: true };

function open(choice: Choice, options?: EntryOptions): Promise<unknown> {
  if (ZelvoPay.login?.isSaid(choice.message)) return Promise.resolve();
  // The dialog says what it means for the customer; what the network said of it would lie over that.
  snackBar.dismiss();
  return ZPayNavigationUtil.navigatorKey.show("dialog", <AlertCard {...choice} />, options);
}

async function show(choice: Choice, options?: EntryOptions): Promise<boolean> {
  return (await open(choice, options)) === true;
}

function AlertCard({ picture, title, message, button, cancel, neither, final }: Choice) {
  const { navigator, entry } = useEntry();
  // The dialog goes by its heading, and a message alone is one.
  const Message = title ? "p" : "h2";
  return (
    <div className="flex max-h-[calc(100dvh-40px)] w-[335px] max-w-[calc(100vw-40px)] flex-col items-center rounded-2xl bg-white p-5 text-center">
      {picture}
      {title && <h2 className="mt-3 text-xl font-semibold">{title}</h2>}
      {/* Some of the texts have lines of their own. */}
      <Message className="mt-2 mb-6 min-h-0 overflow-y-auto break-words whitespace-pre-line text-ink-soft">{message}</Message>
      <div className="w-full space-y-2">
        <PrimaryButton final={final} text={button} onTap={() => navigator.close(entry, true)} />
        {cancel && <PrimaryButton final={final} text={cancel} isPrimaryButton={false} onTap={() => navigator.close(entry, false)} />}
        {neither && <PrimaryButton text={neither} isPrimaryButton={false} onTap={() => navigator.close(entry)} />}
      </div>
    </div>
  );
}
