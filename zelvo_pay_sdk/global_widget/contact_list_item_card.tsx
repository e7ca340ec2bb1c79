import type { ReactNode } from "react";
import { UserProfileImage } from "./user_profile_image.tsx";

interface ContactListItemProps {
  name: string;
  /** The second line. */
  number?: string;
  onTap?: () => void;
  trailing?: ReactNode;
}

/** One person in a list. Rows that take no tap may hold fields and buttons of their own. */
export function ContactListItem({ name, number, onTap, trailing }: ContactListItemProps) {
  const content = (
    <>
      <UserProfileImage size={36} />
      <span className="min-w-0 flex-1">
        <span className="block font-medium break-words">{name}</span>
        {number && <span className="line-clamp-2 text-xs break-words text-ink-muted">{number}</span>}
      </span>
      {trailing}
    </>
  );
  const look = "flex w-full items-center gap-3.5 border-b border-surface-strong py-3.5 text-left last:border-transparent";
  if (!onTap) return <div className={look}>{content}</div>;
  return (
    <button type="button" className={`${look} active:bg-black/5`} onClick={onTap}>
      {content}
    </button>
  );
}
