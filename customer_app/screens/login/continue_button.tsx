/** Stands at the foot of the sign-in steps. */
export function ContinueButton({ isEnabled, onTap }: { isEnabled: boolean; onTap: () => void }) {
  return (
    <div className="shrink-0 bg-white px-4">
      <button
        type="button"
        disabled={!isEnabled}
        className={`mt-2 mb-4 h-12 w-full rounded-2xl text-sm font-semibold text-white transition-colors ${
          isEnabled ? "bg-primary active:brightness-90" : "bg-line-strong"
        }`}
        onClick={onTap}
      >
        CONTINUE
      </button>
    </div>
  );
}
