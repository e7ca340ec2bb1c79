/*
 * Starts a recharge: the customer picks a person or types a number, then picks the operator in a
 * sheet, and the amount page opens. The controller is made here and handed to the sheet and the
 * pages after it, so they all work on one visit.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { ContactPicker, type Person } from "../../money/contact_picker.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { MobileRechargeScreen } from "./mobile_recharge_screen.tsx";
import { OperatorLogo } from "./operator_logo.tsx";
import { TopUpController } from "./top_up_controller.tsx";
import type { OperatorListPayload } from "./top_up_repository.ts";

/** Whose phone gets the airtime. */
export function TopUpHomeScreenV2() {
  const visit = useViewState((context) => new TopUpController(context));
  const choose = async (person: Person) => {
    // The person is stored by the check itself. The operators are loaded at this point if they
    // aren't there yet, and the sheet stays away when they can't be had.
    if (!visit.chooseReceiver(person)) ZPayToastHelper.showMessage("Please enter valid mobile number");
    else if (await visit.hasOperators()) void ZPayNavigationUtil.navigatorKey.show("sheet", <OperatorSheet visit={visit} />);
  };
  return (
    <Page className="px-4 pb-4" appBar={<NewAppbar title="Mobile Recharge" />}>
      <ContactPicker onPicked={(person) => void choose(person)} />
    </Page>
  );
}

/**
 * Needs a loaded list; without one the grid would be empty.
 */
function OperatorSheet({ visit }: { visit: TopUpController }) {
  const { navigator, entry } = useEntry();
  const choose = (operator: OperatorListPayload) => {
    // Goes first, as the amount page shows the chosen operator.
    visit.chooseOperator(operator);
    // The sheet closes before the page opens, so that going back leads to the contacts and not to
    // the sheet.
    navigator.close(entry);
    navigator.open("page", <MobileRechargeScreen visit={visit} />);
  };
  return (
    <SheetFrame title="Select Operator">
      <p className="px-4 text-sm text-ink-muted">Choose the current operator for this number</p>
      <div className="grid grid-cols-3 gap-x-1 gap-y-4 px-3 pt-4 pb-8">
        {visit.operatorList?.map((operator) => (
          <button
            key={operator.id}
            type="button"
            className="flex flex-col items-center gap-2 rounded-xl py-2 text-xs active:bg-black/5"
            onClick={() => choose(operator)}
          >
            <OperatorLogo asset={operator.asset} size={64} />
            {operator.name}
          </button>
        ))}
      </div>
    </SheetFrame>
  );
}
