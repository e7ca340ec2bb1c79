import type { ReactNode } from "react";

interface CardProps {
  /** Small, over the content. */
  title?: ReactNode;
  /** At the end of the title's line. */
  aside?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** One subject on a wallet's page, white on its grey. */
export function Card({ title, aside, className = "", children }: CardProps) {
  return (
    <section className={`rounded-2xl bg-white p-4 shadow-[0_1px_2px_rgb(0_0_0/5%)] ${className}`}>
      {title && (
        <div className="mb-2 flex items-center justify-between text-sm text-ink-muted">
          <h2>{title}</h2>
          {aside}
        </div>
      )}
      {children}
    </section>
  );
}
