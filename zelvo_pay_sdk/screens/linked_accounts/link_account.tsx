import type { ReactElement } from "react";
import { Page } from "toolkit/ui/page.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { CardIcon, PhoneIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { CardListScreen } from "./card_list_screen.tsx";
import { MfsListScreen } from "./mfs_list_screen.tsx";

/** The cards and mobile wallets that the older gateway keeps for the customer. */
export function LinkAccount() {
  return (
    <Page className="px-4" appBar={<NewAppbar title="Link Account" />}>
      <Row icon={<PhoneIcon />} title="Link MFS Accounts" opens={<MfsListScreen />} />
      <Row icon={<CardIcon />} title="Link Cards" opens={<CardListScreen />} />
    </Page>
  );
}

function Row({ icon, title, opens }: { icon: ReactElement; title: string; opens: ReactElement }) {
  return (
    <button
      type="button"
      className="flex w-full items-center gap-3.5 border-b border-surface-strong py-3.5 text-left font-medium last:border-0 active:bg-black/5"
      onClick={() => void ZPayNavigationUtil.goToNextScreen(opens)}
    >
      <span className="flex size-11 items-center justify-center rounded-full bg-primary/10 text-primary">{icon}</span>
      <span className="flex-1">{title}</span>
      <RowArrow />
    </button>
  );
}
