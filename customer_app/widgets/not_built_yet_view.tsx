import { useEntry } from "toolkit/navigator_view.tsx";

/** Says plainly that a screen is still to come. As a page of its own it offers the way back. */
export function NotBuiltYetView({ title }: { title: string }) {
  const { navigator } = useEntry();
  return (
    <div className="flex h-full flex-col items-center justify-center gap-3 bg-white p-8 text-center">
      <h1 className="text-lg font-semibold text-ink">{title}</h1>
      <p className="text-sm text-ink-soft">This part of the app isn’t built yet.</p>
      {navigator.entries.length > 1 && (
        <button
          type="button"
          className="mt-3 rounded-lg border border-primary px-6 py-2 text-sm font-semibold text-primary"
          onClick={() => void navigator.back()}
        >
          Go back
        </button>
      )}
    </div>
  );
}
