import type { Person } from "../../money/contact_picker.tsx";
import { Receipt } from "../../money/receipt.tsx";

export function TopUpSuccess({ receiver, amount }: { receiver: Person; amount: string }) {
  return (
    <Receipt
      title="Mobile Recharge"
      headline="Request received successfully"
      figures={[{ label: "Amount", value: `৳${amount}` }]}
      rows={[
        { label: "Recharge for", value: receiver.name },
        { label: "Mobile Number", value: receiver.number },
      ]}
    />
  );
}
