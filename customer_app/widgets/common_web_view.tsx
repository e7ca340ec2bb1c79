import { makeAutoObservable } from "mobx";
import { observer } from "mobx-react-lite";
import { createRef } from "react";
import { FlavourConfig } from "toolkit/flavour.ts";
import { ForeignPage, type ForeignPageHandle } from "toolkit/foreign_page.tsx";
import { launch } from "toolkit/launcher.ts";
import { snackBar } from "toolkit/messages.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { BackIcon } from "toolkit/ui/icons.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { Network } from "../utils/networking/network.ts";
import { ScreenStates } from "../utils/screen_states_enum.ts";
import { CommonAppBar } from "./common_app_bar.tsx";
import { focusListeners, scrollToField } from "./common_web_view_scripts.ts";

interface CommonWebViewProps {
  /** The campaign page when absent. */
  url?: string;
  title?: string;
  /** A back arrow alone takes the bar's place. It goes back in the page before it leaves the screen. */
  hideAppBar?: boolean;
}

class CommonWebViewState implements ViewState {
  screenState: ScreenStates = ScreenStates.LOADING_START;
  isLoading = false;
  readonly page = createRef<ForeignPageHandle>();
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    makeAutoObservable<this, "context">(this, { context: false, page: false }, { autoBind: true });
  }

  initState(): void {
    void this.checkNetwork();
  }

  get isPageShown(): boolean {
    return this.screenState === ScreenStates.HAS_DATA && !this.isLoading;
  }

  onStarted(): void {
    this.isLoading = true;
    this.screenState = ScreenStates.HAS_DATA;
  }

  onProgress(percent: number): void {
    this.isLoading = percent < 55;
  }

  onFinished(address: string): void {
    this.isLoading = false;
    if (address === defaultCampaignUrl()) this.page.current?.runScript(focusListeners);
  }

  onFailed(): void {
    this.isLoading = false;
    this.screenState = ScreenStates.ON_ERROR;
    void this.checkNetwork();
  }

  /** Videos open in their own app. */
  async mayNavigate(address: string): Promise<boolean> {
    this.isLoading = false;
    if (!address.startsWith(FlavourConfig.text("youtube_url"))) return true;
    await launch(address);
    return false;
  }

  /** A focused field must not stay under the keyboard. */
  onKeyboardMessage(text: string): void {
    try {
      const told = JSON.parse(text);
      if (told?.action === "focused") this.page.current?.runScript(scrollToField(String(told.id ?? "")));
    } catch {
      console.warn("The page sent something that is no message");
    }
  }

  async goBack(): Promise<void> {
    if (!(await this.page.current?.goBack())) this.context.close();
  }

  private async checkNetwork(): Promise<void> {
    const connected = await Network.instance.checkNetwork();
    if (!connected && this.context.mounted) this.screenState = ScreenStates.NO_INTERNET;
  }
}

function defaultCampaignUrl(): string {
  return FlavourConfig.text("default_campaign_url");
}

/** The app's browser for pages outside it: terms, campaigns, the help chat. */
export const CommonWebView = observer(function CommonWebView({ url, title = "", hideAppBar = false }: CommonWebViewProps) {
  const state = useViewState((context) => new CommonWebViewState(context));
  const again = <CommonWebView url={url} title={title} />;
  return (
    <div className="flex h-full flex-col bg-white">
      {hideAppBar ? (
        <div className="pt-safe shrink-0 px-2">
          <button
            type="button"
            aria-label="Back"
            className="mt-2 flex size-11 items-center justify-center rounded-full bg-white active:bg-black/5"
            onClick={() => void state.goBack()}
          >
            <BackIcon />
          </button>
        </div>
      ) : (
        CommonAppBar.getAppBar(title, { elevation: 0 })
      )}
      <main className="relative min-h-0 flex-1">
        <ForeignPage
          ref={state.page}
          address={url ?? defaultCampaignUrl()}
          covered={!state.isPageShown}
          mayNavigate={state.mayNavigate}
          channels={{ Toaster: (text) => snackBar.show(text), KeyboardChannel: state.onKeyboardMessage }}
          onStarted={state.onStarted}
          onProgress={state.onProgress}
          onFinished={state.onFinished}
          onFailed={state.onFailed}
        />
        {state.screenState === ScreenStates.LOADING_START && <LoadingView />}
        {state.screenState === ScreenStates.ON_ERROR && (
          <div className="absolute inset-0">
            <ErrorView screen={again} />
          </div>
        )}
        {state.screenState === ScreenStates.NO_INTERNET && (
          <div className="absolute inset-0">
            <NoInternetView screen={again} />
          </div>
        )}
        {state.isLoading && (
          <div className="absolute inset-0 flex items-center justify-center bg-white">
            <Spinner />
          </div>
        )}
      </main>
    </div>
  );
});
