import { openAppSettings } from "toolkit/app_settings.ts";
import {
  allContacts,
  type Contact,
  hasContactsPermission,
  isContactsPermissionBlocked,
  requestContactsPermission,
} from "toolkit/contacts.ts";
import { observeState } from "toolkit/view_state.ts";
import type { Shared } from "../global_binding/shared.ts";

/** The phone book, for choosing who gets the money: `find(ContactsProvider)`. It never leaves the phone. */
export class ContactsProvider implements Shared {
  /** Those with a number, by name. Nothing until they have been read once. */
  parsedContacts: Contact[] | undefined = undefined;

  constructor() {
    observeState(this);
  }

  /** Reads the phone book again, after asking for it. Without a permission it counts as empty. */
  async fetchContacts(): Promise<void> {
    try {
      const isAllowed = (await hasContactsPermission()) || (await requestContactsPermission());
      if (isAllowed) this.parsedContacts = withNumbers(await allContacts());
      else if (await isContactsPermissionBlocked()) await openAppSettings();
    } catch (error) {
      console.warn("The contacts can't be read:", String(error));
    }
    this.parsedContacts ??= [];
  }

  clear(): void {
    this.parsedContacts = undefined;
  }
}

function withNumbers(contacts: Contact[]): Contact[] {
  return contacts
    .filter(({ phoneNumbers }) => phoneNumbers.length > 0)
    .sort(({ fullName: one }, { fullName: other }) => (one < other ? -1 : Number(one > other)));
}
