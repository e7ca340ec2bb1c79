import type { ReactNode } from "react";

interface PageProps {
  /** What `CommonAppBar` gives. Without one the page itself minds the status bar. */
  appBar?: ReactNode;
  /** Stays in place below the scrolling part. */
  bottom?: ReactNode;
  /** Lies over everything, such as `LoadingViewTransparent`. */
  overlay?: ReactNode;
  /** For the scrolling part. */
  className?: string;
  children?: ReactNode;
}

/** The frame of a screen: its bar, a scrolling middle, a fixed foot. */
export function Page({ appBar, bottom, overlay, className = "", children }: PageProps) {
  return (
    <div className={`relative flex h-full flex-col bg-white ${appBar ? "" : "pt-safe"}`}>
      {appBar}
      <main className={`relative min-h-0 flex-1 overflow-y-auto ${className}`}>{children}</main>
      {bottom}
      {overlay}
    </div>
  );
}
