import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { digitsOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { type BankCard, cardBrand, expiryOf, groupCardNumber, securityCodeLength } from "../../money/bank_card.ts";
import { CardBrandPicture } from "../../money/card_brand_picture.tsx";
import { gatewaysWith } from "../../money/known_accounts.ts";
import { cardToLink } from "../../money/linked_account_repository.ts";
import { linkQuietly, noAnswerAboutAccounts } from "../../money/linked_accounts.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { wasDone } from "../../utils/networking/api_client.ts";
import { LinkAccountPinScreen } from "./link_account_pin_screen.tsx";
import { type CardList, LinkAccountRepository } from "./link_account_repository.ts";
import { cantPay, LinkAccountResultView } from "./link_account_result_view.tsx";

const isSame = (saved: CardList, { number, holder, expiry }: BankCard) =>
  digitsOf(saved.cardNumber ?? "") === number && saved.cardHolderName === holder && saved.expiry === expiry;

/** Brings the card to the middleware, too, which asks for its CVV. False when that must be tried again. */
async function linkForPayments(card: BankCard): Promise<boolean> {
  const gateways = await gatewaysWith((keyword) => keyword.toLowerCase() === cardBrand(card.number));
  // Some brands can't pay.
  if (!gateways?.[0]) return gateways !== undefined;
  return (await linkQuietly(cardToLink(card, gateways[0]))).isDone === true;
}

/** A new card, or the one given, whose CVV only its holder knows. */
export function LinkCard({ card: old }: { card?: CardList }) {
  const { navigator, entry } = useEntry();
  const [isChecked, setIsChecked] = useState(false);
  const [card, setCard] = useState<BankCard>({
    number: digitsOf(old?.cardNumber ?? ""),
    holder: old?.cardHolderName ?? "",
    expiry: expiryOf(old?.expiry ?? ""),
    cvv: "",
  });
  const setNumber = (number: string) => {
    const [before, now] = [card.number, number].map((digits) => securityCodeLength(cardBrand(digits)));
    // A code that was cut, or is too long by now, is typed anew.
    setCard({ ...card, number, cvv: now === before ? card.cvv : "" });
  };
  const title = old ? "Update Card" : "Link a Card";

  const save = async () => {
    const reply = await (old ? LinkAccountRepository.updateCardFromList(old.id ?? "", card) : LinkAccountRepository.createCard(card));
    const isSaved = await wasDone(reply, async () => (await LinkAccountRepository.getCardList())?.some((saved) => isSame(saved, card)));
    const refusal = (reply.ok ? reply.data.message : reply.message) ?? "";
    if (!isSaved) return void CustomAlertPopUp.errorAlert(isSaved === false ? refusal : noAnswerAboutAccounts);
    return { canPay: await linkForPayments(card) };
  };
  const goOn = async () => {
    setIsChecked(true);
    if (Object.values(card).some((text) => !text)) return void CustomAlertPopUp.errorAlert("Please fill all the fields");
    const saved = (await navigator.push(<LinkAccountPinScreen act={save} />)) as { canPay: boolean } | undefined;
    if (!saved) return;
    navigator.close(entry);
    if (!old) void navigator.push(<LinkAccountResultView type={saved.canPay ? "card" : "card that can't pay"} />);
    else if (!saved.canPay) ZPayToastHelper.showError(cantPay);
  };
  const field = (name: keyof BankCard, missing: string) => ({
    autoComplete: "off",
    error: isChecked && !card[name] ? missing : undefined,
  });
  return (
    <Page
      className="space-y-5 p-4"
      appBar={<NewAppbar title={title} />}
      bottom={
        <div className="p-4">
          <PrimaryButton text={title} onTap={() => void goOn()} />
        </div>
      }
    >
      <TextField
        {...field("holder", "Please enter your full name")}
        label="Full Name"
        maxLength={100}
        value={card.holder}
        onChanged={(holder) => setCard({ ...card, holder })}
      />
      <TextField
        {...field("number", "Please enter card number")}
        label="Card Number"
        inputMode="numeric"
        maxLength={16}
        reads={digitsOf}
        shows={groupCardNumber}
        value={card.number}
        suffix={card.number.length > 5 && <CardBrandPicture brand={cardBrand(card.number)} />}
        onChanged={setNumber}
      />
      <div className="grid grid-cols-[3fr_2fr] gap-3">
        <TextField
          {...field("expiry", "Please enter validity")}
          label="Valid till"
          hint="MM/YY"
          inputMode="numeric"
          reads={expiryOf}
          value={card.expiry}
          onChanged={(expiry) => setCard({ ...card, expiry })}
        />
        <TextField
          {...field("cvv", "Please enter CVV")}
          label="CVV"
          type="password"
          inputMode="numeric"
          maxLength={securityCodeLength(cardBrand(card.number))}
          reads={digitsOf}
          value={card.cvv}
          onChanged={(cvv) => setCard({ ...card, cvv })}
        />
      </div>
    </Page>
  );
}
