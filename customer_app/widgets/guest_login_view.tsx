import picture from "../assets/pngs/guest_login.png";
import { GuestUserLoginManager } from "../utils/guest_user_login_manager.tsx";
import { CommonAppBar } from "./common_app_bar.tsx";

interface GuestLoginViewProps {
  /** Told while a social sign-in waits for its answer. */
  onLoading: (isLoading: boolean) => void;
  hasAppBar?: boolean;
}

/** Stands in for what only signed-in customers have. */
export function GuestLoginView({ onLoading, hasAppBar = false }: GuestLoginViewProps) {
  return (
    <div className="flex h-full flex-col bg-white">
      {hasAppBar && CommonAppBar.getAppBar("Login Now")}
      <div className="min-h-0 flex-1 overflow-y-auto">
        <div className="flex min-h-full flex-col items-center justify-center px-8 py-6 text-center">
          <img src={picture} alt="" width={200} height={200} />
          <h2 className="mt-4 font-semibold text-ink">Oh no! Not logged in?</h2>
          <p className="mt-2 mb-7 max-w-80 text-sm/[1.6] whitespace-pre-wrap text-ink-soft">
            {"You need to be a registered user to view the information.  Please Login Now."}
          </p>
          <button
            type="button"
            className="flex h-12 w-full max-w-72 items-center justify-center gap-2.5 rounded-[14px] bg-primary font-medium text-white active:brightness-90"
            onClick={() => void GuestUserLoginManager.instance.showDialog(onLoading)}
          >
            Login Now
            <svg width="18" height="18" viewBox="0 0 18 18" aria-hidden="true">
              <path d="M3 9h12M10.5 4.5 15 9l-4.5 4.5" fill="none" stroke="currentColor" strokeWidth="1.8" strokeLinecap="round" strokeLinejoin="round" />
            </svg>
          </button>
        </div>
      </div>
    </div>
  );
}
