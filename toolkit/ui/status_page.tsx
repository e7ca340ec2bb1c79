import type { ReactNode } from "react";

interface StatusPageProps {
  /** An imported picture. */
  picture?: string;
  width?: number;
  height?: number;
  title: string;
  text?: ReactNode;
  /** What can be done about it: buttons. */
  children?: ReactNode;
}

/** A picture and a few words in the place of a content: nothing there, failed, no network, sign in first. */
export function StatusPage({ picture, width = 200, height = width, title, text, children }: StatusPageProps) {
  return (
    <div className="h-full overflow-y-auto bg-white">
      <div className="flex min-h-full flex-col items-center justify-center px-8 py-6 text-center">
        {picture && <img src={picture} alt="" className="mb-5 object-contain" style={{ width, height }} />}
        <h2 className="font-semibold">{title}</h2>
        {text && <p className="mt-2 max-w-80 text-sm/[1.6] text-ink-muted">{text}</p>}
        {children && <div className="mt-6 flex w-full max-w-72 flex-col items-center gap-3">{children}</div>}
      </div>
    </div>
  );
}
