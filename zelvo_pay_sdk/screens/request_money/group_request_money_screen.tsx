/*
 * Lists the customer's groups and lets one be opened, renamed, deleted, given other members or
 * asked for money. The list hands the details screen a group's id, and the details hand the same
 * id to the removal screen; both look the group up in the shared RequestMoneyGroupProvider as they
 * render instead of keeping a copy. GroupMenu does nothing itself: it closes with a word, which
 * the details screen turns into an action. Deleting a group and removing a member both wait for a
 * confirmation.
 */
import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon, PlusIcon } from "toolkit/ui/icons.tsx";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import nothingHere from "../../assets/nothing_here.svg";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { ContactListItem } from "../../global_widget/contact_list_item_card.tsx";
import { MoreIcon } from "../../global_widget/icons.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { AddContactForGroupScreen } from "./add_contact_for_group_screen.tsx";
import { GroupNameSheet } from "./group_name_sheet.tsx";
import { InputMoneyView } from "./input_money_view.tsx";
import type { RequestMoneyGroupProvider } from "./request_money_group_provider.tsx";
import type { GroupMember } from "./request_money_repository.ts";

interface GroupsProps {
  groups: RequestMoneyGroupProvider;
}

/**
 * Drops the promise of the opened screen, so this suits screens whose result isn't needed. The id
 * that AddContactForGroupScreen closes with is ignored here, and a new group shows up through the
 * provider's list.
 */
const open = (screen: React.ReactElement) => void ZPayNavigationUtil.goToNextScreen(screen);

export const GroupRequestMoneyScreen = observer(function GroupRequestMoneyScreen({ groups }: GroupsProps) {
  const create = <PrimaryButton text="Create new group" leadingIcon={<PlusIcon size={18} />} onTap={() => open(<AddContactForGroupScreen groups={groups} />)} />;
  // Decides where the create button goes: in the bottom bar when there are groups, or inside the
  // empty page when there are none. The empty page is drawn within LoadedView, so "No group
  // created!" is left to appear when LoadedView draws its content, whereas the rows further down
  // come straight from the provider.
  const isAny = groups.groups.length > 0;
  return (
    <Page className="px-4 pb-4" appBar={<NewAppbar title="Group request money" />} bottom={isAny && <div className="bg-white p-4">{create}</div>}>
      <LoadedView of={groups.saved} what="groups">
        {() =>
          isAny ? (
            <h2 className="pt-2 font-semibold">My groups</h2>
          ) : (
            <StatusPage
              picture={nothingHere}
              height={120}
              title="No group created!"
              text="You don’t have any groups yet. Start by creating a new one."
            >
              {create}
            </StatusPage>
          )
        }
      </LoadedView>
      {groups.groups.map(({ id, name, groupMembers }) => (
        <ContactListItem
          key={id}
          name={`${name} (${groupMembers.length})`}
          number={groupMembers.map((member) => member.name).join(", ")}
          trailing={<RowArrow />}
          onTap={() => open(<RequestMoneyGroupDetailsScreen groups={groups} id={id} />)}
        />
      ))}
    </Page>
  );
});

interface DetailsProps extends GroupsProps {
  id: string;
}

