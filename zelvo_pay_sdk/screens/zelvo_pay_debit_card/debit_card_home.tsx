/*
 * Chooses the home view from the state of one provider, which it creates and hands on.
 */
import { observer } from "mobx-react-lite";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";
import { ZelvoPayCardStatusCheck } from "./zelvo_pay_card_status_check.tsx";
import { ZelvoPayOnboardingView } from "./zelvo_pay_onboarding_view.tsx";

/** The customer's card, or the way to one. */
export const DebitCardHome = observer(function DebitCardHome() {
  const card = useViewState((context) => new ZelvoPayCardProvider(context));
  // Comes before the test for data, because a customer who has applied has data too and would
  // otherwise be sent to the onboarding. A failure is looked at only when there is neither.
  if (card.applicationStatus) return <ZelvoPayCardStatusCheck card={card} />;
  if (card.applicationData) return <ZelvoPayOnboardingView note={card.feeNote} onStart={card.chooseDesign} />;
  return (
    <Page appBar={<NewAppbar title="Zelvo Pay Card" />}>
      {card.hasFailed ? <ErrorView onRetry={card.tryAgain} /> : <LoadingView />}
    </Page>
  );
});
