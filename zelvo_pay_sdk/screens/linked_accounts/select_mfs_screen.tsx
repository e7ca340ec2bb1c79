import { useEffect } from "react";
import { Loaded } from "toolkit/loaded.ts";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { gatewaysWith } from "../../money/known_accounts.ts";
import { linkMfsAccount } from "../add_money/account_linking.tsx";
import { LinkAccountPinScreen } from "./link_account_pin_screen.tsx";
import { type ActiveMfsListPayload, LinkAccountRepository } from "./link_account_repository.ts";
import { LinkAccountResultView } from "./link_account_result_view.tsx";

async function readWallets() {
  const [all, gateways] = await Promise.all([LinkAccountRepository.getActiveMfsList(), gatewaysWith((keyword) => keyword === "NAGAD")]);
  return all && gateways && { all, gateways };
}

/** The mobile wallets that can be linked. Closes once one is. */
export function SelectMfsScreen() {
  const { context, wallets } = useViewState((context) => ({ context, wallets: new Loaded(readWallets) }));
  useEffect(() => void wallets.load(), [wallets]);

  const link = async ({ keyword = "" }: ActiveMfsListPayload) => {
    if (!(await context.push(<LinkAccountPinScreen act={async () => true} />))) return;
    const gateway = wallets.value?.gateways.find((one) => keyword.toUpperCase().startsWith(one.keyword!));
    if (!(await linkMfsAccount(context, gateway, { keyword, failure: (message) => message || "Account Link Failed" }))) return;
    context.close();
    void context.navigator.push(<LinkAccountResultView type="mfs" />);
  };
  return (
    <Page className="px-4" appBar={<NewAppbar title="Link MFS Account" />}>
      <LoadedView of={wallets} what="mobile wallets">
        {({ all }) => (
          <>
            <h2 className="pt-4 pb-1 text-sm font-medium text-ink-muted">Account Select</h2>
            {all.map((wallet) => (
              <button
                key={wallet.keyword}
                type="button"
                className="flex w-full items-center gap-3.5 border-b border-surface-strong py-3.5 text-left font-medium last:border-0 active:bg-black/5"
                onClick={() => void link(wallet)}
              >
                <CustomImageView image={wallet.icon_url} className="size-11 rounded-full" />
                <span className="flex-1">{wallet.name}</span>
                <RowArrow />
              </button>
            ))}
          </>
        )}
      </LoadedView>
    </Page>
  );
}
