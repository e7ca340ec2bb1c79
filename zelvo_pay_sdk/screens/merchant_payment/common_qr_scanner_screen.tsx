/*
 * Turns a scanned QR code into the next step of a shop payment. The scanner passes its text to the
 * controller, which reads it and either replaces this screen with the amount page or shows an
 * alert and returns to the wallet's home. The observed step decides whether the camera, a spinner
 * or the help for a blocked camera is shown.
 */
import { observer } from "mobx-react-lite";
import { openAppSettings } from "toolkit/app_settings.ts";
import { wait } from "toolkit/clock.ts";
import { QrScanner } from "toolkit/qr_scanner.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { readBanglaQr } from "./bangla_qr.ts";
import { MerchantPaymentMoney } from "./merchant_payment_money.tsx";

class CommonQrScannerController {
  step: "scanning" | "reading" | "no camera" = "scanning";
  /** Each one asks for the camera anew. */
  attempt = 0;
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  async banglaQRCodeResult(text: string): Promise<void> {
    // Set before the wait, because the view then swaps the scanner for a spinner and no further
    // code comes in meanwhile.
    this.step = "reading";
    const code = readBanglaQr(text);
    // Long enough to see that the code has been read.
    await wait(1000);
    const { mounted, navigator, entry } = this.context;
    // The customer may have left during the second of waiting; without this check a late result
    // would still navigate or raise an alert.
    if (!mounted) return;
    if (code) return void navigator.replace(entry, <MerchantPaymentMoney code={code} />);
    await CustomAlertPopUp.errorAlert("Invalid QR Code", { title: "Invalid QR Code", button: "Go to home", mustAnswer: true });
    // Runs only after the alert has been answered, so the message isn't swept away by the change
    // of page.
    returnToWalletHome();
  }

  /**
   * The view hands this over as a bare function, as it does tryAgain, so both must stay bound to
   * the controller.
   */
  onNoCamera(): void {
    this.step = "no camera";
  }

  tryAgain(): void {
    this.step = "scanning";
    // The failed scanner is still mounted beneath the help text. A new attempt changes its key, so
    // React discards it and mounts another one.
    this.attempt++;
  }
}

/** Finds out whom to pay from a shop's QR code. */
export const CommonQrScannerScreen = observer(function CommonQrScannerScreen() {
  const state = useViewState((context) => new CommonQrScannerController(context));
  return (
    <Page className="bg-ink p-4" appBar={<NewAppbar title="Scan QR Code" />}>
      <div className="relative h-full overflow-hidden rounded-xl bg-black">
        {state.step === "reading" ? (
          <div className="flex h-full items-center justify-center bg-white">
            <Spinner />
          </div>
        ) : (
          <QrScanner
            key={state.attempt}
            className="size-full object-cover"
            onCode={(text) => void state.banglaQRCodeResult(text)}
            onFailed={state.onNoCamera}
          />
        )}
        {state.step === "scanning" && (
          <>
            <div aria-hidden="true" className="absolute inset-0 m-auto size-60 rounded-3xl border-4 border-white/90 shadow-[0_0_0_999px_rgb(0_0_0/40%)]" />
            <p className="absolute inset-x-0 bottom-8 text-center font-medium text-white">Hold the shop’s QR code into the frame</p>
          </>
        )}
        {state.step === "no camera" && (
          <div className="absolute inset-0">
            <StatusPage title="The camera can’t be used" text="Allow the camera in the phone’s settings to scan a code.">
              <PrimaryButton text="Try Again" onTap={state.tryAgain} />
              <PrimaryButton text="Open settings" isPrimaryButton={false} onTap={() => void openAppSettings()} />
            </StatusPage>
          </div>
        )}
      </div>
    </Page>
  );
});
