import { observer } from "mobx-react-lite";
import { type ReactNode, useEffect, useState } from "react";
import type { Contact } from "toolkit/contacts.ts";
import { snackBar } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { digitsOf, mobileNumberOf, phoneOf } from "toolkit/typed.ts";
import { SearchField } from "../global_widget/search_field.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { find } from "../global_binding/shared.ts";
import { ContactListItem } from "../global_widget/contact_list_item_card.tsx";
import { ContactsProvider } from "./contacts_provider.ts";

export interface Person {
  name: string;
  /** As it stands in the phone book, or as it was typed. */
  number: string;
}

interface ContactPickerProps {
  /** Giving true empties the search again. */
  onPicked: (person: Person) => void | Promise<boolean>;
  /** Where several are picked: shows who is. */
  isPicked?: (person: Person) => boolean;
  /** Over the contacts. */
  title?: string;
  /** Other choices, over the title. A function hears what is searched for. */
  children?: ReactNode | ((searched: string) => ReactNode);
  /** The first rows of the list, whatever is searched for. */
  firstRows?: ReactNode;
}

/** The phone book with a search, and a row for a typed number that nobody in it has. */
export const ContactPicker = observer(function ContactPicker(props: ContactPickerProps) {
  const { onPicked, isPicked, title = "All contacts", children, firstRows } = props;
  const [searched, setSearched] = useState("");
  const provider = find(ContactsProvider);
  const { navigator, entry } = useEntry();
  useEffect(() => {
    // Nobody is asked for the phone book under another page, which may be asking for the camera.
    if (navigator.topPage === entry) void provider.fetchContacts();
    return navigator.watchTop(entry, (onTop) => onTop && !provider.parsedContacts && void provider.fetchContacts());
  }, [provider, navigator, entry]);
  useEffect(() => {
    // What was said of a number belongs to this page alone.
    const unwatch = navigator.watchTop(entry, (onTop) => !onTop && snackBar.dismiss());
    const unguard = navigator.guardBack(entry, () => {
      snackBar.dismiss();
      return false;
    });
    return () => {
      unwatch();
      unguard();
    };
  }, [navigator, entry]);

  const all = provider.parsedContacts;
  const found = all?.filter(({ fullName: name, phoneNumbers: [number = ""] }) => fits({ name, number }, searched)) ?? [];
  const typed = found.length ? undefined : mobileNumberOf(searched);
  const pickTyped = async (number: string) => {
    if (await onPicked({ name: number, number })) setSearched("");
  };
  return (
    <>
      <SearchField hint="Search name or phone number " value={searched} onChanged={setSearched} />
      {typeof children === "function" ? children(searched) : children}
      <section className="pt-4">
        {(firstRows || !typed) && <h2 className="text-sm font-medium text-ink-muted">{title}</h2>}
        {firstRows}
        {typed ? (
          <ContactListItem name={typed} onTap={() => void pickTyped(typed)} />
        ) : !all ? (
          <div className="flex justify-center py-10">
            <Spinner />
          </div>
        ) : !found.length ? (
          <p className="py-10 text-center text-ink-muted">No contacts found</p>
        ) : (
          <People key={searched} contacts={found} onPicked={onPicked} isPicked={isPicked} />
        )}
      </section>
    </>
  );
});

/** Draws a screenful at a time: phone books are long. */
const People = observer(function People({ contacts, onPicked, isPicked }: { contacts: Contact[] } & Pick<ContactPickerProps, "onPicked" | "isPicked">) {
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
        const mark = isPicked && <Tick isShown={isPicked(person)} />;
        return <ContactListItem key={at} {...person} trailing={mark} onTap={() => void onPicked(person)} />;
      })}
      {count < contacts.length && <div key={count} ref={grow} />}
    </>
  );
});

function Tick({ isShown }: { isShown: boolean }) {
  return (
    <span
      role="img"
      aria-label={isShown ? "Selected" : "Not selected"}
      className={`flex size-5 items-center justify-center rounded border text-xs text-white ${isShown ? "border-primary bg-primary" : "border-line-strong"}`}
    >
      {isShown && "✓"}
    </span>
  );
}

/** By a part of the name or of the number, however either of them writes it. */
export function fits({ name, number }: Person, searched: string): boolean {
  if (name.toLowerCase().includes(searched.trim().toLowerCase())) return true;
  const digits = /\p{L}/u.test(searched) ? "" : phoneOf(searched);
  return digits !== "" && [phoneOf(number), digitsOf(number)].some((known) => known.includes(digits));
}
