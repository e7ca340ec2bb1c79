import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useState } from "react";
import type { Contact } from "toolkit/contacts.ts";
import { SearchField } from "../widgets/search_field.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { find } from "../global_binding/shared.ts";
import { ZPayNumberFormatterUtil } from "../utils/number_formatter_util.ts";
import { ContactListItem } from "../widgets/contact_list_item_card.tsx";
import { ContactsProvider } from "./contacts_provider.ts";

export interface Person {
  name: string;
  /** As it stands in the phone book, or as it was typed. */
  number: string;
}

interface ContactPickerProps {
  onPicked: (person: Person) => void;
  /** Other choices, over the contacts while nothing is searched for. */
  children?: ReactNode;
}

/** The phone book with a search, and a row for a typed number that nobody in it has. */
export const ContactPicker = observer(function ContactPicker({ onPicked, children }: ContactPickerProps) {
  const [searched, setSearched] = useState("");
  const provider = find(ContactsProvider);
  useEffect(() => void provider.fetchContacts(), [provider]);

  const all = provider.parsedContacts;
  const found = all?.filter((contact) => fits(contact, searched)) ?? [];
  const isTyped = searched !== "" && !found.length && ZPayNumberFormatterUtil.validateNumber(searched);
  return (
    <>
      <SearchField hint="Search name or phone number " value={searched} onChanged={setSearched} />
      {!searched && children}
      {isTyped ? (
        <ContactListItem name={searched} number={searched} onTap={() => onPicked({ name: searched, number: searched })} />
      ) : !all ? (
        <div className="flex justify-center py-10">
          <Spinner />
        </div>
      ) : !all.length ? (
        <p className="py-10 text-center text-ink-muted">No contacts found</p>
      ) : (
        <section className="pt-4">
          <h2 className="text-sm font-medium text-ink-muted">All contacts</h2>
          <People key={searched} contacts={found} onPicked={onPicked} />
        </section>
      )}
    </>
  );
});

/** Draws a screenful at a time: phone books are long. */
function People({ contacts, onPicked }: { contacts: Contact[]; onPicked: (person: Person) => void }) {
  const [count, setCount] = useState(30);
  const grow = (end: Element | null) => {
    if (!end) return;
    const watch = new IntersectionObserver(([seen]) => seen?.isIntersecting && setCount(count + 60), { rootMargin: "600px" });
    watch.observe(end);
    return () => watch.disconnect();
  };
  return (
    <>
      {contacts.slice(0, count).map(({ fullName, phoneNumbers }, at) => {
        const person = { name: fullName, number: phoneNumbers[0]! };
        return <ContactListItem key={at} {...person} onTap={() => onPicked(person)} />;
      })}
      {count < contacts.length && <div key={count} ref={grow} />}
    </>
  );
}

function fits({ fullName, phoneNumbers }: Contact, searched: string): boolean {
  return fullName.toLowerCase().includes(searched.toLowerCase()) || phoneNumbers.includes(searched);
}
