import { ShieldIcon } from "./icons.tsx";

/** At the end of a page's bar where money is about to move. */
export function SecurePaymentBadge() {
  return (
    <span role="img" aria-label="Secure payment" className="mr-3 flex size-8 items-center justify-center rounded-full bg-success/10 text-success">
      <ShieldIcon size={20} />
    </span>
  );
}
