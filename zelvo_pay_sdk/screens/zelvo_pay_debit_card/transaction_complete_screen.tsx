/*
 * Tells the customer that the application is submitted and what happens next. It reads the fee and
 * the date of submission from the card and the picture from the wallet's configuration. Both
 * buttons lead away from the finished steps: one to the wallet's home, the other to the tracking
 * of the application. submittedOn is exported, so the date can be written the same way elsewhere.
 */
import { observer } from "mobx-react-lite";
import { clock } from "toolkit/clock.ts";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { Page } from "toolkit/ui/page.tsx";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { Rows } from "../../money/figures.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { BellIcon, PersonIcon, StepsIcon } from "./components/icons.tsx";
import { Note, Section } from "./components/section.tsx";
import { TwoChildColumn } from "./components/two_child_column.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

/**
 * The order is the order of events, and the page numbers it from 1. Titles serve as keys in the
 * list, so no two may be equal. The const assertion keeps each entry a pair for the destructuring.
 */
const next = [
  ["Document Verification", "We'll verify your submitted documents within 24 hours"],
  ["Bank Approval", "MTB Bank will process your application"],
  ["Card Production & Delivery", "Your card will be printed and delivered to your address"],
] as const;

export const ZelvoPayCardTransactionCompleteScreen = observer(function ZelvoPayCardTransactionCompleteScreen({ card }: { card: ZelvoPayCardProvider }) {
  // Going back does the same as "Track status", so the code page below isn't shown again.
  useInsteadOfBack(card.trackStatus);
  // The fee is undefined as long as no card is selected, for example when the app was closed in
  // between and the card is still being looked up. The row is then left out. A fee of 0 would
  // still be shown, as only undefined is tested.
  const fee = card.selectedCard?.annualCharge;
  return (
    <Page
      className="space-y-3 bg-surface-strong p-4"
      appBar={<NewAppbar title="Application Submitted" />}
      bottom={
        <div className="grid grid-cols-2 gap-3 bg-white p-4">
          <PrimaryButton text="Back to home" isPrimaryButton={false} onTap={returnToWalletHome} />
          <PrimaryButton text="Track status" onTap={card.trackStatus} />
        </div>
      }
    >
      <div className="flex flex-col items-center px-4 py-4 text-center">
        <UserProfileImage picture={find(ZPayGlobalController).userAppConfig.Selfi_Image} size={56} />
        <h2 className="mt-3 text-lg font-semibold">Application Submitted Successfully!</h2>
        <p className="mt-1 text-sm text-ink-muted">
          Your card request has been successfully submitted. Please wait while we verify your details.
        </p>
      </div>
      <Section icon={<PersonIcon />} title="Applications details">
        <Rows
          rows={[
            { label: "Submitted on ", value: submittedOn(card) },
            { label: "Card type", value: "Physical,Master" },
            ...(fee === undefined ? [] : [{ label: "Card fee", value: `৳${fee}` }]),
          ]}
        />
      </Section>
      <Section icon={<StepsIcon />} title="What's next?">
        <ol className="space-y-4">
          {next.map(([title, subtitle], at) => (
            <TwoChildColumn key={title} icon={at + 1} title={title} subtitle={subtitle} />
          ))}
        </ol>
      </Section>
      <Note icon={<BellIcon size={18} />}>Get updated on your applications status on SMS notifications.</Note>
    </Page>
  );
});

/** "05 January 2024": today where the service has not said. */
export function submittedOn({ applicationData }: ZelvoPayCardProvider): string {
  // The fallback covers a missing application, missing user info and a missing date alike. It is
  // turned into an ISO string, so that the formatter gets text in either case.
  const moment = applicationData?.userInfo?.createdAt ?? clock.now().toISOString();
  return ZPayDateTimeUtils.formattedDateFromDateTime(moment, "dd MMMM yyyy");
}
