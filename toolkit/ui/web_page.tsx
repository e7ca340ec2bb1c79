import { type ReactElement, useEffect, useState } from "react";
import { isConnected } from "toolkit/connectivity.ts";
import { ForeignPage, type ForeignPageProps, isUnsafeAddress } from "toolkit/foreign_page.tsx";
import { launch, openVideoOutside } from "toolkit/launcher.ts";
import { snackBar } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { ErrorView } from "./error_view.tsx";
import { NoInternetView } from "./no_internet_view.tsx";
import { Spinner } from "./spinner.tsx";

interface WebPageProps extends Omit<ForeignPageProps, "covered" | "mayNavigate"> {
  /** The screen that "Try Again" opens: a new element with the page's own props. */
  again: ReactElement;
}

/**
 * A page of others with what the app shows while it loads, when it fails and without a network. Fills its parent. It may show
 * messages in the app, and its videos open outside. One that can't load here opens outside, too, and the screen that was opened
 * for it closes.
 */
export function WebPage(props: WebPageProps) {
  const { address } = props;
  const { navigator, entry } = useEntry();
  const isOutside = isUnsafeAddress(address);
  useEffect(() => {
    if (!isOutside) return;
    void launch(address);
    navigator.close(entry);
  }, [isOutside, address, navigator, entry]);
  return isOutside ? null : <PageInside {...props} />;
}

function PageInside({ again, ...page }: WebPageProps) {
  const [isLoading, setIsLoading] = useState(true);
  const [problem, setProblem] = useState<"failed" | "offline">();
  const onConnection = (isThere: boolean) => {
    if (!isThere) setProblem("offline");
  };
  useEffect(() => void isConnected().then(onConnection), []);

  return (
    <>
      <ForeignPage
        {...page}
        covered={isLoading || Boolean(problem)}
        mayNavigate={(address, isTapped) => {
          setIsLoading(false);
          return openVideoOutside(address, isTapped);
        }}
        channels={{ Toaster: (text) => snackBar.show(text), ...page.channels }}
        onStarted={(address) => {
          setIsLoading(true);
          setProblem(undefined);
          page.onStarted?.(address);
        }}
        onProgress={(percent) => {
          // What is still missing then are pictures.
          setIsLoading(percent < 55);
          page.onProgress?.(percent);
        }}
        onFinished={(address) => {
          setIsLoading(false);
          page.onFinished?.(address);
        }}
        onFailed={() => {
          setIsLoading(false);
          setProblem("failed");
          void isConnected().then(onConnection);
          page.onFailed?.();
        }}
      />
      {(isLoading || problem) && (
        <div className="absolute inset-0 bg-white">
          {problem === "failed" && <ErrorView screen={again} />}
          {problem === "offline" && <NoInternetView screen={again} />}
          {!problem && (
            <div className="flex h-full items-center justify-center">
              <Spinner />
            </div>
          )}
        </div>
      )}
    </>
  );
}
