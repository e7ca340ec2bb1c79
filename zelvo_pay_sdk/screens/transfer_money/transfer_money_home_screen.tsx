/*
 * Lets the customer pick where the money shall go. The visit's controller supplies the sources and
 * the linked accounts, and a pick goes straight back to it, so this page keeps no choice of its
 * own.
 */
import { useViewState } from "toolkit/view_state.ts";
import type { GatewayTexts } from "../../money/gateway_grid.tsx";
import { GatewayHome } from "../../money/gateway_home.tsx";
import { TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";

/**
 * Used for a source whose keyword is missing or has no entry in the record below, so a new kind of
 * source reads as a bank until it gets one.
 */
const banks = { more: "See more", title: "All Banks", searchHint: "Search Bank" };
/** By the keyword of a source. */
const others: Record<string, GatewayTexts> = {
  MFS_TRANSFER: { more: "See more", title: "All MFS Operators", searchHint: "Search MFS Operator" },
  CARD_TRANSFER: { more: "See more", title: "All Cards", searchHint: "Search Card" },
};

export function TransferMoneyHomeScreenV3() {
  const visit = useViewState((context) => new TransferMoneyControllerV3(context));
  return (
    <GatewayHome
      title="Transfer Money"
      sources={visit.sources}
      linked={visit.linked}
      describe={({ nameEn = "" }) => `Transfer Money to ${nameEn}`}
      textsOf={({ keyword = "" }) => others[keyword] ?? banks}
      onPicked={(choice) => void visit.choose(choice)}
    />
  );
}
