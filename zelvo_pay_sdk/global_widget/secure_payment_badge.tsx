import { ShieldIcon } from "./icons.tsx";

/** At the end of a page's bar where money is about to move. */
export function SecurePaymentBadge() {
  return (
    <span role="img" aria-label="Secure payment" className="mr-3 flex h-7 items-center gap-1 rounded-full bg-success/10 pr-2.5 pl-1.5 text-[11px] font-semibold text-success">
      <ShieldIcon size={18} />
      Secure
    </span>
  );
}
