import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import type { Loaded } from "toolkit/loaded.ts";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { NotLoaded } from "./not_loaded.tsx";

interface LoadedViewProps<T> {
  of: Loaded<T>;
  /** Such as "transactions". */
  what: string;
  /** Shown until the first answer. */
  waiting?: ReactNode;
  /** The content itself, the words for an empty one included. */
  children: (value: T) => ReactNode;
}

/** What has been loaded, with a word where that failed: nothing known never looks like nothing there. */
export const LoadedView = observer(function LoadedView<T>({ of, what, waiting = <LoadingView />, children }: LoadedViewProps<T>) {
  const { value, hasFailed, isLoading, reason } = of;
  const retry = () => void of.load();
  if (value === undefined) return hasFailed && !isLoading ? <NotLoaded what={what} reason={reason} onRetry={retry} /> : waiting;
  return (
    <>
      {hasFailed && <RetryLine reason={reason} onRetry={retry} />}
      {children(value)}
    </>
  );
});
