/*
 * Shows who is signed in and offers the change of PIN, the wallet's web pages and the logout. The
 * web pages come from one table, whose rows give the title, the icon and the path that is added to
 * the configured address. Logging out asks first and then leaves the work to the global
 * controller. The customer's name, number and picture come from that same controller, read inside
 * an observer so that the page follows their changes.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { FlavourConfig } from "toolkit/flavour.ts";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { Card } from "../../global_widget/card.tsx";
import { ZPayCommonWebView } from "../../global_widget/common_webview.tsx";
import { ChatIcon, DocumentIcon, GaugeIcon, GiftIcon, LockIcon, ShieldIcon, SignOutIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { WarningPicture } from "../../global_widget/pictures.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ChangePin } from "../screens.tsx";

/** The pages of the wallet's web site, by where they lie on it. */
const pages: [title: string, icon: ReactNode, page: string][] = [
  ["Terms & Conditions", <DocumentIcon key="terms" />, "terms-conditions"],
  ["Privacy Policy", <ShieldIcon key="privacy" />, "privacy-policy-2"],
  ["Transaction Limits", <GaugeIcon key="limits" />, "transaction-limits"],
  ["Ongoing Offers", <GiftIcon key="offers" />, "ongoing-offers"],
  ["ZelvoPay Feedback", <ChatIcon key="feedback" />, "feedback"],
];

async function signOut(): Promise<void> {
  const wantsIt = await CustomAlertPopUp.ask({
    picture: <WarningPicture />,
    title: "Logout!",
    message: "Do you want to logout from your Zelvo Pay wallet?",
    button: "Logout",
  });
  // Without a yes nothing is touched and the customer stays signed in. After a yes, the controller
  // is also asked to lead home, as this page is about a wallet that is no longer bound.
  if (wantsIt) await find(ZPayGlobalController).unbindZelvo({ routeToHome: true });
}

/** Who is signed in to the wallet, and what they can look up or change. */
export const ZelvoPaySettingsScreen = observer(function ZelvoPaySettingsScreen() {
  const { customerFullName, sourceWallet, userAppConfig } = find(ZPayGlobalController);
  // Address and path are joined with nothing between them, so the configured address has to end in
  // a slash for "feedback" to become a page of its own.
  const open = (title: string, page: string) =>
    void ZPayNavigationUtil.goToNextScreen(<ZPayCommonWebView title={title} address={FlavourConfig.text("zelvo_pay_web_url") + page} />);
  // The path of a page also serves as the React key of its tile, so two rows of the table must not
  // share one.
  return (
    <Page appBar={<NewAppbar title="Account & Settings" />} className="space-y-3 bg-surface-strong p-4">
      <Card title="My account">
        <div className="flex items-center gap-3">
          <UserProfileImage picture={userAppConfig.Selfi_Image} size={48} />
          <div className="min-w-0">
            <p className="font-semibold break-words">{customerFullName}</p>
            <p className="text-sm text-ink-muted">{sourceWallet}</p>
          </div>
        </div>
      </Card>
      <Card title="Settings">
        <CommonListTile title="Change pin" icon={<LockIcon />} onTap={() => void ZPayNavigationUtil.goToNextScreen(<ChangePin />)} />
        {pages.map(([title, icon, page]) => (
          <CommonListTile key={page} title={title} icon={icon} onTap={() => open(title, page)} />
        ))}
        <CommonListTile title="Logout from Zelvo Pay" icon={<SignOutIcon />} isDangerous onTap={() => void signOut()} />
      </Card>
      <p className="py-2 text-center text-xs text-ink-muted">Version 0.0.57</p>
    </Page>
  );
});

interface CommonListTileProps {
  title: string;
  icon: ReactNode;
  /**
   * Marks a tile such as the logout with the danger colour, on its words and behind its icon.
   * False when left out.
   */
  isDangerous?: boolean;
  onTap: () => void;
}

/**
 * One row of a settings card, the whole of which can be tapped. The line below a row is dropped
 * for the last child, so the tiles have to be direct neighbours within one parent. The icon is
 * sized by its round frame, which is why callers pass it without a size.
 */
function CommonListTile({ title, icon, isDangerous = false, onTap }: CommonListTileProps) {
  return (
    <button
      type="button"
      className={`flex w-full items-center gap-3 border-b border-surface-strong py-3 text-left font-medium last:border-0 active:opacity-60 ${
        isDangerous ? "text-danger" : ""
      }`}
      onClick={onTap}
    >
      <span className={`flex size-9 items-center justify-center rounded-full *:size-5 ${isDangerous ? "bg-danger/10" : "bg-surface-strong"}`}>
        {icon}
      </span>
      <span className="flex-1">{title}</span>
      <RowArrow />
    </button>
  );
}
