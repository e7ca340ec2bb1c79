import { Spinner } from "./spinner.tsx";

/**
 * Darkens the screen while one of its actions runs. Lets taps through unless `isVisible` is true;
 * with false it can't be seen.
 */
export function LoadingViewTransparent({ isVisible }: { isVisible?: boolean }) {
  const hidden = isVisible === false;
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
}
