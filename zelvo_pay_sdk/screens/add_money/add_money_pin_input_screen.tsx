import { observer } from "mobx-react-lite";
import { PinBox } from "../../money/pin_box.tsx";
import { maskNumberAfter4 } from "../../money/bank_card.ts";
import { StepPage } from "../../money/step_page.tsx";
import { TransferToOrAddFromWidget } from "../../global_widget/transfer_to_or_add_from_widget.tsx";
import type { AddMoneyBaseController } from "./add_money_controller.tsx";

interface AddMoneySourceProps {
  visit: AddMoneyBaseController;
  caption?: string;
}

const captions = { BANK: "Add money from bank", CARD: "Add money from card", MFS: "Add money from mobile wallet" };

/** Where the money comes from. */
export const AddMoneySource = observer(function AddMoneySource({ visit, caption = captions[visit.choice!.kind] }: AddMoneySourceProps) {
  const { payer, gateway, account } = visit;
  const image = gateway?.icon ?? account?.gateway?.icon ?? "";
  const number = visit.choice?.kind === "BANK" ? maskNumberAfter4(payer.number) : payer.number;
  return <TransferToOrAddFromWidget caption={caption} image={image} title={payer.title} subtitle={number} />;
});

export const AddMoneyPinInputScreen = observer(function AddMoneyPinInputScreen({ visit }: { visit: AddMoneyBaseController }) {
  const { road, gatewayName, choice } = visit;
  return (
    <StepPage title={`Add money from ${gatewayName}`} button="Confirm" isReady={road.isPinComplete} onContinue={() => void road.goToReview()}>
      <AddMoneySource visit={visit} caption={choice?.kind === "BANK" ? "Add money from bank account" : undefined} />
      <PinBox road={road} />
    </StepPage>
  );
});
