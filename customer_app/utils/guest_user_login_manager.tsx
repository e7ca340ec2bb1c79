import type { Entry, RouteName } from "toolkit/navigator.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { LoginRepository } from "../repository/login_repository.ts";
import { FacebookIcon, GoogleIcon, PhoneIcon } from "../screens/login/login_icons.tsx";
import { TermsLine } from "../screens/login/terms_line.tsx";
import type { LoginInterface } from "../screens/login/welcome/login_interface.ts";
import { LoginPresenter } from "../screens/login/welcome/login_presenter.tsx";
import { AllOverButton } from "../widgets/all_over_button.tsx";
import { Config } from "./config.ts";
import { DialogUtils } from "./helpers/dialog_utils.ts";
import { NavigationUtil } from "./navigation_util.tsx";
import { logout } from "./sign_in.ts";

interface GuestLogin {
  /**
   * Told true when a social sign-in starts to wait for the marketplace, false when the answer is there. Without it
   * a loader covers everything meanwhile.
   */
  onLoading?: (isLoading: boolean) => void;
  /** The page to come back to: the one on top when absent. */
  fromClassRoute?: RouteName;
}

/**
 * Asks a guest to sign in, by one sheet for the whole app. A finished sign-in fires `GuestLoginInfo` and comes
 * back to the screen that asked.
 */
export class GuestUserLoginManager implements LoginInterface {
  static readonly instance = new GuestUserLoginManager();
  private sheet: Entry | undefined;
  private onLoading: GuestLogin["onLoading"];
  private loader: Entry | undefined;

  /** Ends when the sheet is closed; a second call while it is on top does nothing. */
  async showDialog({ onLoading, fromClassRoute }: GuestLogin = {}): Promise<void> {
    const navigator = NavigationUtil.navigatorKey;
    if (this.sheet && navigator.top === this.sheet) return;
    // A link may have opened this screen over the sheet of another.
    navigator.close(this.sheet);
    this.onLoading = onLoading;
    const returnRoute = fromClassRoute ?? navigator.topPage?.name;
    const presenter = new LoginPresenter(this, new LoginRepository(), returnRoute);
    const { entry, closed } = navigator.open("sheet", <GuestLoginSheet presenter={presenter} returnRoute={returnRoute} />);
    this.sheet = entry;
    await closed;
  }

  onShowLoading(isLoading: boolean): void {
    if (this.onLoading) this.onLoading(isLoading);
    else if (isLoading) this.loader = DialogUtils.showLoader("Please wait...");
    else DialogUtils.hideLoader(this.loader);
  }
}

function GuestLoginSheet({ presenter, returnRoute }: { presenter: LoginPresenter; returnRoute: RouteName | undefined }) {
  const { navigator, entry } = useEntry();
  const then = (signIn: () => Promise<void>) => () => {
    navigator.close(entry);
    void signIn();
  };
  const continueWithPhone = async () => {
    // What the phone holds of the guest goes; where they want the service stays.
    await logout({ keepsPlace: true });
    await presenter.navigateToPhoneNumberView({ guestLoginRoute: returnRoute });
  };
  const outlined =
    "flex h-12 w-full items-center justify-center gap-3 rounded-[14px] border border-line font-medium text-ink active:bg-surface";
  return (
    <SheetFrame>
      <div className="flex flex-col px-5 pb-5">
        <h2 className="text-center text-xl font-semibold">Sign up or login</h2>
        <p className="mt-1.5 mb-6 text-center text-sm text-ink-soft">You must login to {Config.appName} app</p>
        <AllOverButton text="Continue with Phone" icon={<PhoneIcon />} onTap={then(continueWithPhone)} />
        <div className="my-5 flex items-center gap-3 text-sm text-ink-muted">
          <span className="h-px flex-1 bg-line" />
          or
          <span className="h-px flex-1 bg-line" />
        </div>
        <button type="button" className={outlined} onClick={then(() => presenter.googleLoginVerification())}>
          <GoogleIcon />
          Continue with Google
        </button>
        <button type="button" className={`mt-3 ${outlined}`} onClick={then(() => presenter.fbLoginVerification())}>
          <FacebookIcon />
          Continue with Facebook
        </button>
        <TermsLine presenter={presenter} className="mt-6" />
      </div>
    </SheetFrame>
  );
}
