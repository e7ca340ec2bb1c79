/*
 * Lets the customer set the amount and the source of a payment, then leads on to the page for the
 * PIN. One controller is made for the opening and the same object is handed to the next screen, so
 * what is typed and chosen here is what the later steps use. The part for the source draws on the
 * controller's `sources` and shows how far the linked accounts have come: loading, failed, none
 * yet, or one selected.
 */
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ArrowRightIcon, ChevronDownIcon } from "toolkit/ui/icons.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { Shimmer } from "toolkit/ui/shimmer.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { AmountField } from "../../money/amount_field.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { WalletBalance } from "../../money/wallet_balance.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { Card } from "../../global_widget/card.tsx";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { WalletIcon } from "../../global_widget/icons.tsx";
import { SecurePaymentBadge } from "../../global_widget/secure_payment_badge.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import { describeAccount } from "./make_payment_to_widget.tsx";
import { linkAnother } from "./merchant_payment_card_info_input_screen.tsx";
import { MerchantPaymentController, type ToPay } from "./merchant_payment_controller.tsx";
import { MerchantPaymentLinkedItemsScreen } from "./merchant_payment_linked_items_screen.tsx";
import { MerchantPaymentPINScreen } from "./merchant_payment_pin_screen.tsx";
import type { PaymentSources } from "./payment_sources.ts";

/** How much a shop gets, and where it comes from. Each opening is a payment of its own. */
export const MerchantPaymentMoney = observer(function MerchantPaymentMoney(toPay: ToPay) {
  const visit = useViewState((context) => new MerchantPaymentController(context, toPay));
  const { amount, amountFault, isFromWallet, receiver } = visit;
  // `goToPin` must run before the next screen opens: it fixes the selected account and sets the
  // amount to take from it to the payment's amount. Going back and continuing again therefore
  // resets an edited amount: 500 changed to 600 on the PIN page is 500 again.
  const goOn = () => {
    visit.goToPin();
    void ZPayNavigationUtil.goToNextScreen(<MerchantPaymentPINScreen visit={visit} />);
  };
  // A fault shows as the hint even while the field is empty, but is marked as wrong only once
  // something is typed. The button is off in both cases, since `isReadyForPin` needs an amount
  // without a fault.
  return (
    <StepPage
      title="Make payment"
      button="Continue"
      isReady={visit.isReadyForPin}
      onContinue={goOn}
      actions={<SecurePaymentBadge />}
    >
      <TransferToOrAddFromWidget caption="Payment to " title={receiver.name || "Receiver"} subtitle={visit.receiverDetail} />
      <AmountField
        amount={amount}
        onChanged={visit.setAmount}
        readOnly={visit.isAmountFixed}
        hint={amountFault ?? (isFromWallet && !visit.isAmountFixed ? "Minimum: ৳1" : "")}
        isWrong={amount !== "" && amountFault !== undefined}
      >
        <p className="mt-2 text-center text-sm text-ink-muted">
          <WalletBalance />
        </p>
      </AmountField>
      <Sources visit={visit} />
    </StepPage>
  );
});

/**
 * Below the tiles at most one of four things shows: a shimmer, a retry, a prompt to link, or the
 * selected account. A selected account wins over loading and failure, so a refresh in the
 * background doesn't hide it. The retry for the offered sources is separate and may stand beside
 * any of these.
 */
const Sources = observer(function Sources({ visit: { sources } }: { visit: MerchantPaymentController }) {
  const { offered, chosen, kind, selected, isLoading, hasFailed } = sources;
  // Must test the kind the same way as `linkAnother`, or the prompt would name one thing and open
  // another.
  const linkFirst = kind === "CARD" ? "card" : "mobile wallet";
  // The wallet's tile doesn't depend on the offered list, so paying from the wallet stays possible
  // when that list fails to load. Choosing `undefined` stands for the wallet.
  return (
    <Card title="Payment source">
      <div className="flex gap-2 overflow-x-auto pb-1">
        <Source name="My wallet" icon={<WalletIcon size={22} />} isSelected={!chosen} onTap={() => sources.choose(undefined)} />
        {offered.value?.map((source) => (
          <Source
            key={source.id}
            name={source.nameEn ?? ""}
            icon={<CustomImageView image={source.icon} className="size-6" />}
            isSelected={source === chosen}
            onTap={() => sources.choose(source)}
          />
        ))}
      </div>
      {offered.hasFailed && <Missing what="Cards and mobile wallets" onRetry={() => void offered.load()} />}
      {chosen && isLoading && !selected && <Shimmer className="mt-4 h-15 rounded-xl" />}
      {chosen && !isLoading && hasFailed && !selected && <Missing what="Your linked accounts" onRetry={() => void sources.loadAgain()} />}
      {chosen && !isLoading && !hasFailed && !selected && (
        <button
          type="button"
          className="mt-4 flex w-full items-center gap-3 rounded-xl bg-surface-strong p-3 text-left text-sm"
          onClick={() => linkAnother(sources)}
        >
          <span className="flex-1">Link your {linkFirst} first to continue merchant payment</span>
          <ArrowRightIcon size={18} />
        </button>
      )}
      {selected && <Linked sources={sources} />}
    </Card>
  );
});

/**
 * `what` opens the sentence and is followed by "can't be loaded", so it should be a capitalised
 * phrase.
 */
function Missing({ what, onRetry }: { what: string; onRetry: () => void }) {
  return (
    <p className="mt-3 text-sm text-ink-muted">
      {what} can't be loaded. <TextLink onTap={onRetry}>Try Again</TextLink>
    </p>
  );
}

const Linked = observer(function Linked({ sources }: { sources: PaymentSources }) {
  // Relies on the parent, which renders this only when an account is selected.
  const { account } = sources.selected!;
  const [name, number] = describeAccount(account);
  const choose = () => void ZPayNavigationUtil.goToNextScreen(<MerchantPaymentLinkedItemsScreen sources={sources} />);
  // "Last used" goes to the first entry of `accounts`, compared by identity: an equal copy of that
  // entry would read "Linked". The label is right only as long as the list starts with the account
  // used last.
  return (
    <div className="mt-4 flex items-center gap-3 rounded-xl border border-line p-3">
      <CustomImageView image={account.gateway?.icon} className="size-10 rounded-full" />
      <div className="min-w-0 flex-1">
        <p className="font-medium break-words">{name}</p>
        <p className="flex flex-wrap gap-x-1 text-xs text-ink-muted">
          <span>{number}</span>
          <span>· {sources.selected === sources.accounts[0] ? "Last used" : "Linked"}</span>
        </p>
      </div>
      <IconButton label="Choose another account" onTap={choose}>
        <ChevronDownIcon size={18} />
      </IconButton>
    </div>
  );
});

interface SourceProps {
  name: string;
  /**
   * A ready element rather than an address, because the wallet has a drawn icon while the other
   * sources bring images.
   */
  icon: ReactNode;
  isSelected: boolean;
  onTap: () => void;
}

/**
 * The choice is also given as `aria-pressed`, since the colours alone would tell a screen reader
 * nothing.
 */
function Source({ name, icon, isSelected, onTap }: SourceProps) {
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      className={`flex min-h-20 min-w-20 flex-1 flex-col items-center justify-center gap-1.5 rounded-xl border px-1 text-xs font-medium ${
        isSelected ? "border-primary bg-primary/5 text-primary" : "border-line text-ink-muted"
      }`}
      onClick={onTap}
    >
      {icon}
      {name}
    </button>
  );
}
