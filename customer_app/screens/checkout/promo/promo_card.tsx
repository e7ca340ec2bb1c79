import tick from "../../../assets/svgs/check_circle_green.svg";
import ring from "../../../assets/icons/zpay_ring.svg";
import { TicketOutline } from "../custom_painter/ticket_outline.tsx";

/** The applied promotion as a ticket. */
export function PromoCard({ code, description }: { code: string; description: string }) {
  return (
    <div className="relative flex min-h-[75px] w-full items-center">
      <TicketOutline width={358} height={72} notchAt={64} notchRadius={6} fill="white" strokeWidth={1} isPerforated />
      <span className="relative flex w-[18%] shrink-0 justify-center">
        <img src={ring} alt="" width={30} height={30} />
      </span>
      <div className="relative min-w-0 flex-1 py-2 pr-3 pl-3">
        <p className="flex items-center gap-1.5 font-semibold text-ink">
          <span className="truncate">{code}</span>
          <img src={tick} alt="" width={16} height={16} />
        </p>
        <p className="mt-0.5 line-clamp-2 text-xs text-ink-muted">{description}</p>
      </div>
    </div>
  );
}
