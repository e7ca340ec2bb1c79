import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "./button.tsx";

/** Says plainly that a screen is still to come. As a page of its own it offers the way back. */
export function NotBuiltYetView({ title }: { title: string }) {
  const { navigator } = useEntry();
  return (
    <div className="flex h-full flex-col items-center justify-center gap-3 bg-white p-8 text-center">
      <h1 className="text-lg font-semibold">{title}</h1>
      <p className="mb-3 text-sm text-ink-muted">This part of the app isn’t built yet.</p>
      {navigator.entries.length > 1 && (
        <Button kind="outlined" size="medium" onTap={() => void navigator.back()}>
          Go back
        </Button>
      )}
    </div>
  );
}
