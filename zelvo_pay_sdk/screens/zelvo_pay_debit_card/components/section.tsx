import type { ReactNode } from "react";
import { Card } from "../../../global_widget/card.tsx";

interface SectionProps {
  icon: ReactNode;
  title: string;
  /** At the end of the title's line. */
  aside?: ReactNode;
  children: ReactNode;
}

/** A card with a sign and a name. */
export function Section({ icon, title, aside, children }: SectionProps) {
  return (
    <Card>
      <div className="mb-4 flex items-center gap-2.5">
        <span className="text-primary">{icon}</span>
        <h2 className="min-w-0 flex-1 font-semibold">{title}</h2>
        {aside}
      </div>
      {children}
    </Card>
  );
}

/** Something good to know, quietly. */
export function Note({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <p className="flex items-start gap-2.5 rounded-xl bg-line/60 p-3 text-xs/[1.6] text-ink-soft">
      <span className="shrink-0 text-ink-muted">{icon}</span>
      {children}
    </p>
  );
}
