import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Loaded } from "toolkit/loaded.ts";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Slidable } from "toolkit/ui/slidable.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../../global_widget/bottom_sheet_loader.tsx";
import { TrashIcon } from "../../global_widget/icons.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { noAnswerAboutAccounts } from "../../money/linked_accounts.tsx";
import { wasDone } from "../../utils/networking/api_client.ts";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { NoAccLinkedView } from "./link_account_result_view.tsx";

interface Calls<Account> {
  /** Nothing when they can't be loaded. */
  load: () => Promise<Account[] | undefined>;
  remove: (id: string) => Promise<ZPayApiResult<{ issuccess?: boolean; message?: string }>>;
}

/** What the older gateway keeps of one kind. */
export class LinkAccountController<Account extends { id?: string }> {
  readonly accounts: Loaded<Account[]>;
  private readonly context: ViewContext;
  private readonly calls: Calls<Account>;

  constructor(context: ViewContext, calls: Calls<Account>) {
    this.context = context;
    this.calls = calls;
    this.accounts = new Loaded(calls.load);
    observeState(this);
  }

  initState(): void {
    void this.accounts.load();
  }

  /** Without an answer, what is still there tells whether it has gone. */
  async remove({ id = "" }: Account): Promise<void> {
    const isOther = (account: Account) => account.id !== id;
    const [reply, isGone] = await this.context.whileLoading(<BottomSheetLoader title="Please Wait" />, async () => {
      const answer = await this.calls.remove(id);
      return [answer, await wasDone(answer, async () => (await this.accounts.load())?.every(isOther))] as const;
    });
    if (isGone) return this.accounts.set((this.accounts.value ?? []).filter(isOther));
    if (isGone === undefined) return void CustomAlertPopUp.errorAlert(noAnswerAboutAccounts);
    // It may have been let go on another phone.
    void this.accounts.load();
    await CustomAlertPopUp.errorAlert((reply.ok ? reply.data.message : reply.message) ?? "");
  }
}

interface OlderAccountsPageProps<Account extends { id?: string }> {
  title: string;
  linked: LinkAccountController<Account>;
  /** Asked before one is unlinked. */
  question: [title: string, text: string];
  renderRow: (account: Account) => ReactNode;
  /** Tells accounts apart for those who don't see the row. */
  nameOf: (account: Account) => string;
  onAdd: () => void;
}

export const OlderAccountsPage = observer(function OlderAccountsPage<Account extends { id?: string }>(props: OlderAccountsPageProps<Account>) {
  const { title, linked, question, renderRow, nameOf, onAdd } = props;
  const unlink = async (account: Account) => {
    if (await CustomAlertPopUp.showConfirmationDialog(...question)) await linked.remove(account);
  };
  return (
    <Page
      className="px-4"
      appBar={<NewAppbar title={title} />}
      bottom={
        <div className="p-4">
          <PrimaryButton text="Add New Account" onTap={onAdd} />
        </div>
      }
    >
      <LoadedView of={linked.accounts} what="linked accounts">
        {(accounts) =>
          accounts.length === 0 ? (
            <NoAccLinkedView />
          ) : (
            accounts.map((account) => (
              <Slidable key={account.id} label="Unlink" onAction={() => void unlink(account)}>
                <div className="flex items-center gap-1">
                  <div className="min-w-0 flex-1">{renderRow(account)}</div>
                  <IconButton label={`Unlink ${nameOf(account)}`} className="text-danger" onTap={() => void unlink(account)}>
                    <TrashIcon size={20} />
                  </IconButton>
                </div>
              </Slidable>
            ))
          )
        }
      </LoadedView>
    </Page>
  );
});
