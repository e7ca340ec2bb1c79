import homeIcon from "../../assets/images/home_address.svg";
import savedIcon from "../../assets/images/saved_address.svg";
import officeIcon from "../../assets/images/work_address.svg";

const icons: Record<string, string> = { Home: homeIcon, Office: officeIcon };

/** Only the exact names have pictures of their own. */
export const addressIcon = (name: string | null | undefined): string => icons[name ?? ""] ?? savedIcon;

interface AddressRowProps {
  icon: string;
  name?: string | null;
  address?: string | null;
  onTap: () => void;
}

/** One place of a list: what it is called, and where it is. */
export function AddressRow({ icon, name, address, onTap }: AddressRowProps) {
  return (
    <button type="button" className="flex w-full items-center gap-3 px-4 py-3 text-left active:bg-black/5" onClick={onTap}>
      <img src={icon} alt="" width={32} height={32} className="size-8 shrink-0 object-contain" />
      <span className="min-w-0 flex-1">
        <span className="block min-h-5 truncate text-[15px]/5 font-medium">{name}</span>
        <span className="mt-0.5 line-clamp-2 text-[13px]/[1.4] text-ink-soft">{address}</span>
      </span>
    </button>
  );
}
