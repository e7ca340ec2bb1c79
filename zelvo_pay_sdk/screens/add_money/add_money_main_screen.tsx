import { useViewState } from "toolkit/view_state.ts";
import { GatewayHome } from "../../money/gateway_home.tsx";
import { AddMoneyBaseController } from "./add_money_controller.tsx";

export function AddMoneyMainScreen() {
  const visit = useViewState((context) => new AddMoneyBaseController(context));
  return (
    <GatewayHome
      title="Add Money"
      sources={visit.sources}
      linked={visit.linked}
      describe={({ nameEn = "" }) => `Add Money From ${nameEn}`}
      textsOf={({ nameBn = "" }) => ({ more: "See More", title: "অ্যাড মানি", searchHint: "সার্চ করুন", heading: `সকল ${nameBn} সমূহ`, isUpperCase: true })}
      onPicked={(choice, fromAll) => void visit.choose(choice, fromAll)}
    />
  );
}
