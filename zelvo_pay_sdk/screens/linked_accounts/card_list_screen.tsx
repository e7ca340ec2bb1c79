import { useViewState } from "toolkit/view_state.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { CardBrandPicture } from "../../money/card_brand_picture.tsx";
import { CardIcon } from "../../global_widget/icons.tsx";
import { LinkCard } from "./link_card.tsx";
import { type CardList, LinkAccountRepository } from "./link_account_repository.ts";
import { LinkAccountController, OlderAccountsPage } from "./older_accounts.tsx";

export function CardListScreen() {
  const { getCardList: load, deleteCardFromList: remove } = LinkAccountRepository;
  const linked = useViewState((context) => new LinkAccountController<CardList>(context, { load, remove }));
  const open = async (card?: CardList) => {
    await ZPayNavigationUtil.goToNextScreen(<LinkCard card={card} />);
    await linked.accounts.load();
  };
  return (
    <OlderAccountsPage
      title="Linked Cards"
      linked={linked}
      question={["Unlink card", "Do you want to unlink this card?"]}
      onAdd={() => void open()}
      nameOf={({ cardNumber }) => `card ${cardNumber?.slice(-4)}`}
      renderRow={(card) => (
        <button type="button" className="flex w-full items-center gap-3.5 py-3.5 text-left active:bg-black/5" onClick={() => void open(card)}>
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
