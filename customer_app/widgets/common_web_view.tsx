import { useRef } from "react";
import { FlavourConfig } from "toolkit/flavour.ts";
import type { ForeignPageHandle } from "toolkit/foreign_page.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { BackIcon } from "toolkit/ui/icons.tsx";
import { WebPage } from "toolkit/ui/web_page.tsx";
import { CommonAppBar } from "./common_app_bar.tsx";
import { focusListeners, scrollToField } from "./common_web_view_scripts.ts";

interface CommonWebViewProps {
  /** The campaign page when absent. */
  url?: string;
  title?: string;
  /** A back arrow alone takes the bar's place. It goes back in the page before it leaves the screen. */
  hideAppBar?: boolean;
}

/** The id of the field that a page says has got the focus; empty when the field has none. */
function focusedField(message: string): string | undefined {
  try {
    const told = JSON.parse(message);
    return told?.action === "focused" ? String(told.id ?? "") : undefined;
  } catch {
    console.warn("The page sent something that is no message");
    return undefined;
  }
}

/** The app's browser for pages outside it: terms, campaigns, the help chat. */
export function CommonWebView({ url, title = "", hideAppBar = false }: CommonWebViewProps) {
  const { navigator, entry } = useEntry();
  const page = useRef<ForeignPageHandle>(null);
  const campaign = FlavourConfig.text("default_campaign_url");
  const goBack = async () => {
    if (!(await page.current?.goBack())) navigator.close(entry);
  };
  return (
    <div className="flex h-full flex-col bg-white">
      {hideAppBar ? (
        <div className="pt-safe shrink-0 px-2">
          <IconButton label="Back" className="mt-2" onTap={() => void goBack()}>
            <BackIcon />
          </IconButton>
        </div>
      ) : (
        CommonAppBar.getAppBar(title, { elevation: 0 })
      )}
      <main className="relative min-h-0 flex-1">
        <WebPage
          ref={page}
          address={url ?? campaign}
          again={<CommonWebView url={url} title={title} />}
          channels={{
            // A focused field must not stay under the keyboard.
            KeyboardChannel: (text) => {
              const field = focusedField(text);
              if (field !== undefined) page.current?.runScript(scrollToField(field));
            },
          }}
          onFinished={(address) => {
            if (address === campaign) page.current?.runScript(focusListeners);
          }}
        />
      </main>
    </div>
  );
}
