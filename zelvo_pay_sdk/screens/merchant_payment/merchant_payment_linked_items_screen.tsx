import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { type MiddlewareLinkAccountData, MiddlewareLinkAccountRepository } from "../../money/linked_account_repository.ts";
import { isAtOlderGateway, remove } from "../../money/linked_accounts.tsx";
import { LinkedAccountsPage } from "../../money/linked_accounts_page.tsx";
import { describeAccount } from "./make_payment_to_widget.tsx";
import { linkAnother } from "./merchant_payment_card_info_input_screen.tsx";
import { gatewayIdOf, type PaymentSources } from "./payment_sources.ts";

/** The linked accounts of the chosen kind: one to pay from, others to let go. */
export const MerchantPaymentLinkedItemsScreen = observer(function MerchantPaymentLinkedItemsScreen({ sources }: { sources: PaymentSources }) {
  const { navigator, entry } = useEntry();
  const { isLoading, hasFailed, loadAgain } = sources;
  const pick = (account: MiddlewareLinkAccountData) => {
    sources.select(sources.accounts.find((one) => one.account === account)!);
    navigator.close(entry);
  };
  const unlink = async (account: MiddlewareLinkAccountData) => {
    const { deleteMfsFromLegacyLinkAndMiddlewareUnlink, deleteMiddlewareLinkedAccount } = MiddlewareLinkAccountRepository;
    const atService = isAtOlderGateway(account, "NAGAD") ? deleteMfsFromLegacyLinkAndMiddlewareUnlink : deleteMiddlewareLinkedAccount;
    const { way } = sources.accounts.find((one) => one.account === account)!;
    const isGone = await navigator.whileLoading(<Spinner />, () => remove(account, gatewayIdOf(way), atService));
    if (!isGone) return;
    sources.drop(account);
    await sources.loadAgain();
  };
  return (
    <LinkedAccountsPage
      title="Saved account"
      kind={sources.kind ?? "CARD"}
      linked={{ accounts: sources.accounts.map(({ account }) => account), isLoading, hasFailed, loadAgain }}
      icon={sources.chosen?.icon}
      heading={sources.chosen?.nameEn ?? ""}
      subheading="Choose where the money comes from"
      describe={describeAccount}
      onPicked={pick}
      onUnlink={(account) => void unlink(account)}
      add="Add new"
      edit="Manage"
      onAdd={() => void linkAnother(sources)}
    />
  );
});
