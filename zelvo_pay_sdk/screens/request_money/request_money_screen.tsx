import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewState } from "toolkit/view_state.ts";
import { ContactListItem } from "../../global_widget/contact_list_item_card.tsx";
import { HistoryIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { ContactPicker, fits, type Person } from "../../money/contact_picker.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { RequestHistoryScreen } from "../screens.tsx";
import { GroupRequestMoneyScreen } from "./group_request_money_screen.tsx";
import { InputMoneyView } from "./input_money_view.tsx";
import { checkContactsWallet, RequestMoneyGroupProvider } from "./request_money_group_provider.tsx";
import { RequestMoneyRepository } from "./request_money_repository.ts";

class RequestMoneyState implements ViewState {
  frequentContacts: Person[] = [];
  readonly groups = new RequestMoneyGroupProvider();

  constructor() {
    observeState(this);
  }

  initState(): void {
    void this.groups.getInitialData();
    void this.getFrequencyRequest();
  }

  private async getFrequencyRequest(): Promise<void> {
    this.frequentContacts = await RequestMoneyRepository.getFrequentRequest();
  }

  async gotoInputMoneyScreen({ name, number }: Person): Promise<boolean> {
    const msisdn = ZPayNumberFormatterUtil.formatNumberWith88(number);
    if (!(await checkContactsWallet(msisdn))) return false;
    void ZPayNavigationUtil.goToNextScreen(<InputMoneyView asked={{ member: { name, msisdn } }} groups={this.groups} />);
    return true;
  }
}

/** Whom to ask for money. */
export const RequestMoneyScreen = observer(function RequestMoneyScreen() {
  const state = useViewState(() => new RequestMoneyState());
  const { frequentContacts, groups } = state;
  const openGroups = () => void ZPayNavigationUtil.goToNextScreen(<GroupRequestMoneyScreen groups={groups} />, { routeName: "requestMoneyGroups" });
  return (
    <Page
      className="px-4 pb-4"
      appBar={
        <NewAppbar
          title="Request Money"
          actions={
            <IconButton label="Request history" onTap={() => void ZPayNavigationUtil.goToNextScreen(<RequestHistoryScreen />)}>
              <HistoryIcon />
            </IconButton>
          }
        />
      }
    >
      <ContactPicker
        onPicked={state.gotoInputMoneyScreen}
        firstRows={<ContactListItem name="My groups" number={countOf(groups.saved)} trailing={<RowArrow />} onTap={openGroups} />}
      >
        {(searched) => frequentContacts.length > 0 && <FrequentRequests state={state} searched={searched} />}
      </ContactPicker>
    </Page>
  );
});

function countOf({ value, hasFailed }: RequestMoneyGroupProvider["saved"]): string {
  if (value) return `${value.length} added`;
  return hasFailed ? "Can't be loaded" : "…";
}

function FrequentRequests({ state, searched }: { state: RequestMoneyState; searched: string }) {
  const found = state.frequentContacts.filter((person) => fits(person, searched));
  const showAll = () => void ZPayNavigationUtil.goToNextScreen(<FrequentlyRequestContactScreen state={state} />);
  return (
    <section className="pt-4">
      <div className="flex h-8 items-center justify-between">
        <h2 className="text-sm font-medium text-ink-muted">Frequent requests</h2>
        {found.length > 4 && (
          <Button kind="plain" size="small" onTap={showAll}>
            See all
          </Button>
        )}
      </div>
      <div className="mt-2 flex gap-2 overflow-x-auto">
        {found.map((person) => (
          <FrequentlyRequestUserCard key={person.number} person={person} onTap={() => void state.gotoInputMoneyScreen(person)} />
        ))}
        {!found.length && <p className="py-4 text-sm text-ink-muted">No frequently requested contacts</p>}
      </div>
    </section>
  );
}

const FrequentlyRequestContactScreen = observer(function FrequentlyRequestContactScreen({ state }: { state: RequestMoneyState }) {
  return (
    <Page className="grid grid-cols-3 content-start gap-3 p-4" appBar={<NewAppbar title="Frequently Request" />}>
      {state.frequentContacts.map((person) => (
        <FrequentlyRequestUserCard key={person.number} person={person} onTap={() => void state.gotoInputMoneyScreen(person)} />
      ))}
    </Page>
  );
});

function FrequentlyRequestUserCard({ person: { name, number }, onTap }: { person: Person; onTap: () => void }) {
  return (
    <button type="button" className="min-w-21 shrink-0 text-center active:opacity-60" onClick={onTap}>
      <span className="mx-auto block w-fit">
        <UserProfileImage size={44} />
      </span>
      <span className="mt-1 block text-sm">{name.split(" ")[0]}</span>
      <span className="block text-[11px] text-ink-muted">{number.replace(/^\+?88/, "")}</span>
    </button>
  );
}
