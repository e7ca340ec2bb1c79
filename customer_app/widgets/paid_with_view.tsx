/*
 * Sums up an order's payments in a row of overlapping round pictures, and lists each payment below
 * while `isActive` is true. The row shows each method once, the list keeps repeated ones. The two
 * look up pictures differently: the row by the exact spelling, the list in lower case, so one
 * method can look different in each. A method neither table knows gets the cash picture.
 */
import { taka } from "toolkit/amounts.ts";
import arrowDown from "../assets/images/arrow_down.svg";
import arrowUp from "../assets/images/arrow_up.svg";
import bkash from "../assets/images/bkash.svg";
import bonus from "../assets/images/bonus.svg";
import cash from "../assets/images/cash on delivery.svg";
import cbl from "../assets/images/cbl.svg";
import nagad from "../assets/images/nagad.svg";
import online from "../assets/images/online.svg";
import ssl from "../assets/images/ssl.svg";
import visa from "../assets/images/visa.svg";
import wallet from "../assets/images/wallet.svg";
import type { PaymentMethods } from "../models/bills_response.ts";

/** As the marketplace writes them, to the letter. */
const headerPictures: Record<string, string> = {
  Ssl: ssl,
  Wallet: wallet,
  bKash: bkash,
  Nagad: nagad,
  cbl,
  Bonus: wallet,
  online: visa,
};
/** The single payments have a picture for the name in lower case. */
const rowPictures: Record<string, string> = { ssl, wallet, bkash, nagad, cbl, bonus, online, visa };

/**
 * Further methods are only counted, which keeps the row short.
 */
const picturesShown = 3;

interface PaidWithViewProps {
  payments: readonly PaymentMethods[];
  /**
   * The open state belongs to the parent. A tap reports the value from before it, and nothing
   * opens or closes until the parent passes the opposite.
   */
  isActive: boolean;
  /** Hears whether the payments are shown now. */
  onTap?: (isActive: boolean) => void;
}

/** How an order was paid so far: the methods, and on a tap each payment. */
export function PaidWithView({ payments, isActive, onTap }: PaidWithViewProps) {
  // The set keeps the order of first use and makes each method fit to be a React key. Payments
  // without a method count as one.
  const methods = [...new Set(payments.map(({ method }) => method ?? ""))];
  // Five methods give 2, shown as "+2" after three pictures; two methods give -1, and no counter
  // is drawn.
  const more = methods.length - picturesShown;
  return (
    <div className="mt-3 text-sm text-ink-soft">
      <button
        type="button"
        className="flex min-h-11 w-full items-center gap-4 text-left active:bg-black/5"
        aria-expanded={isActive}
        onClick={() => onTap?.(isActive)}
      >
        Paid with
        <span className="flex flex-1 -space-x-3">
          {methods.slice(0, picturesShown).map((method) => (
            <img
              key={method}
              src={headerPictures[method] ?? cash}
              alt={method}
              className="size-8 rounded-full border-2 border-white bg-white object-cover"
            />
          ))}
          {more > 0 && (
            <span className="flex size-8 items-center justify-center rounded-full border-2 border-white bg-line text-xs font-medium">
              +{more}
            </span>
          )}
        </span>
        <img src={isActive ? arrowUp : arrowDown} alt="" width={24} height={24} />
      </button>
      {isActive && (
        <ul className="flex flex-col gap-2 pt-1">
          {payments.map(({ method, amount, name }, at) => (
            <li key={at} className="flex items-center gap-3">
              <img src={rowPictures[method?.toLowerCase() ?? ""] ?? cash} alt="" width={32} height={32} />
              <span>
                Paid <span className="whitespace-nowrap">{taka(amount ?? 0)}</span> with {name}
              </span>
            </li>
          ))}
        </ul>
      )}
    </div>
  );
}
