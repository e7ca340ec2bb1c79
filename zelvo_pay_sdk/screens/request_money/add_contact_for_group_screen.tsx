/*
 * Lets the customer pick contacts for a group and then saves them to an existing group or to a new
 * one. One MemberSelection holds the choice: the picker toggles contacts in it and asks it who is
 * picked, and a tap on a chosen face removes that person through the same toggle. Continue appears
 * once somebody is chosen. With a group given, its members are replaced by the choice; otherwise
 * GroupNameSheet asks for a name first, and the new group's id becomes the result of the screen.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { ContactPicker } from "../../money/contact_picker.tsx";
import { GroupNameSheet } from "./group_name_sheet.tsx";
import { MemberSelection, type RequestMoneyGroupProvider } from "./request_money_group_provider.tsx";
import type { CreateGroupMemberModel, RequestGroupModel } from "./request_money_repository.ts";

interface AddContactProps {
  groups: RequestMoneyGroupProvider;
  /** Whose members are to change. Without one a new group is made, and the screen closes with its id. */
  group?: RequestGroupModel;
  /** Who is in a new group from the start. */
  members?: CreateGroupMemberModel[];
}

/** Chooses the members of a group. */
export const AddContactForGroupScreen = observer(function AddContactForGroupScreen({ groups, group, members = [] }: AddContactProps) {
  const { navigator, entry } = useEntry();
  // Built once, on the first render, so a later change of the props doesn't undo what the customer
  // has picked. The limit is passed as a function because maxRecipients may still change after
  // getInitialData; a plain number would stay at its first value.
  const [selection] = useState(() => new MemberSelection(group?.groupMembers ?? members, () => groups.maxRecipients));
  // The limit may not have come so far, and another phone may have changed the groups.
  useEffect(() => void groups.getInitialData(), [groups]);
  const goOn = async () => {
    // The screen closes only if editGroup gives a truthy answer. After a failure it stays open
    // with the selection as it was, so Continue can be tapped again.
    if (group) return void ((await groups.editGroup(group, selection.members)) && navigator.close(entry));
    const name = await navigator.show("sheet", <GroupNameSheet title="Set group name" button="Save and continue" />);
    // Without a name nothing is created: an undefined name passes straight through to id, and the
    // check below then keeps the screen open with its selection.
    const id = name && (await groups.createGroup(String(name), selection.members));
    if (id !== undefined) navigator.close(entry, id);
  };
  const chosen = selection.members;
  return (
    <Page
      className="px-4 pb-4"
      appBar={<NewAppbar title="Request Money" />}
      bottom={
        chosen.length > 0 && (
          <div className="bg-white p-4">
            <PrimaryButton text="Continue" onTap={() => void goOn()} />
          </div>
        )
      }
    >
      {chosen.length > 0 && (
        <section className="mb-4 border-b border-line pb-3">
          <p className="flex justify-between text-xs text-ink-muted">
            <span>{chosen.length} People selected</span>
            <span>Maximum {groups.maxRecipients} people</span>
          </p>
          <div className="mt-2 flex gap-2 overflow-x-auto">
            {chosen.map(({ name, msisdn }) => (
              <button
                key={msisdn}
                type="button"
                aria-label={`Remove ${name}`}
                className="relative min-w-19 shrink-0 text-center text-xs"
                onClick={() => void selection.addOrRemoveContact({ name, number: msisdn })}
              >
                <span className="mx-auto block w-fit">
                  <UserProfileImage size={40} />
                </span>
                <span className="absolute top-0 left-1/2 ml-2 rounded-full bg-danger p-0.5 text-white">
                  <CloseIcon size={10} />
                </span>
                <span className="block">{name.split(" ")[0]}</span>
                <span className="block text-[11px] text-ink-muted">{msisdn.replace(/^88/, "")}</span>
              </button>
            ))}
          </div>
        </section>
      )}
      <ContactPicker title="Select contacts" onPicked={selection.addOrRemoveContact} isPicked={selection.has} />
    </Page>
  );
});
