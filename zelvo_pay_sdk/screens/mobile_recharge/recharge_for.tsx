import { observer } from "mobx-react-lite";
import { Card } from "../../global_widget/card.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { OperatorLogo } from "./operator_logo.tsx";
import type { TopUpController } from "./top_up_controller.tsx";

/** Whose phone it is, and on which network. */
export const RechargeFor = observer(function RechargeFor({ visit: { receiver, selectedOperator } }: { visit: TopUpController }) {
  return (
    <Card title="Recharge for">
      <div className="flex items-center gap-3">
        <UserProfileImage />
        <div className="min-w-0 flex-1">
          <p className="font-semibold break-words">{receiver.name}</p>
          {/* A typed number stands for the name, too. */}
          {receiver.number !== receiver.name && <p className="text-xs text-ink-muted">{receiver.number}</p>}
        </div>
        <OperatorLogo asset={selectedOperator.asset} size={44} />
      </div>
    </Card>
  );
});
