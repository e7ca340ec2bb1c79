/*
 * Shows the fields of a card and reports each change as a whole new card, while the caller keeps
 * the card itself. Each field first cleans what is typed, so the card holds only digits, a tidy
 * expiry and a name in plain letters. The faults come from `cardFaults` for the brand of the
 * gateway, not for the brand that the number begins with.
 */
import { digitsOf } from "toolkit/typed.ts";
import { TextField } from "toolkit/ui/text_field.tsx";
import { Card } from "../global_widget/card.tsx";
import { CardBrandPicture } from "./card_brand_picture.tsx";
import { type BankCard, cardFaults, cardNumberLength, expiryOf, groupCardNumber } from "./bank_card.ts";

interface CardFormProps {
  card: BankCard;
  onChanged: (card: BankCard) => void;
  /** The keyword of the gateway, which takes no other brand. */
  brand: string;
}

/**
 * Drops digits, marks and letters outside A to Z but keeps spaces: "Nusrat-2 J." becomes "Nusrat
 * J".
 */
const lettersOf = (typed: string) => typed.replaceAll(/[^A-Za-z ]/g, "");

/** The fields of a card. They say what is wrong from the first key on. */
export function CardForm({ card, onChanged, brand }: CardFormProps) {
  const { number, expiry, cvv, holder } = card;
  // An untouched form shows no faults. One key in any field brings up the faults of all four, so a
  // first "4" in the number also asks for the expiry date.
  const faults = number || expiry || cvv || holder ? cardFaults(card, brand) : {};
  // Shared by number, expiry and code. It is spread first in each field, so the expiry can put
  // `expiryOf` in the place of `digitsOf`, which would strip the slash.
  const secret = { inputMode: "numeric", autoComplete: "off", reads: digitsOf } as const;
  return (
    <Card className="space-y-5 pt-5">
      <TextField
        {...secret}
        label="Card"
        hint="Write card number"
        maxLength={cardNumberLength(brand)}
        shows={groupCardNumber}
        value={number}
        error={faults.number}
        suffix={<CardBrandPicture brand={brand.toLowerCase()} />}
        onChanged={(digits) => onChanged({ ...card, number: digits })}
      />
      <div className="grid grid-cols-[repeat(auto-fit,minmax(8.5em,1fr))] gap-x-3 gap-y-5">
        <TextField
          {...secret}
          label="Expiry date"
          hint="01/29"
          reads={expiryOf}
          value={expiry}
          error={faults.expiry}
          onChanged={(text) => onChanged({ ...card, expiry: text })}
        />
        <TextField
          {...secret}
          label="Security Code"
          hint="Write security code"
          maxLength={4}
          value={cvv}
          error={faults.cvv}
          onChanged={(digits) => onChanged({ ...card, cvv: digits })}
        />
      </div>
      <TextField
        label="Card holder name"
        hint="Write card holders name"
        autoComplete="off"
        value={holder}
        error={faults.holder}
        reads={lettersOf}
        onChanged={(text) => onChanged({ ...card, holder: text })}
      />
    </Card>
  );
}
