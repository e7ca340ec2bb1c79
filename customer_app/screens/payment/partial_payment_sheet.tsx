/*
 * Tells the customer that a part of the bill went through, showing the amount that the caller
 * hands in, and offers nothing but closing.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import picture from "../../assets/images/partial_success.svg";
import { NumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { AllOverButton } from "../../widgets/all_over_button.tsx";

/** A part of the bill is paid, the rest is still due. */
export function PartialPaymentSheet({ paid }: { paid: number }) {
  // The entry is what `close` is given below, so the button names the sheet to take away instead
  // of relying on what is on top.
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame>
      <div className="flex flex-col items-center px-4 pb-4 text-center">
        <img src={picture} alt="" className="size-36 object-contain" />
        <h2 className="mt-4 font-semibold">Partially paid</h2>
        <p className="mt-2 mb-6 text-sm/[1.5] text-[#606268]">
          Your payment of BDT {NumberFormatterUtil.currencyFormatterEn(paid)} has been successfully paid.
        </p>
        <AllOverButton text="Close" onTap={() => navigator.close(entry)} />
      </div>
    </SheetFrame>
  );
}
