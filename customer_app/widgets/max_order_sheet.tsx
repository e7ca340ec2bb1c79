import { taka } from "toolkit/amounts.ts";
import picture from "../assets/images/max_order.svg";
import { CommonModalBottomSheetUtils } from "./common_modal_bottom_sheet_utils.tsx";

/** Says that an order may not cost more. Ends when the sheet is closed, however that happens. */
export async function showMaxOrderSheet(maxOrderAmount = 0): Promise<void> {
  const amount = taka(maxOrderAmount);
  await CommonModalBottomSheetUtils.showDialogue({
    image: picture,
    title: `Order less than ${amount}`,
    message: `Sorry! Maximum bill per order is ${amount} (Including vat & service charges). Please, place a separate order if necessary.`,
    buttonText: "Okay, I understand",
    action: (close) => close(),
  });
}
