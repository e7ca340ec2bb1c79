import { IconButton } from "toolkit/ui/icon_button.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import accountIcon from "../../assets/images/more_profile.svg";
import editIcon from "../../assets/images/edit.svg";
import whomIcon from "../../assets/images/for_whom.svg";
import { ownContact } from "./receiver_contact.tsx";

interface ReceiverCardProps {
  /** "Me", or the receiver's name. */
  forWhom: string;
  name?: string | null;
  phone?: string | null;
  onChangePerson: () => void;
  /** The phone book rarely holds its owner. */
  onChooseMe: (me: { name: string; number: string }) => void;
  onEditName: () => void;
}

/** Who takes the order at the door. */
export function ReceiverCard({ forWhom, name, phone, onChangePerson, onChooseMe, onEditName }: ReceiverCardProps) {
  return (
    <section>
      <div className="flex items-center justify-between gap-4">
        <button
          type="button"
          className="-mx-2 flex min-w-0 items-center gap-2 rounded-lg px-2 py-2 text-left font-semibold active:bg-black/5"
          onClick={onChangePerson}
        >
          <img src={whomIcon} alt="" width={20} height={20} />
          <span className="truncate">For {forWhom}</span>
          <svg width="16" height="16" viewBox="0 0 16 16" aria-hidden="true" className="shrink-0">
            <path d="m4 6 4 4 4-4" fill="none" stroke="currentColor" strokeWidth="1.8" strokeLinecap="round" strokeLinejoin="round" />
          </svg>
        </button>
        {forWhom !== "Me" && (
          <TextLink className="shrink-0 text-sm" onTap={() => void ownContact().then(onChooseMe)}>
            It’s for me
          </TextLink>
        )}
      </div>
      <div className="mt-2 flex items-center gap-3 rounded-xl border border-line p-3">
        <span className="flex size-10 shrink-0 items-center justify-center rounded-full bg-surface-strong">
          <img src={accountIcon} alt="" width={20} height={20} />
        </span>
        <div className="min-w-0 flex-1">
          <p className="truncate text-[15px] font-medium">{name}</p>
          <p className="truncate text-[13px] text-ink-soft">{phone}</p>
        </div>
        <IconButton label="Update Name" onTap={onEditName}>
          <img src={editIcon} alt="" width={20} height={20} />
        </IconButton>
      </div>
    </section>
  );
}
