/*
 * Puts one waiting money request on the home, with its sender and amount and buttons to see or
 * accept it. The requests come from the shared RequestHistoryProvider, which also carries out the
 * acceptance. The other requests are reached through the list behind "See all".
 */
import { observer } from "mobx-react-lite";
import { realText } from "toolkit/model.ts";
import { Button } from "toolkit/ui/button.tsx";
import { find } from "../../global_binding/shared.ts";
import { Card } from "../../global_widget/card.tsx";
import { NotLoadedLine } from "../../global_widget/not_loaded.tsx";
import { Party } from "../../global_widget/party.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { RequestHistoryProvider } from "../request_money/request_history_provider.tsx";
import { RequestHistoryDetailsScreen, RequestHistoryScreen } from "../screens.tsx";

/** The oldest request for money that waits for an answer. */
export const PendingMoneyRequestSection = observer(function PendingMoneyRequestSection() {
  const requests = find(RequestHistoryProvider);
  // Relies on the provider's order: the first entry is taken as it comes. An empty list gives
  // undefined, which the next test catches.
  const [oldest] = requests.pendingRequests;
  if (!oldest) {
    // A failed load is told only when there is no request to show. With one at hand, the card
    // stays and the failure isn't mentioned.
    if (!requests.received.hasFailed) return null;
    return (
      <Card>
        <NotLoadedLine what="money requests" onRetry={() => void requests.received.load()} />
      </Card>
    );
  }
  // Counts the request on the card too: three waiting give "See all (3)", and a single one gives
  // no button, as the list would show nothing more.
  const count = requests.pendingRequests.length;
  return (
    <section>
      <div className="mb-2 flex items-center justify-between">
        <h2 className="font-semibold">Pending request</h2>
        {count > 1 && (
          <Button kind="plain" size="small" onTap={() => void ZPayNavigationUtil.goToNextScreen(<RequestHistoryScreen />)}>
            {`See all (${count})`}
          </Button>
        )}
      </div>
      <Card>
        <Party picture={<UserProfileImage />} name={oldest.senderName}>
          <p className="font-semibold">৳{realText(oldest.amountRequested ?? 0)}</p>
        </Party>
        <div className="mt-3 flex gap-3 *:flex-1">
          <Button kind="outlined" size="small" onTap={() => void ZPayNavigationUtil.goToNextScreen(<RequestHistoryDetailsScreen requestId={oldest.id ?? ""} />)}>
            Details
          </Button>
          <Button size="small" onTap={() => void requests.acceptMoneyRequest(oldest.id ?? "")}>
            Accept
          </Button>
        </div>
      </Card>
    </section>
  );
});
