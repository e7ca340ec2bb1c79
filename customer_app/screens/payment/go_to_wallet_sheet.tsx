/*
 * Shows pictures, a short invitation and one button that leads to the wallet. Nothing is paid or
 * chosen here. The sheet looks up its own entry in the navigator, because the button gives that
 * entry's place to the wallet instead of opening a page on top.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import first from "../../assets/pngs/service_payment_slider_image1.svg";
import second from "../../assets/pngs/service_payment_slider_image2.svg";
import { ReusableCarouselSlider } from "../../widgets/reusable_carousel_slider.tsx";
import { ZpayDashBoardView } from "../screens.tsx";

/** What the wallet is good for, and the way to one. The payment stays below. `isPaidAtDoor`: an order is placed, and cash pays it. */
export function GoToWalletSheet({ isPaidAtDoor }: { isPaidAtDoor: boolean }) {
  const { navigator, entry } = useEntry();
  const start = () => {
    const wallet = <ZpayDashBoardView openedFrom="OrderPaymentView" />;
    // Replacing the sheet rather than opening over it means that whoever comes back from the
    // wallet lands on the page below, and doesn't have to close the sheet as well.
    navigator.replace(entry, wallet, { name: "zelvoPayHome", transition: "fade" });
  };
  return (
    <SheetFrame>
      <div className="px-4 pb-4 text-center">
        <ReusableCarouselSlider
          items={[first, second].map((picture) => (
            <img key={picture} src={picture} alt="" className="size-full object-contain" />
          ))}
        />
        <h2 className="mt-4 text-lg font-semibold">Experience with Zelvo Pay!</h2>
        <p className="mt-2 mb-6 text-sm/[1.6] text-ink-muted">
          {isPaidAtDoor && "Your order has been placed with Cash on Delivery. "}
          To get more exciting offers and benefits, if you want to pay with Zelvo Pay for your future orders.
        </p>
        <Button onTap={start}>Get Started</Button>
      </div>
    </SheetFrame>
  );
}
