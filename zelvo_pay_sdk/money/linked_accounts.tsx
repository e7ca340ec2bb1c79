import { isUnsent, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { Loaded } from "toolkit/loaded.ts";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { undisturbed } from "toolkit/unfinished.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import { keepAfterAll, removeAccount } from "./account_removal.ts";
import { accountsAt, type KnownAccount, olderRecordOf } from "./known_accounts.ts";
import { type AccountToLink, MiddlewareLinkAccountRepository, type MiddlewareLinkUrlType } from "./linked_account_repository.ts";

/** What became of linking or removing an account. Nothing when that couldn't be found out. */
type IsDone = boolean | undefined;

export const noAnswerAboutAccounts = "No answer so far. Please look at your linked accounts before you try again.";

function tellWhether(isDone: IsDone, yes: string, no: string): IsDone {
  if (isDone) ZPayToastHelper.showSuccessToast(yes);
  else ZPayToastHelper.showError(isDone === false ? no : noAnswerAboutAccounts);
  return isDone;
}

/** Links an account, and tells the customer. */
export async function link(account: AccountToLink, yes: string, no: string): Promise<IsDone> {
  const { isDone, reason } = await linkQuietly(account, no);
  return tellWhether(isDone, yes, reason);
}

/** Without a yes the linked ones are read: it may be among them all the same. */
export function linkQuietly(account: AccountToLink, no = ""): Promise<{ isDone: IsDone; reason: string }> {
  return undisturbed(async () => {
    const reply = await MiddlewareLinkAccountRepository.middlewareLinkAccount(account);
    const isLinked = reply.ok && reply.data.issuccess === true;
    const linked = isLinked || isUnsent(reply) ? [] : await soon(MiddlewareLinkAccountRepository.linkedLike(account, "ALL"));
    for (const { id = "" } of linked ?? []) await keepAfterAll(id);
    return { isDone: isLinked || (linked && linked.length > 0), reason: whyNot(reply, no) };
  });
}

/** Lets an account go, and tells the customer. */
export async function remove(account: KnownAccount, message = "Account deleted successfully"): Promise<IsDone> {
  const { is, reason } = await removeAccount(account, await olderRecordOf(account));
  return tellWhether(is === "unknown" ? undefined : is === "done", message, reason || "Account delete failed");
}

/** What the customer has linked at the gateway that was chosen last. */
export class LinkedAccounts {
  isLoading = false;
  private readonly list: Loaded<KnownAccount[]>;
  private type: MiddlewareLinkUrlType = "ALL";
  private gatewayId: string | undefined = undefined;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    this.list = new Loaded(() => accountsAt(this.gatewayId ?? "", this.type));
    observeState(this);
  }

  get accounts(): readonly KnownAccount[] {
    return this.list.value ?? [];
  }

  /** They could not be loaded: none shown doesn't mean that there is none. */
  get hasFailed(): boolean {
    return this.list.hasFailed;
  }

  async getMiddlewareLinkedAccountList(type: MiddlewareLinkUrlType, gatewayId: string): Promise<void> {
    // What belongs to another bank must never pass for this one's, even when nothing can be loaded.
    if (gatewayId !== this.gatewayId) this.list.clear();
    this.gatewayId = gatewayId;
    this.type = type;
    // No loader of its own: on a slow network the way back must stay open.
    this.isLoading = true;
    await this.list.load();
    this.isLoading = false;
    if (this.context.mounted && this.list.reason) await CustomAlertPopUp.errorAlert(this.list.reason);
  }

  loadAgain(): Promise<void> {
    return this.getMiddlewareLinkedAccountList(this.type, this.gatewayId ?? "");
  }

  /** Quietly. */
  refresh(): void {
    void this.list.load();
  }

  async remove(account: KnownAccount, message?: string): Promise<void> {
    const isGone = await this.context.whileLoading(<Spinner />, () => remove(account, message));
    if (isGone) this.list.set(this.accounts.filter(({ id }) => id !== account.id));
  }
}
