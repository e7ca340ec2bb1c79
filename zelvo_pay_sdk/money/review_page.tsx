import type { ReactNode } from "react";
import { Page } from "toolkit/ui/page.tsx";
import { Card } from "../global_widget/card.tsx";
import { NewAppbar } from "../global_widget/new_appbar.tsx";
import { SlideToConfirmButton } from "../global_widget/slide_to_confirm_button.tsx";
import { type Figure, Figures, Rows } from "./figures.tsx";
import type { MoneyRoad } from "./money_road.tsx";

interface ReviewPageProps {
  title: string;
  /** Takes the place of going back. */
  onBack?: () => void;
  road: MoneyRoad<any>;
  /** Two or three sums side by side. */
  figures: Figure[];
  rows?: Figure[];
  /** Under the slide. */
  caption?: string;
  /** Takes the place of the slide: a button that runs the road's `confirm`. */
  action?: ReactNode;
  /** The parties, over the figures. */
  children?: ReactNode;
}

/** All of a payment at one glance, and the slide that sets it off. */
export function ReviewPage({ title, onBack, road, figures, rows = [], caption, action, children }: ReviewPageProps) {
  return (
    <Page
      className="space-y-3 bg-surface-strong p-4"
      appBar={<NewAppbar title={title} onBack={onBack} />}
      bottom={action ? <div className="bg-white p-4">{action}</div> : <SlideToConfirmButton caption={caption} onConfirm={road.confirm} />}
    >
      {children}
      <Card>
        <Figures figures={figures} />
      </Card>
      {rows.length > 0 && (
        <Card>
          <Rows rows={rows} />
        </Card>
      )}
    </Page>
  );
}
