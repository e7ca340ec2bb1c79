import { mobileNumberOf } from "toolkit/typed.ts";
import { Page } from "toolkit/ui/page.tsx";
import { useViewState, type ViewContext } from "toolkit/view_state.ts";
import { Card } from "../../global_widget/card.tsx";
import { QrIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { ContactPicker, type Person } from "../../money/contact_picker.tsx";
import { readUntilKnown } from "../../money/read_again.tsx";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { ZPayNavigationUtil } from "../../utils/navigation_util.tsx";
import { ZPayNumberFormatterUtil } from "../../utils/number_formatter_util.ts";
import { CommonQrScannerScreen } from "./common_qr_scanner_screen.tsx";
import { MerchantPaymentMoney } from "./merchant_payment_money.tsx";
import { MerchantPaymentRepository } from "./merchant_payment_repository.ts";

/** Which shop is to be paid. */
export function MerchantPaymentScreenV2() {
  const context = useViewState((context): ViewContext => context);
  const choose = async (receiver: Person) => {
    if (!mobileNumberOf(receiver.number)) return ZPayToastHelper.showMessage("Please enter valid mobile number");
    const number = ZPayNumberFormatterUtil.formatNumberWith88(receiver.number);
    const ask = () => MerchantPaymentRepository.hasMerchantWallet(number);
    const isMerchant = await readUntilKnown(context, ask, "The number couldn't be checked.");
    if (isMerchant === undefined) return;
    if (!isMerchant) return ZPayToastHelper.showMessage("Please enter valid Merchant Wallet");
    void ZPayNavigationUtil.goToNextScreen(<MerchantPaymentMoney receiver={receiver} />);
  };
  return (
    <Page className="px-4 pb-4" appBar={<NewAppbar title="Make payment" />}>
      <ContactPicker onPicked={(person) => void choose(person)}>
        <Card title="For faster payment" className="mt-4 border border-line">
          <PrimaryButton
            text="Scan QR code to pay"
            isPrimaryButton={false}
            leadingIcon={<QrIcon size={20} />}
            onTap={() => void ZPayNavigationUtil.goToNextScreen(<CommonQrScannerScreen />)}
          />
        </Card>
      </ContactPicker>
    </Page>
  );
}
