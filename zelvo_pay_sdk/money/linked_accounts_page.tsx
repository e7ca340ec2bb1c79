/*
 * Draws the linked accounts as cards and hands taps to the caller: a tap on a card goes to
 * `onPicked`, a confirmed "Unlink" to `onUnlink`. Nothing here changes the list itself; cards come
 * and go as `linked.accounts` does, which the observer follows. The only state kept here is
 * `isEditing`, which swaps the heading, the row arrows and the add button for "Unlink" buttons. An
 * empty list shows a retry view after a failed load, otherwise a picture with words that depend on
 * `kind`.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "toolkit/ui/button.tsx";
import { PencilIcon, PlusIcon } from "toolkit/ui/icons.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { useFresh } from "toolkit/view_state.ts";
import nothingHere from "../assets/nothing_here.svg";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { Card } from "../global_widget/card.tsx";
import { CustomImageView } from "../global_widget/custom_image_view.tsx";
import { NewAppbar } from "../global_widget/new_appbar.tsx";
import { NotLoaded } from "../global_widget/not_loaded.tsx";
import type { AccountKind } from "./gateway_home.tsx";
import type { KnownAccount } from "./known_accounts.ts";
import type { LinkedAccounts } from "./linked_accounts.tsx";

interface LinkedAccountsPageProps {
  title: string;
  /** What an empty list calls missing. Left out, it says "No data found". */
  kind?: AccountKind;
  /**
   * `hasFailed` may be true while `accounts` still holds some: the cards then stay, with a retry
   * line above them.
   */
  linked: Pick<LinkedAccounts, "accounts" | "isLoading" | "hasFailed" | "loadAgain" | "refresh">;
  /** Over the list: the sign of the source, what these are, and a line more. */
  icon: string | undefined;
  /**
   * The number of accounts is put behind it: "My cards" with 3 of them reads "My cards (3)".
   */
  heading: string;
  subheading: string;
  /** A title, and lines below it. */
  describe: (account: KnownAccount) => (string | undefined)[];
  onPicked: (account: KnownAccount) => void;
  /** False where a tap beside "Unlink" must do nothing. */
  picksWhileEditing?: boolean;
  /**
   * Called only after the customer has confirmed. Its result isn't waited for, so the caller deals
   * with failures.
   */
  onUnlink: (account: KnownAccount) => void;
  /** The words for another account. */
  add: string;
  /** The words for letting accounts go. */
  edit?: string;
  onAdd: () => void;
}

const nothingThere: Record<AccountKind, [title: string, text: string]> = {
  MFS: ["MFS account not found", "Easily transfer money to your MFS account by linking your MFS account now."],
  CARD: ["Card Not Found", "Easily transfer money to your card by linking your card now."],
  BANK: ["Bank account not found", "Easily transfer money to your bank account by linking your bank account now."],
};

/** The accounts that the customer has linked at a gateway: to choose one, to add one, to let one go. */
export const LinkedAccountsPage = observer(function LinkedAccountsPage(props: LinkedAccountsPageProps) {
  const { title, kind, linked, describe, onPicked, onUnlink, add, onAdd, picksWhileEditing = true } = props;
  const [isEditing, setIsEditing] = useState(false);
  const { accounts } = linked;
  // Letting the last account go ends editing. Otherwise the add button would stay hidden, and an
  // account linked later would show up with "Unlink" under it. Setting state while rendering is
  // fine here: React renders again at once, and the condition is false by then.
  if (isEditing && !accounts.length) setIsEditing(false);
  useFresh(() => linked.refresh());
  const unlink = async (account: KnownAccount) => {
    if (await CustomAlertPopUp.showConfirmationDialog("Delete ")) onUnlink(account);
  };
  // False while editing or without accounts, so the app bar gets no button. `> 0` matters: a bare
  // length of 0 would be drawn by React as the text "0".
  const edit = accounts.length > 0 && !isEditing && (
    <Button kind="plain" size="small" icon={<PencilIcon size={16} />} onTap={() => setIsEditing(true)}>
      {props.edit ?? "Edit"}
    </Button>
  );
  // Without a `kind` the array has one element, so `hint` is undefined and only the title is
  // given.
  const [missing, hint] = kind ? nothingThere[kind] : ["No data found"];
  return (
    <Page
      className={accounts.length ? "space-y-3 bg-surface-strong p-4" : ""}
      appBar={<NewAppbar title={title} closes={isEditing} onBack={isEditing ? () => setIsEditing(false) : undefined} actions={edit} />}
      overlay={linked.isLoading && <LoadingViewTransparent isVisible />}
      bottom={
        !isEditing && (
          <div className="bg-white p-4">
            <Button icon={<PlusIcon size={18} />} onTap={onAdd}>
              {add}
            </Button>
          </div>
        )
      }
    >
      {!accounts.length &&
        (linked.hasFailed ? (
          <NotLoaded what="linked accounts" onRetry={() => void linked.loadAgain()} />
        ) : (
          <StatusPage picture={nothingHere} height={120} title={missing} text={hint} />
        ))}
      {accounts.length > 0 && linked.hasFailed && <RetryLine onRetry={() => void linked.loadAgain()} />}
      {accounts.length > 0 && !isEditing && (
        <div className="flex items-center gap-3 px-1">
          <CustomImageView image={props.icon} className="size-10 rounded-full" />
          <div>
            <h2 className="font-semibold">
              {props.heading} ({accounts.length})
            </h2>
            <p className="text-xs text-ink-muted">{props.subheading}</p>
          </div>
        </div>
      )}
      {accounts.map((account) => {
        // The first text is the name, the rest are lines in their order: ["Savings", "City",
        // undefined] gives the name "Savings" and two lines, the second one empty.
        const [name, ...lines] = describe(account);
        // "Unlink" stands beside the card's button, not inside it, so tapping it doesn't also call
        // `onPicked`.
        return (
          <Card key={account.id}>
            <button
              type="button"
              disabled={isEditing && !picksWhileEditing}
              className="flex w-full items-center gap-3 text-left"
              onClick={() => onPicked(account)}
            >
              <CustomImageView image={account.gateway?.icon} className="size-10 rounded-lg" />
              <span className="min-w-0 flex-1">
                <span className="block font-semibold break-words">{name}</span>
                {lines.map((line, at) => (
                  <span key={at} className="block text-xs break-words text-ink-muted">
                    {line}
                  </span>
                ))}
              </span>
              {!isEditing && <RowArrow />}
            </button>
            {isEditing && (
              <button
                type="button"
                className="-mb-4 mt-3 h-12 w-full border-t border-surface-strong text-sm font-medium text-danger"
                onClick={() => void unlink(account)}
              >
                Unlink
              </button>
            )}
          </Card>
        );
      })}
    </Page>
  );
});
