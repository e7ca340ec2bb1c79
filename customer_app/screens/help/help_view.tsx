/*
 * Shows a help page with three cards, and each card hands its tap to a handler of one state
 * object. Two handlers push a further screen, the third starts a phone call, and none of them
 * waits for the outcome. The cards share one local component that knows nothing of navigation.
 */
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import callIcon from "../../assets/images/help_call.svg";
import chatIcon from "../../assets/images/help_chat.svg";
import supportIcon from "../../assets/images/help_support.svg";
import picture from "../../assets/images/help_top.svg";
import { EventsTracker } from "../../utils/events/events_tracker.ts";
import { hotline, LaunchUtils } from "../../utils/launch_utils.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { HelpChat, ServiceRequestView } from "../screens.tsx";

class HelpViewState {
  readonly chat = () => void NavigationUtil.goToNextScreen(<HelpChat />);

  /** Without a dialler nothing happens. */
  readonly call = () => void LaunchUtils.sendCall(hotline).catch(() => {});

  /**
   * The event is handed to the tracker before the screen is pushed, so logging does not depend on
   * how the navigation ends.
   */
  readonly requestService = () => {
    EventsTracker.logForSelectServiceRequest({ medium: "_helpViewState", source: "_HelpViewState" });
    void NavigationUtil.goToNextScreen(<ServiceRequestView />);
  };
}

/** The three ways to reach the marketplace. */
export function HelpView() {
  // The handlers are arrow functions kept in fields, so the cards can take them bare as onTap.
  const state = useViewState(() => new HelpViewState());
  return (
    <Page appBar={CommonAppBar.getAppBar("Help")} className="px-4 py-6">
      <img src={picture} alt="" className="mx-auto w-1/2" />
      <h2 className="mt-5 text-center text-lg font-semibold">Tell us how we can help you?</h2>
      <p className="mt-2 mb-7 text-center text-sm/[1.6] text-ink-soft">
        We are here 24/7 only to serve you. <br />
        Please, call use to {hotline} or chat with us for any kind of query.
      </p>
      <div className="space-y-3">
        <Card icon={chatIcon} title="Let's Chat" subtitle="Start Conversation now!" onTap={state.chat} />
        <Card icon={callIcon} title="Let's Call" subtitle="Talk with expert!" onTap={state.call} />
        <Card
          icon={supportIcon}
          title="Service Request"
          subtitle="Send us your desired service!"
          onTap={state.requestService}
        />
      </div>
    </Page>
  );
}

interface CardProps {
  icon: string;
  title: string;
  subtitle: string;
  onTap: () => void;
}

/**
 * The whole card is one button, which is why its texts are spans made into blocks: HTML allows no
 * block elements such as div inside a button. With min-w-0 the text column can shrink and wrap
 * long words instead of pushing the arrow out of the card.
 */
function Card({ icon, title, subtitle, onTap }: CardProps) {
  return (
    <button
      type="button"
      className="flex w-full items-center gap-4 rounded-2xl border border-line p-4 text-left active:bg-surface"
      onClick={onTap}
    >
      <img src={icon} alt="" className="size-10" />
      <span className="min-w-0 flex-1">
        <span className="block font-semibold text-ink">{title}</span>
        <span className="mt-0.5 block text-sm text-ink-soft">{subtitle}</span>
      </span>
      <RowArrow />
    </button>
  );
}
