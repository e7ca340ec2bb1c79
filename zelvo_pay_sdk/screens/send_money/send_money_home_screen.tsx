/*
 * Starts a transfer by letting the customer pick a contact, having the number checked and then
 * opening the amount step. The one visit made here is handed on, so picking again after coming
 * back works on the same visit.
 */
import { Page } from "toolkit/ui/page.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { ContactPicker, type Person } from "../../money/contact_picker.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { SendMoneyAmount } from "./send_money_amount.tsx";
import { SendMoneyController } from "./send_money_controller.tsx";

/** Who gets the money. */
export function SendMoneyHomeScreen() {
  const visit = useViewState((context) => new SendMoneyController(context));
  const choose = async (person: Person) => {
    // On false the page simply stays, since checkUserHasWallet has already told the customer why.
    if (await visit.checkUserHasWallet(person)) void ZPayNavigationUtil.goToNextScreen(<SendMoneyAmount visit={visit} />);
  };
  return (
    <Page className="px-4 pb-4" appBar={<NewAppbar title="Send Money" />}>
      <ContactPicker onPicked={(person) => void choose(person)} />
    </Page>
  );
}
