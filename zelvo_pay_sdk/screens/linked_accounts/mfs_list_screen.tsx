import { useEffect } from "react";
import { Loaded } from "toolkit/loaded.ts";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { PaymentWebView } from "../../money/gateway_page.tsx";
import { queryOf } from "../../money/gateway_result.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { insist } from "../add_money/account_linking.tsx";
import { AddMoneyRepo } from "../add_money/add_money_repo.ts";
import { LinkAccountPinScreen } from "./link_account_pin_screen.tsx";
import { LinkAccountRepository, type MfsRecentListPayload } from "./link_account_repository.ts";
import { LinkAccountResultView } from "./link_account_result_view.tsx";
import { LinkAccountController, OlderAccountsPage } from "./older_accounts.tsx";

export function MfsListScreen() {
  const { getMfsRecentList: load, deleteRecentMfs: remove } = LinkAccountRepository;
  const linked = useViewState((context) => new LinkAccountController<MfsRecentListPayload>(context, { load, remove }));
  const add = async () => {
    await ZPayNavigationUtil.goToNextScreen(<SelectMfsScreen />);
    await linked.accounts.load();
  };
  return (
    <OlderAccountsPage
      title="Linked MFS Account"
      linked={linked}
      question={["Unlink account", "Do you want to unlink this mfs account?"]}
      onAdd={() => void add()}
      nameOf={({ account_no = "" }) => account_no}
      renderRow={({ account_no, icon_url }) => (
        <p className="flex items-center gap-3.5 py-3.5 font-medium">
          <CustomImageView image={icon_url} className="size-11 rounded-full" />
          {account_no}
        </p>
      )}
    />
  );
}

/** The mobile wallets that can be linked. Closes once one is. */
function SelectMfsScreen() {
  const { context, wallets } = useViewState((context) => ({ context, wallets: new Loaded(LinkAccountRepository.getActiveMfsList) }));
  const { navigator, entry } = context;
  useEffect(() => void wallets.load(), [wallets]);

  const fail = (message = "Account Link Failed") => CustomAlertPopUp.errorAlert(message);
  /** Gives the page on which the wallet asks its owner. */
  const begin = async (keyword: string) => {
    const reply = await AddMoneyRepo.createLinkNagad(keyword);
    const { issuccess, payload, message } = reply.ok ? reply.data : {};
    return issuccess && payload ? payload : void fail(message);
  };
  const link = async (keyword: string) => {
    const address = (await navigator.push(<LinkAccountPinScreen act={() => begin(keyword)} />)) as string | undefined;
    if (!address) return;
    const readResult = (end: string) => (end.includes("/mfsinapi/link-account/") ? queryOf(end) : undefined);
    const page = <PaymentWebView title="Link Account" address={address} readResult={readResult} closesByBack />;
    const result = (await navigator.push(page)) as Record<string, string> | undefined;
    if (!result) return;
    const data = await insist(context, "Account Link Failed", () => AddMoneyRepo.executeNagadLink(result, keyword.toLowerCase()));
    if (!data) return;
    if (!data.issuccess) return void fail(data.message);
    navigator.close(entry);
    void navigator.push(<LinkAccountResultView type="mfs" />);
  };
  return (
    <Page className="px-4" appBar={<NewAppbar title="Link MFS Account" />}>
      <LoadedView of={wallets} what="mobile wallets">
        {(all) => (
          <>
            <h2 className="pt-4 pb-1 text-sm font-medium text-ink-muted">Account Select</h2>
            {all.map(({ name, icon_url, keyword = "" }) => (
              <button
                key={keyword}
                type="button"
                className="flex w-full items-center gap-3.5 border-b border-surface-strong py-3.5 text-left font-medium last:border-0 active:bg-black/5"
                onClick={() => void link(keyword)}
              >
                <CustomImageView image={icon_url} className="size-11 rounded-full" />
                <span className="flex-1">{name}</span>
                <RowArrow />
              </button>
            ))}
          </>
        )}
      </LoadedView>
    </Page>
  );
}
