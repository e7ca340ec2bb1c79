import { CloseIcon } from "toolkit/ui/icons.tsx";
import checkmark from "../../../assets/svgs/check_circle_green.svg";
import logo from "../../../assets/images/checkout_zelvo_logo.svg";
import { TicketOutline } from "./ticket_outline.tsx";

interface PromoCardProps {
  code: string;
  description: string;
  onRemove: () => void;
}

/** The applied promotion of a rented car, as a ticket that can be given back. The checkout's own ticket can't be. */
export function PromoCard({ code, description, onRemove }: PromoCardProps) {
  return (
    <div className="relative flex min-h-[75px] w-full items-center">
      <TicketOutline width={328} height={75} notchAt={62} notchRadius={10} fill="#FDF2F7" strokeWidth={2} />
      <span className="relative flex w-[19%] shrink-0 justify-center">
        <img src={logo} alt="" width={30} height={30} />
      </span>
      <span className="relative h-10 border-l border-dotted border-primary" />
      <div className="relative min-w-0 flex-1 py-2 pr-10 pl-3">
        <p className="flex items-center gap-1.5 font-semibold text-ink">
          <img src={checkmark} alt="" width={16} height={16} />
          <span className="truncate">{code}</span>
        </p>
        <p className="mt-0.5 line-clamp-2 text-xs text-ink-muted">{description}</p>
      </div>
      <button
        type="button"
        aria-label="Remove promo code"
        className="absolute top-0 right-0 flex size-11 items-center justify-center text-ink-muted"
        onClick={onRemove}
      >
        <CloseIcon size={16} />
      </button>
    </div>
  );
}
