import { observer } from "mobx-react-lite";
import { Card } from "../../global_widget/card.tsx";
import { Party } from "../../global_widget/party.tsx";
import { UserProfileImage } from "../../global_widget/user_profile_image.tsx";
import { OperatorLogo } from "./operator_logo.tsx";
import type { TopUpController } from "./top_up_controller.tsx";

/** Whose phone it is, and on which network. */
export const RechargeFor = observer(function RechargeFor({ visit: { receiver, selectedOperator } }: { visit: TopUpController }) {
  return (
    <Card title="Recharge for">
      <Party
        picture={<UserProfileImage />}
        name={receiver.name}
        // A typed number stands for the name, too.
        detail={receiver.number !== receiver.name && receiver.number}
      >
        <OperatorLogo asset={selectedOperator.asset} size={44} />
      </Party>
    </Card>
  );
});
