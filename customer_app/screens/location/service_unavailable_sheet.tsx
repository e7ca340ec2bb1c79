/*
 * Shows the message it is given under a fixed heading and holds no state of its own. The cross at
 * the top and the button at the foot share one close function, which takes this sheet's own entry
 * off the navigator. Nothing is handed back, so a caller can't tell which of the two was tapped.
 */
import { useEntry } from "toolkit/navigator_view.tsx";
import picture from "../../assets/images/service_not_available.png";
import { CloseIcon } from "../../widgets/icons.tsx";

/** Says which services of the cart a chosen place does without. */
export function ServiceUnavailableSheet({ message }: { message: string }) {
  const { navigator, entry } = useEntry();
  const close = () => navigator.close(entry);
  return (
    <section className="rounded-t-3xl bg-white p-4 pb-6 text-center">
      <div className="flex justify-end">
        <button type="button" aria-label="Close sheet" className="-m-2 p-2 text-[#212121]" onClick={close}>
          <CloseIcon size={20} />
        </button>
      </div>
      <img src={picture} alt="" width={144} height={144} className="mx-auto object-contain" />
      <h2 className="mt-4 font-semibold">Service not available!</h2>
      <p className="mt-2 text-sm/[1.5] text-[#606268]">{message}</p>
      <button type="button" className="mt-6 h-12 w-full rounded-lg bg-primary font-medium text-white active:brightness-90" onClick={close}>
        Close
      </button>
    </section>
  );
}
