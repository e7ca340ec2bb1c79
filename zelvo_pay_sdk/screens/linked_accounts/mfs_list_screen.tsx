import { useViewState } from "toolkit/view_state.ts";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { LinkAccountRepository, type MfsRecentListPayload } from "./link_account_repository.ts";
import { SelectMfsScreen } from "./select_mfs_screen.tsx";
import { LinkAccountController, OlderAccountsPage } from "./older_accounts.tsx";

export function MfsListScreen() {
  const linked = useViewState(
    (context) =>
      new LinkAccountController<MfsRecentListPayload>(context, {
        kind: "mfs",
        read: LinkAccountRepository.getMfsRecentList,
        isGateway: (keyword) => keyword === "NAGAD",
        isSame: ({ id, account_no }, { zpayId, mfsAccountNumber }) => zpayId === id || mfsAccountNumber === account_no,
        describe: ({ mfsAccountNumber, gateway }) => ({ account_no: mfsAccountNumber, icon_url: gateway?.icon }),
      }),
  );
  return (
    <OlderAccountsPage
      title="Linked MFS Account"
      linked={linked}
      question={["Unlink account", "Do you want to unlink this mfs account?"]}
      onAdd={() => void ZPayNavigationUtil.goToNextScreen(<SelectMfsScreen />)}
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
