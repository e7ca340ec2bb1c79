/*
 * Shows the accounts linked for the chosen source and lets the customer pick one, unlink one or
 * add another. The screen keeps no list of its own: it reads and changes the `sources` object it
 * was given, so a pick made here is what the payment goes on with.
 */
import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import type { KnownAccount } from "../../money/known_accounts.ts";
import { remove } from "../../money/linked_accounts.tsx";
import { LinkedAccountsPage } from "../../money/linked_accounts_page.tsx";
import { describeAccount } from "./make_payment_to_widget.tsx";
import { linkAnother } from "./merchant_payment_card_info_input_screen.tsx";
import type { PaymentSources } from "./payment_sources.ts";

/** The linked accounts of the chosen kind: one to pay from, others to let go. */
export const MerchantPaymentLinkedItemsScreen = observer(function MerchantPaymentLinkedItemsScreen({ sources }: { sources: PaymentSources }) {
  const { navigator, entry } = useEntry();
  // `loadAgain` and `refresh` are called later without their object, so they mustn't depend on
  // `this` at the call.
  const { isLoading, hasFailed, loadAgain, refresh } = sources;
  const pick = (account: KnownAccount) => {
    sources.select({ account });
    navigator.close(entry);
  };
  const unlink = async (account: KnownAccount) => {
    // The account leaves the list only after `remove` reports success. Dropping it earlier would
    // hide an account that is still linked.
    if (await navigator.whileLoading(<Spinner />, () => remove(account))) sources.drop(account);
  };
  return (
    <LinkedAccountsPage
      title="Saved account"
      // A card counts as the bank account behind it.
      kind={sources.kind === "CARD" ? "BANK" : undefined}
      linked={{ accounts: sources.accounts.map(({ account }) => account), isLoading, hasFailed, loadAgain, refresh }}
      icon={sources.chosen?.icon}
      heading={sources.chosen?.nameEn ?? ""}
      subheading="Choose where the money comes from"
      describe={describeAccount}
      onPicked={pick}
      onUnlink={(account) => void unlink(account)}
      add="Add new"
      edit="Manage"
      onAdd={() => linkAnother(sources)}
    />
  );
});
