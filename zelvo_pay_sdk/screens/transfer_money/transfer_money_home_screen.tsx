import { useViewState } from "toolkit/view_state.ts";
import { GatewayHome } from "../../money/gateway_home.tsx";
import { TransferMoneyControllerV3 } from "./transfer_money_controller.tsx";

const banks = { more: "See more", title: "All Banks", searchHint: "Search Bank" };
const operators = { more: "See more", title: "All MFS Operators", searchHint: "Search MFS Operator" };

export function TransferMoneyHomeScreenV3() {
  const visit = useViewState((context) => new TransferMoneyControllerV3(context));
  return (
    <GatewayHome
      title="Transfer Money"
      sources={visit.sources}
      linked={visit.linked}
      describe={({ nameEn = "" }) => `Transfer Money to ${nameEn}`}
      textsOf={({ keyword }) => (keyword === "MFS_TRANSFER" ? operators : banks)}
      onPicked={(choice) => void visit.choose(choice)}
    />
  );
}
