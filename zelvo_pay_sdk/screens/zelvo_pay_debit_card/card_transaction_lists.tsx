/*
 * Lists the card's transactions, as a short section and as a page of their own. Both ask the same
 * provider to load and then read its one transactions property through a shared list, which
 * handles waiting, empty and filled. A tap on a row pushes the receipt for that transaction.
 */
import { observer } from "mobx-react-lite";
import { RowArrow } from "toolkit/ui/row_arrow.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { TextLink } from "toolkit/ui/text_link.tsx";
import { useFresh } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { HistoryIcon } from "../../global_widget/icons.tsx";
import { LoadedView } from "../../global_widget/loaded_view.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import type { CardTransaction } from "./card_models.ts";
import { CardTransactionDetails } from "./card_transaction_details.tsx";
import { CardIcon } from "./components/icons.tsx";
import { Section } from "./components/section.tsx";
import type { ZelvoPayCardProvider } from "./zelvo_pay_card_provider.tsx";

/** The latest two, under the card. */
export const MIniCardTransactionHistory = observer(function MIniCardTransactionHistory({ card }: { card: ZelvoPayCardProvider }) {
  // Asks with 2, while the full page asks with 10. Both answers are read from card.transactions,
  // so neither view may count on the length it asked for.
  useFresh(() => card.getCardTransactionHistory(2));
  const seeAll = () => void card.context.push(<CardTransactionHistoryListScreen card={card} />);
  return (
    <Section icon={<HistoryIcon />} title="Transaction history" aside={<TextLink onTap={seeAll}>See all</TextLink>}>
      <Transactions card={card} most={2} />
    </Section>
  );
});

/**
 * Gets the provider as a prop from the section that pushes it, and so works on the same
 * transactions. It gives the list no limit and shows whatever the provider holds.
 */
const CardTransactionHistoryListScreen = observer(function CardTransactionHistoryListScreen({ card }: { card: ZelvoPayCardProvider }) {
  useFresh(() => card.getCardTransactionHistory(10));
  return (
    <Page className="bg-surface-strong p-4" appBar={<NewAppbar title="Card transaction history" />}>
      <Card>
        <Transactions card={card} />
      </Card>
    </Page>
  );
});

/**
 * Without a limit, slice(0, undefined) keeps the whole list. With most at 2, ten loaded
 * transactions are still cut to the first two, in the order the provider holds them.
 */
function Transactions({ card, most }: { card: ZelvoPayCardProvider; most?: number }) {
  return (
    <LoadedView of={card.transactions} what="transactions" waiting={<Spinner />}>
      {(all) =>
        all.length === 0 ? (
          <p className="py-4 text-center text-sm text-ink-muted">No transactions found</p>
        ) : (
          all.slice(0, most).map((transaction) => (
            <TransactionHistoryListItem
              key={transaction.id}
              transaction={transaction}
              onTap={() => void card.context.push(<CardTransactionDetails transaction={transaction} />)}
            />
          ))
        )
      }
    </LoadedView>
  );
}

/**
 * The minus sign stands before the amount in every row, and the amount is shown as it came. The
 * second line falls back to terminalFinName only when merchantName is null or undefined, so an
 * empty merchantName leaves that line blank.
 */
function TransactionHistoryListItem({ transaction, onTap }: { transaction: CardTransaction; onTap: () => void }) {
  const { amount = "", channel, merchantName, terminalFinName, createdAt } = transaction;
  return (
    <button
      type="button"
      className="flex w-full items-center gap-3 border-b border-surface-strong py-3 text-left last:border-0 active:bg-black/5"
      onClick={onTap}
    >
      <span className="rounded-xl border border-line p-2 text-primary">
        <CardIcon size={20} />
      </span>
      <span className="min-w-0 flex-1">
        <span className="flex flex-wrap items-baseline justify-between gap-x-2 font-semibold">
          <span className="max-w-full text-sm break-words">{channel}</span>
          <span className="ml-auto whitespace-nowrap text-danger">- {amount}</span>
        </span>
        <span className="block text-xs break-words text-ink-muted">{String(merchantName ?? terminalFinName ?? "")}</span>
        <span className="block text-[11px] text-ink-muted">{ZPayDateTimeUtils.dateAndTime(createdAt)}</span>
      </span>
      <RowArrow />
    </button>
  );
}
