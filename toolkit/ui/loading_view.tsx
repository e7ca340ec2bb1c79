import { Spinner } from "./spinner.tsx";

/** Fills the place it is given and lets no tap through. */
export function LoadingView() {
  return (
    <div className="absolute inset-0 z-20 flex items-center justify-center bg-white/50">
      <Spinner />
    </div>
  );
}
