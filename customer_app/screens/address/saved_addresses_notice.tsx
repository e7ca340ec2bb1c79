import { observer } from "mobx-react-lite";
import type { Loaded } from "toolkit/loaded.ts";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";

interface SavedAddressesNoticeProps {
  of: Loaded<unknown>;
  onRetry: () => unknown;
}

/** Stands over the saved addresses while they are loaded, and when they can't be. */
export const SavedAddressesNotice = observer(function SavedAddressesNotice({ of, onRetry }: SavedAddressesNoticeProps) {
  if (of.hasFailed && !of.isLoading) return <RetryLine text="Your saved addresses couldn’t be loaded" reason={of.reason} onRetry={onRetry} />;
  return (
    of.isLoading && (
      <div className="flex justify-center py-3">
        <Spinner size={20} />
      </div>
    )
  );
});
