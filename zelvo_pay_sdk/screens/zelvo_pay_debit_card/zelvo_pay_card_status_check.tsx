/*
 * Shows a customer where their card application stands, and the card itself once the service has
 * sent one. The screen reads everything from the shared `card` provider: `applicationStatus` picks
 * the button at the bottom and `cardStatus` decides which parts are drawn. Until the card is
 * activated, `Progress` and the button are there; after that the recent transactions take their
 * place. `IssuedCard` depends only on whether card details exist, so it can stand beside either.
 * Pulling down, or the retry line shown for old data, has the provider set the status again, and
 * the observers redraw from what changes.
 */
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { FlavourConfig } from "toolkit/flavour.ts";
import { launch } from "toolkit/launcher.ts";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { PullToRefresh } from "toolkit/ui/pull_to_refresh.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { hotline } from "../../wallet_settings.ts";
import { Card } from "../../global_widget/card.tsx";
import { ZPayCommonWebView } from "../../global_widget/common_webview.tsx";
import { GaugeIcon, InfoIcon, TickIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { MIniCardTransactionHistory } from "./card_transaction_lists.tsx";
import type { DebitCardResponseModel } from "./card_models.ts";
import type { ZelvoPayCardApplicationStatus } from "./card_status.ts";
import { FlipCard } from "./components/flip_card.tsx";
import {
  BankIcon,
  CardIcon,
  CrossIcon,
  FlipIcon,
  PrinterIcon,
  SnowflakeIcon,
  StepsIcon,
  TruckIcon,
} from "./components/icons.tsx";
import { TwoChildColumn } from "./components/two_child_column.tsx";
import { Section } from "./components/section.tsx";
import { submittedOn } from "./transaction_complete_screen.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

/** How the application stands, and the card once there is one. */
export const ZelvoPayCardStatusCheck = observer(function ZelvoPayCardStatusCheck({ card }: { card: ZelvoPayCardProvider }) {
  // Both are read while rendering, which is what lets the observer redraw this screen when the
  // provider changes them.
  const { applicationStatus, cardStatus } = card;
  // Text and action are kept in pairs so that the button can't say one thing and do another. The
  // `Record` type makes the compiler ask for a pair as soon as a new application status is added.
  const actions: Record<ZelvoPayCardApplicationStatus, [text: string, act: () => unknown]> = {
    otpGenerated: ["Verify OTP", card.generateOtpAndGotoOtpVerificationScreen],
    bankReceivedDocuments: ["Back to Home", returnToWalletHome],
    bankSubmissionFailed: ["Retry Bank Submission", card.refillupAllData],
    bankApproved: ["Back to Home", returnToWalletHome],
  };
  // The status must be known before this screen is drawn: with `undefined` there is no pair to
  // take apart, and rendering would throw. The `!` only quiets the compiler, it checks nothing.
  const [text, act] = actions[applicationStatus!];
  // Only the first card counts. With no application data, no card details or an empty list this is
  // `undefined`, and the card section is left out.
  const issued = card.applicationData?.cardDetails?.[0];
  // A `cardStatus` that is still missing counts as not activated, so the button and the progress
  // stay until the service says "activated".
  return (
    <Page
      className="bg-surface-strong"
      appBar={
        <>
          <NewAppbar title="Card Status" />
          {card.isOld && <RetryLine onRetry={() => void card.setApplicationStatus()} />}
        </>
      }
      bottom={
        cardStatus !== "activated" && (
          <div className="bg-white p-4">
            <PrimaryButton text={text} onTap={() => void act()} />
          </div>
        )
      }
    >
      <PullToRefresh onRefresh={card.setApplicationStatus}>
        <div className="space-y-3 p-4">
          {cardStatus !== "activated" && <Progress card={card} />}
          {issued && <IssuedCard issued={issued} isActive={cardStatus === "activated"} />}
          {cardStatus === "activated" && <MIniCardTransactionHistory card={card} />}
        </div>
      </PullToRefresh>
    </Page>
  );
});

/**
 * The steps from request to delivery. The application's status colours the first two and the
 * card's status the other three, so "bankApproved" without a card status gives two green steps and
 * three without a colour of their own. It is an observer itself because it reads the provider
 * directly.
 */
const Progress = observer(function Progress({ card }: { card: ZelvoPayCardProvider }) {
  const { applicationStatus, cardStatus, applicationData } = card;
  // At most one of these three is true. With "otpGenerated" none is: the first step then gets the
  // star colour and bank verification none. "bankReceivedDocuments" turns the first green and
  // moves the star to the second.
  const isRejected = applicationStatus === "bankSubmissionFailed";
  const isApproved = applicationStatus === "bankApproved";
  const isReceived = applicationStatus === "bankReceivedDocuments";
  // The empty object stands in for missing user info, so `remarks` is simply `undefined` then and
  // a rejection falls back to the general sentence.
  const { remarks } = applicationData?.userInfo ?? {};
  // The position in this list is how far the card has come, so the order matters. "inPrinting"
  // gives 1: issued (0) and printing (1) are green, delivery (2) isn't. No status, or one not
  // listed, gives -1 and no green step.
  const reached = cardStatus ? ["issued", "inPrinting", "outForDelivery", "activated"].indexOf(cardStatus) : -1;
  // `undefined` rather than a grey class leaves the look of a step not yet reached to
  // `TwoChildColumn`.
  const green = (isGreen: boolean) => (isGreen ? "bg-success" : undefined);
  /** What lies ahead says nothing while the bank wants the application back. */
  const ahead = (text: string) => (isRejected ? undefined : text);
  // The badge knows two states only: an approved application still reads "In progress", until
  // activation removes this whole part.
  return (
    <>
      <Card>
        <div className="flex items-center justify-between">
          <h2 className="font-semibold">Zelvo Pay Card</h2>
          <span
            className={`flex shrink-0 items-center gap-1.5 rounded-full px-3 py-1 text-xs font-medium ${
              isRejected ? "bg-danger/10 text-danger-strong" : "bg-warning/10 text-warning"
            }`}
          >
            <span className="size-1.5 rounded-full bg-current" />
            {isRejected ? "Rejected" : "In progress"}
          </span>
        </div>
        <p className="mt-1 text-sm text-ink-muted">Submitted on {submittedOn(card)}</p>
      </Card>
      <Section icon={<StepsIcon />} title="Card application progress">
        <ol className="space-y-5">
          <TwoChildColumn
            icon={isRejected ? <CrossIcon size={18} /> : <TickIcon size={18} />}
            colour={isRejected ? "bg-danger" : isReceived || isApproved ? "bg-success" : "bg-star"}
            isBad={isRejected}
            title={isRejected ? "Request Rejected" : "Request Submitted"}
            subtitle={
              isRejected
                ? String(remarks || "Your application has been rejected")
                : isApproved
                  ? "Your Application submit success "
                  : "Your application has been received successfully"
            }
          />
          <TwoChildColumn
            icon={<BankIcon size={18} />}
            colour={isApproved ? "bg-success" : isReceived ? "bg-star" : undefined}
            title="Bank Verification"
            subtitle={isApproved ? "Bank Verification Done" : ahead("MTB Bank is verifying your documents and information")}
          />
          <TwoChildColumn
            icon={<CardIcon size={18} />}
            colour={green(reached >= 0)}
            title="Card Issued"
            subtitle={reached >= 0 ? "Card has been issued successfully" : ahead("Your card will be issued by the bank")}
          />
          <TwoChildColumn
            icon={<PrinterIcon size={18} />}
            colour={green(reached >= 1)}
            title="Card Printing"
            subtitle={ahead("Your personalized card will be printed with your chosen design")}
          />
          <TwoChildColumn
            icon={<TruckIcon size={18} />}
            colour={green(reached >= 2)}
            title="Card Delivery"
            subtitle={ahead("Card will be delivered to your registered address")}
          />
        </ol>
      </Section>
    </>
  );
});

/**
 * The card with its two sides and three buttons. `isActive` changes nothing but the heading, "Card
 * view" or "Card preview".
 */
function IssuedCard({ issued, isActive }: { issued: DebitCardResponseModel; isActive: boolean }) {
  const { navigator } = useEntry();
  const [isTurned, setIsTurned] = useState(false);
  // Shared by a tap on the card and the round button, so both flip the same state. "Card details"
  // sets it to `true` instead: tapping that twice leaves the back showing.
  const turn = () => setIsTurned(!isTurned);
  const openLimits = () => {
    // The configured address has to end with a slash, as "tariff/" is joined on directly.
    const address = `${FlavourConfig.text("zelvo_pay_web_url")}tariff/`;
    void navigator.push(<ZPayCommonWebView title="Card Limit & Tariff" address={address} />);
  };
  return (
    <Section icon={<CardIcon />} title={`Card ${isActive ? "view" : "preview"}`}>
      <div className="relative rounded-2xl bg-surface-strong px-2 pt-4 pb-14">
        <FlipCard
          front={issued.cardImageFront}
          back={issued.cardImageBack}
          isTurned={isTurned}
          onTurn={turn}
          details={
            <span className="absolute bottom-2.5 left-4 text-left text-[11px]/[1.4] text-white">
              <span className="block font-semibold">{issued.cardHolderName}</span>
              <span className="block opacity-80">Card Number</span>
              <span className="block font-medium tabular-nums">{issued.cardNumber}</span>
              <span className="block opacity-80">
                Expiry <span className="font-medium tabular-nums">{issued.expiryDate}</span>
              </span>
            </span>
          }
        />
        <button
          type="button"
          aria-label="Turn the card"
          className="reach absolute right-3 bottom-3 rounded-full bg-white px-3 py-1.5 shadow-sm active:bg-surface"
          onClick={turn}
        >
          <FlipIcon size={18} />
        </button>
      </div>
      <div className="mt-4 flex">
        <ItemCard icon={<InfoIcon size={20} />} label="Card details" isHighlighted onTap={() => setIsTurned(true)} />
        <ItemCard icon={<SnowflakeIcon size={20} />} label="Freeze Card" onTap={() => void navigator.show("sheet", <FreezeSheet />)} />
        <ItemCard icon={<GaugeIcon size={20} />} label="See limit" onTap={openLimits} />
      </div>
    </Section>
  );
}

/**
 * One round button with its label. `flex-1` gives those in a row equal widths, and the narrow
 * label wraps "Card details" onto two lines instead of pushing its neighbours.
 */
function ItemCard({ icon, label, isHighlighted, onTap }: { icon: ReactNode; label: string; isHighlighted?: boolean; onTap: () => void }) {
  return (
    <button type="button" className="flex flex-1 flex-col items-center gap-1.5 text-xs active:opacity-60" onClick={onTap}>
      <span
        className={`flex size-11 items-center justify-center rounded-full border ${
          isHighlighted ? "border-primary text-primary" : "border-line-strong text-ink-muted"
        }`}
      >
        {icon}
      </span>
      <span className="w-12 text-center">{label}</span>
    </button>
  );
}

/**
 * Freezing happens by phone: the sheet changes nothing about the card, it only offers the number
 * to call.
 */
function FreezeSheet() {
  // `entry` is this sheet's own place in the navigator, so "Ok" closes exactly this one, whatever
  // else is open.
  const { navigator, entry } = useEntry();
  return (
    <SheetFrame title="Freeze your card">
      <div className="space-y-6 p-4">
        <p className="text-sm/[1.7] text-ink-soft">
          If you think your card is lost or stolen, you can freeze it temporarily. You can unfreeze it anytime.
          <br />
          to freeze or unfreeze, please call MTB customer service at{" "}
          <TextLink className="font-bold" onTap={() => void launch(`tel:${hotline}`)}>
            📞{hotline}
          </TextLink>
        </p>
        <Button onTap={() => navigator.close(entry)}>Ok</Button>
      </div>
    </SheetFrame>
  );
}
