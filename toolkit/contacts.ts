import type { Contact as PhoneContact } from "@capgo/capacitor-contacts";
import { onPhone, phoneTwin } from "./phone.ts";

export interface Contact {
  fullName: string;
  /** As they were typed into the phone book. */
  phoneNumbers: string[];
}

type Permission = "granted" | "prompt" | "denied";

declare module "./phone.ts" {
  interface PhoneTwin {
    contacts: {
      permission: Permission;
      /** What asking for the permission gives. */
      answer: Permission;
      book: Contact[];
      /** Picked without asking; null picks nobody. */
      picked?: Contact | null;
    };
  }
}
phoneTwin.contacts = {
  permission: "prompt",
  answer: "granted",
  book: [
    { fullName: "Ammu", phoneNumbers: ["+880 1715-204417"] },
    { fullName: "Farhana Islam", phoneNumbers: ["01819 556 230", "02 9881734"] },
    { fullName: "Imran Kabir", phoneNumbers: ["8801921-730045"] },
    { fullName: "Rafiq (Caretaker)", phoneNumbers: ["01611480922"] },
    { fullName: "Sadia Rahman", phoneNumbers: ["1552-318874"] },
    { fullName: "Building Office", phoneNumbers: ["02 55048891"] },
    { fullName: "Zara’s School", phoneNumbers: [] },
  ],
};

const plugin = () => import("@capgo/capacitor-contacts");

export async function hasContactsPermission(): Promise<boolean> {
  if (!onPhone) return phoneTwin.contacts.permission === "granted";
  return (await (await plugin()).CapacitorContacts.checkPermissions()).readContacts === "granted";
}

/** True when the person allows it. After a second refusal Android answers without asking. */
export async function requestContactsPermission(): Promise<boolean> {
  if (!onPhone) {
    phoneTwin.contacts.permission = phoneTwin.contacts.answer;
    return hasContactsPermission();
  }
  return (await (await plugin()).CapacitorContacts.requestPermissions({ permissions: ["readContacts"] })).readContacts === "granted";
}

/** After two refusals the phone no longer asks: only its settings can still allow it. */
export async function isContactsPermissionBlocked(): Promise<boolean> {
  if (!onPhone) return phoneTwin.contacts.permission === "denied";
  return (await (await plugin()).CapacitorContacts.checkPermissions()).readContacts === "denied";
}

/** The whole phone book. Needs the permission. */
export async function allContacts(): Promise<Contact[]> {
  if (!onPhone) return phoneTwin.contacts.book;
  const { contacts } = await (await plugin()).CapacitorContacts.getContacts({ fields: ["fullName", "phoneNumbers"] });
  return contacts.map(plain);
}

/** Opens the phone's own picker. Nothing when the person turns back. */
export async function pickContact(): Promise<Contact | undefined> {
  if (!onPhone) return pickFromTwin();
  const { contacts } = await (await plugin()).CapacitorContacts.pickContacts({ fields: ["fullName", "phoneNumbers"] });
  const [contact] = contacts;
  return contact && plain(contact);
}

function plain({ fullName, displayName, phoneNumbers = [] }: PhoneContact): Contact {
  return { fullName: fullName ?? displayName ?? "", phoneNumbers: phoneNumbers.map(({ value }) => value) };
}

async function pickFromTwin(): Promise<Contact | undefined> {
  const { picked, book } = phoneTwin.contacts;
  if (picked !== undefined) return picked ?? undefined;
  const { chooseInBrowser } = await import("./browser_chooser.ts");
  return chooseInBrowser(
    "Choose a contact",
    "These people are made up. On a phone, its own contacts are listed here.",
    book.map((contact) => ({ title: contact.fullName, subtitle: contact.phoneNumbers[0], value: contact })),
  );
}
