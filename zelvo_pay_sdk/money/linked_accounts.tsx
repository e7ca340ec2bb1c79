import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../global_widget/alert_popup.tsx";
import { ZPayToastHelper } from "../utils/helpers/toast_helper.ts";
import {
  type MiddlewareLinkAccountData,
  MiddlewareLinkAccountRepository,
  type MiddlewareLinkUrlType,
} from "./linked_account_repository.ts";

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

  /** `unlink` tells whether the service has let go of it. */
  async remove(
    account: MiddlewareLinkAccountData,
    unlink: (account: MiddlewareLinkAccountData) => Promise<boolean>,
    message = "Account deleted successfully",
  ): Promise<void> {
    if (!(await this.context.whileLoading(<Spinner />, () => unlink(account)))) return ZPayToastHelper.showError("Account delete failed");
    this.accounts = this.accounts.filter(({ id }) => id !== account.id);
    ZPayToastHelper.showSuccessToast(message);
  }
}

/** True for an account that must be removed at the older gateway, too. */
export const isAtOlderGateway = ({ isActive, zpayId, gateway }: MiddlewareLinkAccountData, keyword: string): boolean =>
  isActive === true && zpayId !== undefined && gateway?.keyword?.toUpperCase() === keyword;
