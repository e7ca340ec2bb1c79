import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { Page } from "toolkit/ui/page.tsx";
import { Slidable } from "toolkit/ui/slidable.tsx";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { BottomSheetLoader } from "../../global_widget/bottom_sheet_loader.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import type { ZPayApiResult } from "../../utils/networking/api_result.ts";
import { NoAccLinkedView } from "./link_account_result_view.tsx";

interface Calls<Account> {
  /** Nothing when they can't be loaded. */
  load: () => Promise<Account[] | undefined>;
  remove: (id: string) => Promise<ZPayApiResult<{ issuccess?: boolean; message?: string }>>;
}

/** What the older gateway keeps of one kind. */
export class LinkAccountController<Account extends { id?: string }> {
  accounts: Account[] | undefined = undefined;
  private readonly context: ViewContext;
  private readonly calls: Calls<Account>;

  constructor(context: ViewContext, calls: Calls<Account>) {
    this.context = context;
    this.calls = calls;
    observeState(this);
  }

  initState(): void {
    void this.context.whileReading(<BottomSheetLoader title="Please Wait" />, this.load);
  }

  async load(): Promise<void> {
    const loaded = await this.calls.load();
    this.accounts = loaded ?? this.accounts ?? [];
  }

  async remove({ id = "" }: Account): Promise<void> {
    const { data, message } = await this.context.whileLoading(<BottomSheetLoader title="Please Wait" />, () => this.calls.remove(id));
    if (data?.issuccess) await this.load();
    else await CustomAlertPopUp.errorAlert(data?.message ?? message ?? "");
  }
}

interface OlderAccountsPageProps<Account extends { id?: string }> {
  title: string;
  linked: LinkAccountController<Account>;
  /** Asked before one is unlinked. */
  question: [title: string, text: string];
  renderRow: (account: Account) => ReactNode;
  onAdd: () => void;
}

export const OlderAccountsPage = observer(function OlderAccountsPage<Account extends { id?: string }>(props: OlderAccountsPageProps<Account>) {
  const { title, linked, question, renderRow, onAdd } = props;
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
      {linked.accounts?.length === 0 && <NoAccLinkedView />}
      {linked.accounts?.map((account) => (
        <Slidable key={account.id} label="Unlink" onAction={() => void unlink(account)}>
          {renderRow(account)}
        </Slidable>
      ))}
    </Page>
  );
});
