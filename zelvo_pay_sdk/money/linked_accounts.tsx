import { isUnsent, whyNot } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import {
  type AccountToLink,
  type MiddlewareLinkAccountData,
  MiddlewareLinkAccountRepository,
  type MiddlewareLinkUrlType,
  type Unlinked,
} from "./linked_account_repository.ts";

/** What became of linking or removing an account. Nothing when that couldn't be found out. */
type IsDone = boolean | undefined;

export const noAnswerAboutAccounts = "No answer so far. Please look at your linked accounts before you try again.";

function tellWhether(isDone: IsDone, yes: string, no: string): IsDone {
  if (isDone) ZPayToastHelper.showSuccessToast(yes);
  else ZPayToastHelper.showError(isDone === false ? no : noAnswerAboutAccounts);
  return isDone;
}

/** Links an account, and tells the customer. Without a yes the linked ones are read: it may be among them all the same. */
export async function link(account: AccountToLink, yes: string, no: string): Promise<IsDone> {
  const reply = await MiddlewareLinkAccountRepository.middlewareLinkAccount(account);
  if (reply.ok && reply.data.issuccess) return tellWhether(true, yes, no);
  const linked = isUnsent(reply) ? [] : await soon(MiddlewareLinkAccountRepository.linkedLike(account, "ALL"));
  return tellWhether(linked && linked.length > 0, yes, whyNot(reply, no));
}

/** Lets an account go, and tells the customer. Without a yes the linked ones are read: true when it is among them no more. */
export async function remove(
  account: MiddlewareLinkAccountData,
  gatewayId: string,
  unlink: Unlink,
  message = "Account deleted successfully",
): Promise<IsDone> {
  const { isDone, reason, isUnsent } = await unlink(account);
  const isGone = isDone || (!isUnsent && (await soon(isMissing(account, gatewayId))));
  return tellWhether(isGone, message, reason || "Account delete failed");
}

async function isMissing(account: MiddlewareLinkAccountData, gatewayId: string): Promise<IsDone> {
  const reply = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList("ALL", gatewayId);
  return reply.ok && reply.data.issuccess ? !reply.data.data?.some(({ id }) => id === account.id) : undefined;
}

type Unlink = (account: MiddlewareLinkAccountData) => Promise<Unlinked>;

/** What the customer has linked at the gateway that was chosen last. */
export class LinkedAccounts {
  accounts: MiddlewareLinkAccountData[] = [];
  isLoading = false;
  /** They could not be loaded: none shown doesn't mean that there is none. */
  hasFailed = false;
  private type: MiddlewareLinkUrlType = "ALL";
  private gatewayId: string | undefined = undefined;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  async getMiddlewareLinkedAccountList(type: MiddlewareLinkUrlType, gatewayId: string): Promise<void> {
    // What belongs to another bank must never pass for this one's, even when nothing can be loaded.
    if (gatewayId !== this.gatewayId) this.accounts = [];
    this.gatewayId = gatewayId;
    this.type = type;
    // No loader of its own: on a slow network the way back must stay open.
    this.isLoading = true;
    const reply = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList(type, gatewayId);
    this.isLoading = false;
    if (!this.context.mounted) return;
    const isLoaded = reply.ok && reply.data.issuccess === true;
    this.hasFailed = !isLoaded;
    if (isLoaded) this.accounts = reply.data.data ?? [];
    else if (reply.ok && reply.data.message) await CustomAlertPopUp.errorAlert(reply.data.message);
  }

  loadAgain(): Promise<void> {
    return this.getMiddlewareLinkedAccountList(this.type, this.gatewayId ?? "");
  }

  async remove(account: MiddlewareLinkAccountData, unlink: Unlink, message?: string): Promise<void> {
    const isGone = await this.context.whileLoading(<Spinner />, () => remove(account, this.gatewayId ?? "", unlink, message));
    if (isGone) this.accounts = this.accounts.filter(({ id }) => id !== account.id);
  }
}

/** True for an account that must be removed at the older gateway, too. */
export const isAtOlderGateway = ({ isActive, zpayId, gateway }: MiddlewareLinkAccountData, keyword: string): boolean =>
  isActive === true && zpayId !== undefined && gateway?.keyword?.toUpperCase() === keyword;
