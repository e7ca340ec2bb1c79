import { observer } from "mobx-react-lite";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Spinner } from "./spinner.tsx";

/**
 * Darkens the screen while one of its actions runs. Lets taps through unless `isVisible` is true;
 * with false it can't be seen, nor while a question lies over the screen: it waits for the customer then.
 */
export const LoadingViewTransparent = observer(function LoadingViewTransparent({ isVisible }: { isVisible?: boolean }) {
  const { navigator, entry } = useEntry();
  const hidden = isVisible === false || navigator.top !== entry;
  return (
    <div
      className={`absolute inset-0 z-30 flex items-center justify-center bg-black/50 transition-opacity duration-100 ${
        hidden ? "opacity-0" : ""
      } ${isVisible ? "" : "pointer-events-none"}`}
      aria-hidden={hidden}
    >
      {/* A spinner that nobody sees would go on turning. */}
      <div className={hidden ? "hidden" : ""}>
        <Spinner />
      </div>
    </div>
  );
});
