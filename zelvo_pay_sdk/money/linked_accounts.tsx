import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import {
  type AccountToLink,
  type MiddlewareLinkAccountData,
  MiddlewareLinkAccountRepository,
  type MiddlewareLinkUrlType,
} from "./linked_account_repository.ts";

/** What became of linking or removing an account. Nothing when that couldn't be found out. */
type IsDone = boolean | undefined;

export function tellWhether(isDone: IsDone, yes: string, no: string): void {
  if (isDone) ZPayToastHelper.showSuccessToast(yes);
  else ZPayToastHelper.showError(isDone === false ? no : "No answer so far. Please look at your linked accounts before you try again.");
}

/** Links an account. Without a yes the linked ones are read: it may be among them all the same. */
export async function link(account: AccountToLink): Promise<IsDone> {
  const { data } = await MiddlewareLinkAccountRepository.middlewareLinkAccount(account);
  if (data?.issuccess) return true;
  const linked = await MiddlewareLinkAccountRepository.linkedLike(account, "ALL");
  return linked && linked.length > 0;
}

/** `unlink` tells whether the service says that it has let go of it. Without a yes the linked ones are read. */
export async function remove(account: MiddlewareLinkAccountData, gatewayId: string, unlink: Unlink): Promise<IsDone> {
  if (await unlink(account)) return true;
  const { data } = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList("ALL", gatewayId);
  return data?.issuccess ? !data.data?.some(({ id }) => id === account.id) : undefined;
}

type Unlink = (account: MiddlewareLinkAccountData) => Promise<boolean>;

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
    const { data } = await MiddlewareLinkAccountRepository.getMiddlewareLinkAccountList(type, gatewayId);
    this.isLoading = false;
    if (!this.context.mounted) return;
    this.hasFailed = !data?.issuccess;
    if (data?.issuccess) this.accounts = data.data ?? [];
    else if (data?.message) await CustomAlertPopUp.errorAlert(data.message);
  }

  loadAgain(): Promise<void> {
    return this.getMiddlewareLinkedAccountList(this.type, this.gatewayId ?? "");
  }

  async remove(account: MiddlewareLinkAccountData, unlink: Unlink, message = "Account deleted successfully"): Promise<void> {
    const isGone = await this.context.whileLoading(<Spinner />, () => remove(account, this.gatewayId ?? "", unlink));
    if (isGone) this.accounts = this.accounts.filter(({ id }) => id !== account.id);
    tellWhether(isGone, message, "Account delete failed");
  }
}

/** True for an account that must be removed at the older gateway, too. */
export const isAtOlderGateway = ({ isActive, zpayId, gateway }: MiddlewareLinkAccountData, keyword: string): boolean =>
  isActive === true && zpayId !== undefined && gateway?.keyword?.toUpperCase() === keyword;
