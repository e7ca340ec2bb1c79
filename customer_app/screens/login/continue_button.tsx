import { Button } from "toolkit/ui/button.tsx";

/** Stands at the foot of the sign-in steps. */
export function ContinueButton({ isEnabled, onTap }: { isEnabled: boolean; onTap: () => void }) {
  return (
    <div className="shrink-0 bg-white px-4 pt-2 pb-4">
      <Button disabled={!isEnabled} onTap={onTap}>
        CONTINUE
      </Button>
    </div>
  );
}
