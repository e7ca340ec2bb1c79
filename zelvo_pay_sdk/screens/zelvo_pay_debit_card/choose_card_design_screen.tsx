/*
 * Lets the customer swipe through the card designs and turn them over, as the first step of the
 * application. The provider holds the catalogue and the selected card. Scrolling the row writes
 * the selection, and the dots under it are drawn from that selection, so the two stay in step.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef, useState } from "react";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { CardStepPage } from "./components/card_step_page.tsx";
import { FlipCard } from "./components/flip_card.tsx";
import { CardIcon } from "./components/icons.tsx";
import { Section } from "./components/section.tsx";
import type { ZelvoPayCard } from "./card_models.ts";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

export const ChooseCardDesignScreen = observer(function ChooseCardDesignScreen({ card }: { card: ZelvoPayCardProvider }) {
  // A failure is tested before the designs, so the retry shows even if designs are there from
  // before. The row is mounted only once designs exist, and can therefore scroll to its place
  // straight away.
  return (
    <CardStepPage title="Choose card design" step={1} button="Apply card" onContinue={card.gotoPersonalInfoData}>
      <Section icon={<CardIcon />} title="Choose preferred card style">
        <p className="mb-4 rounded-full bg-surface-strong p-1 text-center text-sm font-medium">
          <span className="block rounded-full bg-white py-2 shadow-sm">Physical card</span>
        </p>
        {card.hasCatalogueFailed ? (
          <ErrorView onRetry={() => void card.getAllCardInfo()} />
        ) : card.designCards ? (
          <Designs card={card} designs={card.designCards} />
        ) : (
          <Spinner />
        )}
      </Section>
    </CardStepPage>
  );
});

const Designs = observer(function Designs({ card, designs }: { card: ZelvoPayCardProvider; designs: ZelvoPayCard[] }) {
  // One flag for the whole row: turning one design turns them all, and a swipe keeps the side in
  // view.
  const [isTurned, setIsTurned] = useState(false);
  const row = useRef<HTMLDivElement>(null);
  // Found by identity, so the selected card must be one of these very objects and not a copy. When
  // it is not found the index is -1, and no dot is fully lit.
  const index = designs.indexOf(card.selectedCard!);
  // Back where the customer has been before.
  const [first] = useState(index);
  // Uses the index of the first render, so a swipe does not set off another scroll under the
  // finger. Index 2 in a row 360 wide starts at 720.
  useEffect(() => {
    row.current!.scrollTo({ left: first * row.current!.clientWidth, behavior: "instant" });
  }, [first]);
  // Each design fills the width of the row, so the nearest one is scrollLeft / clientWidth,
  // rounded: at width 360, 500 gives 1 and 560 gives 2.
  return (
    <>
      <div
        ref={row}
        className="-mx-4 flex snap-x snap-mandatory overflow-x-auto [scrollbar-width:none]"
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) => card.selectCard(designs[Math.round(scrollLeft / clientWidth)])}
      >
        {designs.map((design) => {
          // Only the first colour is shown. The keys join the id with the colour's value, which
          // keeps apart designs that share an id.
          const [color] = design.cardColor ?? [];
          return (
            <div key={`${design.id} ${color?.value}`} className="w-full shrink-0 snap-center snap-always px-4">
              <div className="relative rounded-2xl bg-surface-strong px-5 py-8">
                <FlipCard front={color?.imageFront} back={color?.imageBack} isTurned={isTurned} onTurn={() => setIsTurned(!isTurned)} />
                <button
                  type="button"
                  className="-mb-4 block w-full py-4 text-center text-[11px] font-semibold tracking-wide text-ink-muted"
                  onClick={() => setIsTurned(!isTurned)}
                >
                  TAP TO FLIP
                </button>
              </div>
              <p className="mt-4 text-center font-semibold">{design.cardProduct?.[0]?.label}</p>
              <p className="mt-0.5 mb-4 text-center text-sm text-ink-muted">{color?.label}</p>
            </div>
          );
        })}
      </div>
      <div className="flex justify-center gap-2" aria-hidden="true">
        {designs.map((design, at) => (
          <span key={`${design.id} ${design.cardColor?.[0]?.value}`} className={`size-2 rounded-full bg-star ${at === index ? "" : "opacity-30"}`} />
        ))}
      </div>
    </>
  );
});
