/*
 * Takes the amount of a money request and its split over a group, then the note and the PIN.
 * InputMoneyView makes one RequestMoneyProvider and hands the same object to Split and
 * PinInputView, so the amount, the shares, the note and the road with its PIN are shared by both
 * steps. Starting with one person, the customer can add more through AddContactForGroupScreen, and
 * the group made there then takes that person's place. The PIN step opens after the limits are
 * checked, and from there road.goToReview leads on.
 */
import { observer } from "mobx-react-lite";
import { formatAmount } from "toolkit/amounts.ts";
import { realText } from "toolkit/model.ts";
import { sumOf } from "toolkit/typed.ts";
import { Button } from "toolkit/ui/button.tsx";
import { PlusIcon } from "toolkit/ui/icons.tsx";
import { TypedInput } from "toolkit/ui/typed_input.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { ContactListItem } from "../../global_widget/contact_list_item_card.tsx";
import { ReferenceCard } from "../../global_widget/reference_card.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { AmountField } from "../../money/amount_field.tsx";
import { PinBox } from "../../money/pin_box.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { paisaFault } from "../../money/sum_fault.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { AddContactForGroupScreen } from "./add_contact_for_group_screen.tsx";
import type { RequestMoneyGroupProvider } from "./request_money_group_provider.tsx";
import { type Asked, RequestMoneyProvider } from "./request_money_provider.tsx";

interface InputMoneyViewProps {
  asked: Asked;
  groups: RequestMoneyGroupProvider;
}

/** How much is asked for, and how a group shares it. */
export const InputMoneyView = observer(function InputMoneyView({ asked, groups }: InputMoneyViewProps) {
  const request = useViewState((context) => new RequestMoneyProvider(context, asked, groups));
  // An empty amountText is not marked as wrong, so the field starts out neutral. Once something is
  // typed, a fault or a sum out of range marks it, and the words of a fault take the place of the
  // hint about the limits.
  const { group, members, amountText, amountFault } = request;
  const addMore = async () => {
    // The people asked so far are ticked from the start. The result is the id of the new group, or
    // undefined if the screen was left without making one.
    const id = await ZPayNavigationUtil.goToNextScreen(<AddContactForGroupScreen groups={groups} members={members} />);
    const made = groups.group(id as string | undefined);
    // An id without a group means that the group was made but isn't in the provider's list, so the
    // message sends the customer to the list rather than to a second try. Without an id there is
    // nothing to report.
    if (id !== undefined && !made) ZPayToastHelper.showError("Your new group can't be loaded. Please find it among your groups.");
    // Called in each case, so it has to accept undefined: that is what it gets when no group was
    // made or the new one wasn't found.
    request.insertGroupRequestMoneyData(made);
  };
  const goOn = () => {
    // isValidValue already governs the button. This second check is made at the tap and decides
    // whether the PIN step opens.
    if (request.isWithinLimits()) void ZPayNavigationUtil.goToNextScreen(<PinInputView request={request} />);
  };
  return (
    <StepPage title="Request Money" button="Procced" isReady={request.isValidValue} onContinue={goOn}>
      {group ? (
        <TransferToOrAddFromWidget caption="Requesting to" title={group.name} subtitle={members.map(({ name }) => name).join(", ")} />
      ) : (
        <Card
          title="Requesting 1 person"
          aside={
            <Button kind="plain" size="small" icon={<PlusIcon size={16} />} onTap={() => void addMore()}>
              Add more
            </Button>
          }
        >
          {members.map(({ name, msisdn }) => (
            <ContactListItem key={msisdn} name={name} number={msisdn} />
          ))}
        </Card>
      )}
      <AmountField
        amount={amountText}
        onChanged={request.updateAmount}
        hint={amountFault ?? `Request limit between ৳${formatAmount(request.least)} and ৳${formatAmount(request.most)}`}
        isWrong={amountText !== "" && (amountFault !== undefined || !request.isInRange)}
        suggestions={["500", "1000", "1500", "2000"]}
      />
      {group && <Split request={request} />}
    </StepPage>
  );
});

/**
 * Works by position: the index of a member also picks the entry in receiverDetails and the share
 * read by shareOf and written by setShare. These lists must therefore keep the same order and
 * length as members, or an amount would land on another person. The rows appear once an amount is
 * typed; until then the total reads ৳0.00.
 */
const Split = observer(function Split({ request }: { request: RequestMoneyProvider }) {
  const { members, isSplitBill, amountText, equalShare, receiverDetails } = request;
  const lookOfShare = (at: number) => {
    // Equal shares are computed and their fields are disabled, so they get the look of a locked
    // field and aren't checked one by one.
    if (isSplitBill) return "border-dashed border-line-strong bg-surface-strong";
    // A share typed by hand needs a sum above zero and a text without a paisa fault. A share of 0
    // gets the danger border even if its text has no such fault.
    return receiverDetails[at]!.amountRequested > 0 && !paisaFault(request.shareOf(at)) ? "border-line" : "border-danger";
  };
  return (
    <Card>
      <label className="flex items-center gap-3">
        <span className="min-w-0 flex-1">
          <span className="block font-medium">Split this amount equally</span>
          <span className="block text-xs break-words text-ink-muted">
            {isSplitBill ? `Requesting ৳${realText(equalShare)} from each contact` : `Total Amount ৳${amountText || "0.00"}`}
          </span>
        </span>
        <input
          type="checkbox"
          role="switch"
          className="relative h-6 w-11 shrink-0 appearance-none rounded-full bg-line-strong transition-colors before:absolute before:top-0.5 before:left-0.5 before:size-5 before:rounded-full before:bg-white before:transition-transform checked:bg-primary checked:before:translate-x-5"
          checked={isSplitBill}
          onChange={({ target }) => request.toggleSplitBill(target.checked)}
        />
      </label>
      {amountText &&
        members.map(({ name, msisdn }, at) => (
          <ContactListItem
            key={msisdn}
            name={name}
            number={msisdn}
            trailing={
              <label className={`flex w-[7em] shrink-0 rounded-lg border px-2 py-1.5 text-sm ${lookOfShare(at)}`}>
                ৳
                <TypedInput
                  inputMode="decimal"
                  aria-label={`Amount of ${name}`}
                  className="w-full min-w-0 bg-transparent text-center outline-none"
                  placeholder="0.00"
                  disabled={isSplitBill}
                  value={request.shareOf(at)}
                  reads={sumOf}
                  onChanged={(text) => request.setShare(at, text)}
                />
              </label>
            }
          />
        ))}
    </Card>
  );
});

/**
 * Works on the request made by InputMoneyView and creates no state of its own, so the amount shown
 * is the one just entered. The button waits for the complete PIN.
 */
const PinInputView = observer(function PinInputView({ request }: { request: RequestMoneyProvider }) {
  const { road, title, members, group, note } = request;
  // A group is told by the names of its members, a single person by the number, since a list of
  // one name would add little to the title. With no members the subtitle is simply undefined.
  const subtitle = group ? members.map(({ name }) => name).join(", ") : members[0]?.msisdn;
  const sum = (
    <>
      {request.shownAmount}
      <span className="block text-right text-xs font-normal text-ink-muted">amount</span>
    </>
  );
  return (
    <StepPage title="Request Money" button="Request money" isReady={road.isPinComplete} onContinue={() => void road.goToReview()}>
      <TransferToOrAddFromWidget caption="Requesting to" title={title} subtitle={subtitle} value={sum} />
      <ReferenceCard value={note} maxLength={50} onChanged={request.setNote} />
      <PinBox road={road} />
    </StepPage>
  );
});
