/*
 * Collects a card's details and links the card through one of the gateways that the given sources
 * offer, and also holds the function that picks the linking screen for a kind of source. The
 * chosen gateway supplies the keyword that the typed card is checked against, so changing the chip
 * can change which faults are found. Confirming sends card and gateway to `link` under a spinner,
 * and the screen closes itself only when that reports success.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Chip } from "toolkit/ui/chip.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { Card } from "../../global_widget/card.tsx";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";
import { SelfCardWithBalance } from "../../global_widget/self_card_with_balance.tsx";
import { type BankCard, cardFaults } from "../../money/bank_card.ts";
import { CardForm } from "../../money/card_form.tsx";
import { CardTerms } from "../../money/card_terms.tsx";
import { cardToLink } from "../../money/linked_account_repository.ts";
import { link } from "../../money/linked_accounts.tsx";
import { StepPage } from "../../money/step_page.tsx";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { SelectMfsScreen } from "../screens.tsx";
import type { PaymentSources } from "./payment_sources.ts";

const empty: BankCard = { number: "", expiry: "", cvv: "", holder: "" };

/** Opens what links another account of the chosen kind. */
export function linkAnother(sources: PaymentSources): void {
  // The card screen is a `const` declared further down. Naming it here works because this body
  // runs on a tap, after the module has loaded.
  void ZPayNavigationUtil.goToNextScreen(sources.kind === "CARD" ? <MerchantPaymentCardInfoInputScreen sources={sources} /> : <SelectMfsScreen />);
}

/** Links a card, to pay shops from it. */
const MerchantPaymentCardInfoInputScreen = observer(function MerchantPaymentCardInfoInputScreen({ sources }: { sources: PaymentSources }) {
  const { navigator, entry } = useEntry();
  const gateways = sources.gateways.map(({ featureGateway }) => featureGateway).filter((gateway) => gateway !== undefined);
  // The first gateway counts only on the first render. With an empty list nothing is chosen, and
  // the button stays off until a chip is tapped.
  const [chosen, setChosen] = useState(gateways[0]);
  const [card, setCard] = useState(empty);
  const brand = chosen?.keyword ?? "";
  // One truthy fault in any field is enough to block the button.
  const isReady = chosen !== undefined && !Object.values(cardFaults(card, brand)).some(Boolean);

  const confirm = async () => {
    const toLink = cardToLink(card, chosen);
    const isLinked = await navigator.whileLoading(<Spinner />, () => link(toLink, "Account linked successfully", "Account link failed"));
    // After a failure the screen stays open with what was typed, so the customer can correct it
    // and confirm again.
    if (isLinked) navigator.close(entry);
  };
  return (
    <StepPage title="Link card to zelvo pay" button="Confirm" isReady={isReady} onContinue={() => void confirm()}>
      <SelfCardWithBalance />
      <Card>
        <div className="-my-2 flex gap-2 overflow-x-auto py-2">
          {gateways.map((gateway) => (
            <Chip key={gateway.id} aria-pressed={gateway === chosen} isSelected={gateway === chosen} onTap={() => setChosen(gateway)}>
              <CustomImageView image={gateway.icon} className="size-6" />
              {gateway.nameEn ?? "Unknown"}
            </Chip>
          ))}
        </div>
      </Card>
      <CardForm card={card} onChanged={setCard} brand={brand} />
      <CardTerms />
    </StepPage>
  );
});
