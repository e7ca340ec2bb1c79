import { launch } from "toolkit/launcher.ts";
import { useEntry } from "toolkit/navigator_view.tsx";
import noteIcon from "../../../assets/images/important_note_icon_new.svg";
import { CommonBottomButton } from "../../../utils/common_bottom_button.tsx";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";

/** The terms of one category or service. */
export interface Note {
  title: string;
  terms: string[];
}

export function NotesView({ notes }: { notes: Note[] }) {
  const { navigator, entry } = useEntry();
  return (
    <div className="pb-safe flex h-[80dvh] flex-col overflow-hidden rounded-t-2xl bg-white">
      {CommonAppBar.getAppBar("Important Notes", { leading: <span /> })}
      <div className="min-h-0 flex-1 overflow-y-auto p-4">
        {notes.map(({ title, terms }) => (
          <section key={title} className="mb-4 rounded-xl border border-line p-4">
            <img src={noteIcon} alt="" width={60} height={60} />
            <h2 className="mt-3 font-bold text-ink">Note for {title}</h2>
            <ul className="mt-2 flex flex-col gap-1.5 text-sm/[1.5] text-ink-soft">
              {terms.map((term, at) => (
                <li key={at} className="flex">
                  <span className="whitespace-pre">•  </span>
                  <span className="min-w-0 wrap-anywhere">{linked(term)}</span>
                </li>
              ))}
            </ul>
          </section>
        ))}
      </div>
      <CommonBottomButton text="I Understand" onTap={() => navigator.close(entry)} />
    </div>
  );
}

/** The text with its web addresses as links; they open outside the app. */
function linked(text: string) {
  // The full stop after an address ends the sentence, not the address.
  return text.split(/((?:https?:\/\/|www\.)\S*[^\s.,;:!?)])/i).map((piece, at) => {
    if (at % 2 === 0) return piece;
    const address = /^https?:/i.test(piece) ? piece : `https://${piece}`;
    return (
      <a
        key={at}
        href={address}
        className="text-info underline"
        onClick={(event) => {
          event.preventDefault();
          void launch(address);
        }}
      >
        {piece}
      </a>
    );
  });
}
