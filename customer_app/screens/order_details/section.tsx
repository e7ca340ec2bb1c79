import type { ReactNode } from "react";

/** A heading of the order's page, and what stands under it. */
export function Section({ title, action, children }: { title: string; action?: ReactNode; children: ReactNode }) {
  return (
    <>
      <div className="mb-3 flex items-center justify-between">
        <h2 className="font-semibold">{title}</h2>
        {action}
      </div>
      {children}
    </>
  );
}

export function Box({ className = "", children }: { className?: string; children: ReactNode }) {
  return <div className={`rounded-xl border border-line p-4 ${className}`}>{children}</div>;
}
