import { type Contact, hasContactsPermission, pickContact } from "toolkit/contacts.ts";
import { toast } from "toolkit/messages.tsx";
import { mobileNumberIn } from "toolkit/typed.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { ContactPermissionView } from "./contact_permission_view.tsx";

/** "+880" and ten digits of the first mobile number in the text, however it is written; nothing when there is none. */
export function normalMobile(number: string | null | undefined): string | undefined {
  const mobile = mobileNumberIn(number ?? "");
  return mobile && `+88${mobile}`;
}

export function isSameMobile(one: string | null | undefined, other: string | null | undefined): boolean {
  return (normalMobile(one) ?? one) === (normalMobile(other) ?? other);
}

/** The customer themselves. */
export async function ownContact(): Promise<{ name: string; number: string }> {
  const [name, number] = [await SharedPreference.getValue("user_name"), await SharedPreference.getValue("phone")];
  return { name: name ?? "", number: number ?? "" };
}

/** The chosen person from the phone book, after the permission for it. Nothing when the customer turns back. */
export async function chooseContact(onNobody: () => void = () => {}): Promise<Contact | undefined> {
  const isAllowed = (await hasContactsPermission()) || (await NavigationUtil.goToNextScreen(<ContactPermissionView />)) === true;
  if (!isAllowed) return undefined;
  const contact = await pickContact();
  if (contact?.phoneNumbers.length) return contact;
  onNobody();
  return undefined;
}

/** Name and number of a contact; only its first number counts. Says so when that is none to call. */
export function receiverOf({ fullName, phoneNumbers }: Contact): { name: string; number: string } | undefined {
  const number = normalMobile(phoneNumbers[0]);
  if (!number) {
    toast.show("Invalid number");
    return undefined;
  }
  return { name: fullName || number, number };
}
