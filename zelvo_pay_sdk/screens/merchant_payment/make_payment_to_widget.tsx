import { observer } from "mobx-react-lite";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import type { MiddlewareLinkAccountData } from "../../money/linked_account_repository.ts";
import type { MerchantPaymentController } from "./merchant_payment_controller.tsx";

/** The name and the number of a linked account. */
export function describeAccount(account: MiddlewareLinkAccountData): [name: string, number: string] {
  if (account.cardNumberMask !== undefined) return [account.cardHolderName ?? "", account.cardNumberMask];
  return [account.mfsAccountName || "Linked Wallet", account.mfsAccountNumber ?? ""];
}

/** The linked account that the money comes from. */
export const MakePaymentToWidget = observer(function MakePaymentToWidget({ visit }: { visit: MerchantPaymentController }) {
  const { selected } = visit.sources;
  const [name, number] = selected ? describeAccount(selected.account) : ["", ""];
  return <TransferToOrAddFromWidget caption="Payment source" image={selected?.account.gateway?.icon ?? ""} title={name} subtitle={number} />;
});