const RequestMoneyGroupDetailsScreen = observer(function RequestMoneyGroupDetailsScreen({ groups, id }: DetailsProps) {
  const { navigator, entry } = useEntry();
  // Found anew by id at each render, so that a rename or a change of members shows up here after
  // the provider has it. A group object passed in as a prop could be outdated.
  const group = groups.group(id);
  const members = group?.groupMembers ?? [];
  const { maxRecipients } = groups;
  // The group can vanish while this screen is still open, for instance between a successful delete
  // and the closing of the screen. The blank page covers that moment. The check has to come after
  // the useEntry hook, as React needs the same hooks in each render, and before the functions
  // below, which rely on group being defined.
  if (!group) return <Page appBar={<NewAppbar title="" />} />;

  const addMember = () => {
    // The limit is tested before the picker opens. With a maxRecipients of 10, a group of 9 gets
    // the picker and a group of 10 gets the message.
    if (members.length < maxRecipients) open(<AddContactForGroupScreen groups={groups} group={group} />);
    else ZPayToastHelper.showError(`You can add up to ${maxRecipients} members`);
  };
  const rename = async () => {
    const name = await navigator.show("sheet", <GroupNameSheet title="Update group name" button="Update and continue" name={group.name} />);
    // A sheet that gives no name ends the rename here, without a call to the provider.
    if (name) await groups.updateGroupNameToDb(group, String(name));
  };
  const deleteGroup = async () => {
    const message = `Are you sure you want to remove the  “${group.name}”`;
    const isSure = await CustomAlertPopUp.ask({ title: "Delete group?", message, button: "Yes, delete", cancel: "No, keep it" });
    // The order matters: a refusal stops before deleteGroup is called, and a failed delete leaves
    // the screen open on the group that still exists.
    if (isSure && (await groups.deleteGroup(group))) navigator.close(entry);
  };
  // The words compared here must match the values GroupMenu closes with. Any other result, such as
  // none from a dismissed menu, leads to no action.
  const showMenu = async () => {
    const choice = await navigator.show("sheet", <GroupMenu name={group.name} />);
    if (choice === "rename") await rename();
    // Passes the id rather than the group, because the removal screen has to see the list shrink
    // while it stays open.
    if (choice === "remove") open(<RequestMoneyMemberRemovalScreen groups={groups} id={id} />);
    if (choice === "delete") await deleteGroup();
  };
  return (
    <Page
      className="px-4 pb-4"
      appBar={
        <NewAppbar
          title={group.name}
          actions={
            <IconButton label="More" onTap={() => void showMenu()}>
              <MoreIcon />
            </IconButton>
          }
        />
      }
      bottom={
        <div className="bg-white p-4">
          <PrimaryButton text="Request money" inactive={!members.length} onTap={() => open(<InputMoneyView asked={{ group }} groups={groups} />)} />
        </div>
      }
    >
      <div className="flex h-10 items-center justify-between text-sm text-ink-muted">
        <h2>{`Contacts (${members.length}/${maxRecipients})`}</h2>
        <Button kind="plain" size="small" icon={<PlusIcon size={16} />} onTap={addMember}>
          Add member
        </Button>
      </div>
      {members.map(({ id, name, msisdn }) => (
        <ContactListItem key={id} name={name} number={msisdn} />
      ))}
    </Page>
  );
});

const RequestMoneyMemberRemovalScreen = observer(function RequestMoneyMemberRemovalScreen({ groups, id }: DetailsProps) {
  // The defaults keep the screen drawable when the group is no longer found, which can happen
  // after a removal and before popUntil has left the screen.
  const { name = "", groupMembers: members = [] } = groups.group(id) ?? {};
  const remove = async (member: GroupMember) => {
    const message = `Are you sure you want to remove the contact “${member.name} - +${member.msisdn}”`;
    const isSure = await CustomAlertPopUp.ask({ title: "Remove contacts?", message, button: "Yes, remove", cancel: "No, keep it" });
    if (!isSure) return;
    // What removeMember returns isn't used. The next line judges by the provider's list instead,
    // so the wait is needed for that list to be up to date.
    await groups.removeMember(member);
    // Reads the group afresh, since members still holds the list from the render in which the
    // button was tapped. Removing one of two leaves a length of 1 and the screen stays. With the
    // last one gone the length is 0, or the group itself is missing, and both cases go back to the
    // groups, past the details screen of this group.
    if (!groups.group(id)?.groupMembers.length) ZPayNavigationUtil.popUntil("requestMoneyGroups");
  };
  return (
    <Page className="px-4 pb-4" appBar={<NewAppbar title={name} />}>
      <h2 className="py-2 text-sm text-ink-muted">{`Contacts (${members.length})`}</h2>
      {members.map((member) => (
        <ContactListItem
          key={member.id}
          name={member.name}
          number={member.msisdn}
          trailing={
            <IconButton label={`Remove ${member.name}`} onTap={() => void remove(member)}>
              <span className="rounded-full bg-danger p-1 text-white">
                <CloseIcon size={12} />
              </span>
            </IconButton>
          }
        />
      ))}
    </Page>
  );
});

function GroupMenu({ name }: { name: string }) {
  const { navigator, entry } = useEntry();
  // The value is what the sheet closes with and what showMenu compares; the text is free to change
  // without touching the logic.
  const choice = (text: string, value: string, look = "") => (
    <button type="button" className={`block w-full border-b border-line py-4 text-left last:border-0 active:opacity-60 ${look}`} onClick={() => navigator.close(entry, value)}>
      {text}
    </button>
  );
  return (
    <SheetFrame title={name}>
      <div className="px-4 pb-4">
        {choice("Edit group name", "rename")}
        {choice("Remove member", "remove")}
        {choice("Delete group", "delete", "text-danger")}
      </div>
    </SheetFrame>
  );
}
