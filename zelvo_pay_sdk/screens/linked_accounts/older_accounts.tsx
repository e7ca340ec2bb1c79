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
import { type OlderRecord, removeAccount } from "../../money/account_removal.ts";
import { gatewaysWith, type KnownAccount, olderRecordOf, sourcesAt } from "../../money/known_accounts.ts";
import { noAnswerAboutAccounts } from "../../money/linked_accounts.tsx";
import { NoAccLinkedView } from "./link_account_result_view.tsx";

/** An account as the older gateway lists it, with what the middleware knows of it. Without an `id` only that one knows it. */
export type Both<Older> = Older & { known?: KnownAccount };

interface Register<Older> {
  kind: OlderRecord["kind"];
  /** Nothing when they can't be loaded. */
  read: () => Promise<Older[] | undefined>;
  /** Of the middleware's gateways, by their keyword. */
  isGateway: (keyword: string) => boolean;
  isSame: (account: Older, known: KnownAccount) => boolean;
  /** For what only the middleware knows. */
  describe: (known: KnownAccount) => Older;
}

/** The customer's accounts of one kind, whoever knows them. */
export class LinkAccountController<Older extends { id?: string }> {
  readonly accounts: Loaded<Both<Older>[]>;
  private readonly context: ViewContext;
  private readonly register: Register<Older>;

  constructor(context: ViewContext, register: Register<Older>) {
    this.context = context;
    this.register = register;
    this.accounts = new Loaded(() => this.read());
    observeState(this);
  }

  initState(): void {
    void this.accounts.load();
    this.context.keepFresh(() => this.accounts.load());
  }

  private async read(): Promise<Both<Older>[] | undefined> {
    const { read, isGateway, isSame, describe } = this.register;
    const atMiddleware = async () => {
      const gateways = await gatewaysWith(isGateway);
      return gateways && sourcesAt(gateways);
    };
    const [older, known] = await Promise.all([read(), atMiddleware()]);
    if (!older || !known) return undefined;
    const listed = older.map((account) => ({ ...account, known: known.find((one) => isSame(account, one)) }));
    const others = known.filter((one) => !listed.some((account) => account.known === one));
    return [...listed, ...others.map((one) => ({ ...describe(one), known: one }))];
  }

  async remove(account: Both<Older>): Promise<void> {
    const { id, known } = account;
    const { is, reason = "" } = await this.context.whileLoading(<BottomSheetLoader title="Please Wait" />, async () =>
      removeAccount(known, id ? { kind: this.register.kind, id } : known && (await olderRecordOf(known))),
    );
    if (is === "done") return this.accounts.set((this.accounts.value ?? []).filter((one) => one !== account));
    await CustomAlertPopUp.errorAlert(is === "not done" ? reason : noAnswerAboutAccounts);
  }
}

interface OlderAccountsPageProps<Account extends { id?: string }> {
  title: string;
  linked: LinkAccountController<Account>;
  /** Asked before one is unlinked. */
  question: [title: string, text: string];
  renderRow: (account: Both<Account>) => ReactNode;
  /** Tells accounts apart for those who don't see the row. */
  nameOf: (account: Account) => string;
  onAdd: () => void;
}

export const OlderAccountsPage = observer(function OlderAccountsPage<Account extends { id?: string }>(props: OlderAccountsPageProps<Account>) {
  const { title, linked, question, renderRow, nameOf, onAdd } = props;
  const unlink = async (account: Both<Account>) => {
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
              <Slidable key={account.id ?? account.known?.id} label="Unlink" onAction={() => void unlink(account)}>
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
