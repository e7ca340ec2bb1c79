/*
 * Tells a customer without a card what applying involves, before anything is asked of them. It
 * holds no state and calls no service: the fixed `steps` become rows below a highlighted first
 * one, and the button hands over to `onStart`, which the caller supplies.
 */
import type { ReactNode } from "react";
import { Card } from "../../global_widget/card.tsx";
import { InfoIcon, TickIcon } from "../../global_widget/icons.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { CardIcon, ClockIcon, PaletteIcon, PeopleIcon, PersonIcon, PlaceIcon } from "./components/icons.tsx";
import { Note } from "./components/section.tsx";
import { TwoChildColumn } from "./components/two_child_column.tsx";

/**
 * Built once when the module loads and shared by each render. Rows are keyed by title, so titles
 * must stay unique; the empty keys on the icons play no part in that.
 */
const steps: [icon: ReactNode, title: string, subtitle: string][] = [
  [<PaletteIcon key="" size={18} />, "Card design", "Choose your preferred card style"],
  [<PersonIcon key="" size={18} />, "Personal Information", "Enter your personal details"],
  [<PlaceIcon key="" size={18} />, "Address", "Set your delivery address"],
  [<PeopleIcon key="" size={18} />, "Nominee info", "Add nominee information"],
  [<TickIcon key="" size={18} />, "Confirm", "Review and submit application"],
];

/** What a card takes, for those who have none. */
export function ZelvoPayOnboardingView({ note, onStart }: { note?: string; onStart: () => void }) {
  // `isReady` is constant as there is nothing to fill in here. A missing or empty `note` draws no
  // box.
  return (
    <StepPage title="Card application" button="Start card request" isReady onContinue={onStart}>
      <Card>
        <ul className="space-y-5">
          <TwoChildColumn icon={<CardIcon size={18} />} title="Apply for your card" colour="bg-primary" />
          {steps.map(([icon, title, subtitle]) => (
            <TwoChildColumn key={title} icon={icon} title={title} subtitle={subtitle} />
          ))}
        </ul>
      </Card>
      {note && <Note icon={<InfoIcon size={18} />}>{note}</Note>}
      <Note icon={<ClockIcon size={18} />}>Estimated time: 5-7 minutes</Note>
    </StepPage>
  );
}
