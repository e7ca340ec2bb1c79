import { useState } from "react";
import { FlavourConfig } from "toolkit/flavour.ts";
import { mayReadPhotos } from "toolkit/pictures.ts";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { CommonWebView } from "../screens.tsx";

/** The live chat, in a page of the chat service. It learns nothing of the customer but what they write. */
export function HelpChat() {
  const [isReady, setReady] = useState(false);
  useViewState(() => ({
    // The chat takes pictures: the question comes before, its answer changes nothing.
    initState: () =>
      void mayReadPhotos()
        .catch(() => false)
        .then(() => setReady(true)),
  }));
  if (!isReady) return <LoadingView />;
  const account = encodeURIComponent(FlavourConfig.text("live_chat_account"));
  return <CommonWebView hideAppBar url={`${FlavourConfig.text("live_chat_url")}/widget/d/html/chat.html?c=${account}`} />;
}
