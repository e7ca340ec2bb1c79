/*
 * Fills the space it is given with a prompt to sign in, whose button opens the dialog of
 * `GuestUserLoginManager`. It keeps no state of its own: the host hears through `onLoading` that a
 * sign-in is waiting and decides what to show meanwhile, as `CustomerContent` does by changing its
 * screen state.
 */
import { Button } from "toolkit/ui/button.tsx";
import { ArrowRightIcon } from "toolkit/ui/icons.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import picture from "../assets/pngs/guest_login.svg";
import { GuestUserLoginManager } from "../utils/guest_user_login_manager.tsx";
import { CommonAppBar } from "./common_app_bar.tsx";

interface GuestLoginViewProps {
  /** Told while a social sign-in waits for its answer. */
  onLoading: (isLoading: boolean) => void;
  /**
   * Off unless asked for, so a host with a bar of its own doesn't get a second one.
   */
  hasAppBar?: boolean;
}

/** Stands in for what only signed-in customers have. */
export function GuestLoginView({ onLoading, hasAppBar = false }: GuestLoginViewProps) {
  return (
    <div className="flex h-full flex-col bg-white">
      {hasAppBar && CommonAppBar.getAppBar("Login Now")}
      <div className="min-h-0 flex-1">
        <StatusPage
          picture={picture}
          title="Oh no! Not logged in?"
          text={
            <span className="whitespace-pre-wrap">
              {"You need to be a registered user to view the information.  Please Login Now."}
            </span>
          }
        >
          <Button onTap={() => void GuestUserLoginManager.instance.showDialog({ onLoading })}>
            Login Now
            <ArrowRightIcon size={18} />
          </Button>
        </StatusPage>
      </div>
    </div>
  );
}
