import type { ReactNode } from "react";
import { SuccessPicture } from "../../global_widget/pictures.tsx";

interface GiftCardsProps {
  /** The event tag of the chosen one. */
  chosen: string | null;
  onChosen: (eventTag: string) => void;
}

const cards: { giftCardType: string; eventTag: string; picture: ReactNode }[] = [
  {
    giftCardType: "Birthday",
    eventTag: "birthday",
    picture: <path d="M5 21v-8h14v8zM5 16c2 2 3 2 4.7 0 1.6 2 3 2 4.6 0 1.7 2 2.7 2 4.7 0M12 13V9M12 6c1.5-1 0-3 0-3s-1.5 2 0 3z" />,
  },
  { giftCardType: "Eid", eventTag: "eid", picture: <path d="M19 14.5A8 8 0 1 1 10 4.5a6.5 6.5 0 0 0 9 10zM17 4l.8 2 2 .8-2 .8-.8 2-.8-2-2-.8 2-.8z" /> },
  { giftCardType: "Wedding", eventTag: "wedding", picture: <path d="M9 20a5 5 0 1 0 0-10 5 5 0 0 0 0 10zM15 20a5 5 0 1 0 0-10 5 5 0 0 0 0 10zM7 5h4l-2 3z" /> },
  {
    giftCardType: "Thank you",
    eventTag: "thank_you",
    picture: <path d="M12 20S4 15 4 9.5C4 5 10 4 12 8.5 14 4 20 5 20 9.5 20 15 12 20 12 20z" />,
  },
  {
    giftCardType: "Good luck",
    eventTag: "good_luck",
    picture: <path d="M12 12c-6 1-8-2-7-4s4-1 7 4zM12 12c-1-6 2-8 4-7s1 4-4 7zM12 12c6-1 8 2 7 4s-4 1-7-4zM12 12c-3 3-5 6-5 8" />,
  },
];

/** Lets the money arrive with a greeting. */
export function GiftCards({ chosen, onChosen }: GiftCardsProps) {
  return (
    <section>
      <h2 className="mb-2 text-sm text-ink-muted">Send a gift card</h2>
      <div className="flex items-start justify-between gap-0.5 overflow-x-auto pb-1">
        {cards.map(({ giftCardType, eventTag, picture }) => (
          <button
            key={eventTag}
            type="button"
            aria-pressed={eventTag === chosen}
            className="min-w-14 flex-1 text-center text-xs"
            onClick={() => onChosen(eventTag)}
          >
            <span
              className={`relative mx-auto mb-1 flex size-12 items-center justify-center rounded-full ${
                eventTag === chosen ? "bg-chosen text-white" : "bg-white text-primary"
              }`}
            >
              <svg width="26" height="26" viewBox="0 0 24 24" fill="none" stroke="currentColor" strokeWidth="1.6" strokeLinecap="round" strokeLinejoin="round" aria-hidden="true">
                {picture}
              </svg>
              {eventTag === chosen && (
                <span className="absolute -top-0.5 -right-0.5 rounded-full ring-2 ring-surface-strong">
                  <SuccessPicture size={18} />
                </span>
              )}
            </span>
            {giftCardType}
          </button>
        ))}
      </div>
    </section>
  );
}
