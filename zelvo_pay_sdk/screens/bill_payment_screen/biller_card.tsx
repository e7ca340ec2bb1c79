import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";

const textOf = (value: unknown) => (typeof value === "string" ? value : "");

/** Who gets the money, as a bill's inputs keep it. */
export function BillerCard({ info }: { info: Record<string, unknown> }) {
  const { operatorIcon, operatorName, operatorOrg } = info;
  return <TransferToOrAddFromWidget caption="Payment to" image={textOf(operatorIcon)} title={textOf(operatorName)} subtitle={textOf(operatorOrg)} />;
}
