import { useViewState } from "toolkit/view_state.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { CardBrandPicture } from "../../money/card_brand_picture.tsx";
import { CardIcon } from "../../global_widget/icons.tsx";
import { isCardBrand } from "../../money/bank_card.ts";
import { isShownBy } from "../../money/linked_account_repository.ts";
import { LinkCard } from "./link_card.tsx";
import { type CardList, LinkAccountRepository } from "./link_account_repository.ts";
import { LinkAccountController, OlderAccountsPage } from "./older_accounts.tsx";

export function CardListScreen() {
  const linked = useViewState(
    (context) =>
      new LinkAccountController<CardList>(context, {
        kind: "card",
        read: LinkAccountRepository.getCardList,
        isGateway: isCardBrand,
        isSame: ({ cardNumber }, { cardNumberMask }) => isShownBy(cardNumberMask, cardNumber),
        describe: ({ cardNumberMask: cardNumber, cardHolderName, gateway }) => ({ cardNumber, cardHolderName, card_type: gateway?.keyword }),
      }),
  );
  const open = (card?: CardList) => void ZPayNavigationUtil.goToNextScreen(<LinkCard card={card} />);
  return (
    <OlderAccountsPage
      title="Linked Cards"
      linked={linked}
      question={["Unlink card", "Do you want to unlink this card?"]}
      onAdd={() => open()}
      nameOf={({ cardNumber }) => `card ${cardNumber?.slice(-4)}`}
      renderRow={(card) => (
        <button
          type="button"
          // Of a card that only the middleware knows, nobody has the number.
          disabled={!card.id}
          className="flex w-full items-center gap-3.5 py-3.5 text-left active:bg-black/5"
          onClick={() => open(card)}
        >
          <span className="flex size-11 items-center justify-center rounded-full bg-primary/10 text-primary">
            <CardIcon />
          </span>
          <span className="min-w-0 flex-1">
            <span className="block font-medium break-words">{card.cardHolderName}</span>
            <span className="block text-xs text-ink-muted">**** **** **** {card.cardNumber?.slice(-4)}</span>
          </span>
          <CardBrandPicture brand={(card.card_type ?? "").toLowerCase()} />
        </button>
      )}
    />
  );
}
