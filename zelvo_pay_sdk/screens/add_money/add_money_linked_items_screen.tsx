import { observer } from "mobx-react-lite";
import { maskNumberAfter4 } from "../../money/bank_card.ts";
import type { AccountKind } from "../../money/gateway_home.tsx";
import type { MiddlewareLinkAccountData } from "../../money/linked_account_repository.ts";
import { LinkedAccountsPage } from "../../money/linked_accounts_page.tsx";
import type { AddMoneyBaseController } from "./add_money_controller.tsx";

const names: Record<AccountKind, [name: string, all: string]> = {
  MFS: ["MFS", "All linked MFS"],
  CARD: ["Card", "All linked Card"],
  BANK: ["Bank", "All linked bank"],
};

const lines: Record<AccountKind, (account: MiddlewareLinkAccountData) => (string | undefined)[]> = {
  MFS: ({ mfsAccountName = "Linked Wallet", mfsAccountNumber }) => [mfsAccountName, mfsAccountNumber],
  CARD: ({ cardHolderName, cardNumberMask }) => [cardHolderName, cardNumberMask],
  BANK: ({ bankAccountHolderName, bankAccountNumber = "" }) => [bankAccountHolderName, maskNumberAfter4(bankAccountNumber)],
};

export const AddMoneyLinkedItemsScreen = observer(function AddMoneyLinkedItemsScreen({ visit }: { visit: AddMoneyBaseController }) {
  const { kind, source } = visit.choice!;
  const [name, all] = names[kind];
  return (
    <LinkedAccountsPage
      title={`${visit.gatewayName} Fund source`}
      kind={kind}
      linked={visit.linked}
      icon={source.icon}
      heading={name}
      subheading={all}
      describe={lines[kind]}
      onPicked={visit.chooseAccount}
      onUnlink={visit.unlink}
      add="Add new"
      onAdd={() => void visit.addAccount()}
    />
  );
});
