/*
 * Waits for the outcome of the review by asking for the wallet's config again and again, and acts
 * on the state it finds. States 2 and 5 and a missing answer lead to another question later. State
 * 4 opens the face scan, while 1 and unexpected states show an alert and then return to the wallet
 * home. Each question is scheduled after the previous answer, through a single timer that ends
 * with the screen.
 */
import { observer } from "mobx-react-lite";
import { Button } from "toolkit/ui/button.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { RetryLine } from "toolkit/ui/retry_line.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { observeState, useViewState, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { hotline } from "../../wallet_settings.ts";
import { FaceScanVerification } from "../screens.tsx";
import { EKYCStatusContainer } from "./ekyc_status_container.tsx";
import { Hint } from "./hint.tsx";
import { DoneMark, ReviewPicture } from "./pictures.tsx";

/**
 * Counted from the answer, so a slow reply delays the next question instead of overlapping with
 * it.
 */
const secondsBetweenChecks = 10;

/** Asks how the review stands until there is something to do for the customer, or the screen goes. */
export class KycProcessingController {
  isSelfieDone = false;
  kycStatusText = "Your eKYC verification is under processing";
  /** The last question got no answer. */
  hasFailed = false;
  private readonly context: ViewContext;
  private timer: ReturnType<typeof setTimeout> | undefined = undefined;

  constructor(context: ViewContext) {
    this.context = context;
    // Stops a question that is still waiting. One already on its way is dropped by the mounted
    // check in callAppConfigApi.
    context.whenGone(() => clearTimeout(this.timer));
    context.guardBack(() => {
      returnToWalletHome();
      return true;
    });
    observeState(this);
  }

  initState(): void {
    void this.callAppConfigApi();
  }

  async callAppConfigApi(): Promise<void> {
    // A tap on retry comes while a timer is pending. Without this, that timer would start a second
    // chain of questions beside the new one.
    clearTimeout(this.timer);
    const config = await find(ZPayGlobalController).getConfigData();
    if (!this.context.mounted) return;
    this.hasFailed = !config;
    if (!config) return this.askAgainLater();
    const { ID_Number, IsKycVerified, IsSelfiUnderReview } = config;
    // Without an ID number the state isn't looked at: the switch gets undefined and ends in the
    // default branch, even for a 1.
    switch (ID_Number ? IsKycVerified : undefined) {
      case 1: {
        const words = "Your Zelvo Pay Account Created Successfully";
        await CustomAlertPopUp.successAlert(words, { title: "Congratulations!", mustAnswer: true });
        return returnToWalletHome();
      }
      // Sets no timer, so this controller stops asking. After the selfie is handed in, the face
      // scan opens a new KycProcessing, which asks afresh.
      case 4:
        return void this.context.push(<FaceScanVerification />);
      // The selfie has arrived, but the review still runs, so the texts change and the questions
      // go on.
      case 5:
        this.isSelfieDone = true;
        this.kycStatusText = IsSelfiUnderReview
          ? `Your KYC verification is awaiting manual verification. Contact Zelvo Call Center - ${hotline}`
          : "Congratulations! Your KYC verification process is in progress. You will be notified shortly if verified.";
        return this.askAgainLater();
      case 2:
        return this.askAgainLater();
      default:
        await CustomAlertPopUp.errorAlert("Sorry! An error occurred while processing data", { mustAnswer: true });
        returnToWalletHome();
    }
  }

  private askAgainLater(): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => void this.callAppConfigApi(), secondsBetweenChecks * 1000);
  }
}

/**
 * The last row keeps its spinner, since state 1 leaves the screen instead of ticking it off.
 * callAppConfigApi is taken off its controller here, so it must stay bound to it.
 */
export const KycProcessing = observer(function KycProcessing() {
  const { isSelfieDone, kycStatusText, hasFailed, callAppConfigApi } = useViewState((context) => new KycProcessingController(context));
  const waiting = <Spinner size={22} />;
  return (
    <Page
      className="space-y-3 p-4"
      appBar={<NewAppbar title="eKYC Info Status" />}
      bottom={
        <div className="p-4">
          <Button once onTap={returnToWalletHome}>
            OK
          </Button>
        </div>
      }
    >
      {hasFailed && <RetryLine onRetry={() => void callAppConfigApi()} />}
      <ReviewPicture />
      <h2 className="text-center text-xl font-semibold">Thank you</h2>
      <p className="pb-3 text-center text-sm text-balance text-ink-muted">{kycStatusText}</p>
      <EKYCStatusContainer title="NID verified" sign={<DoneMark isDone />} />
      <EKYCStatusContainer title="Selfie verification" sign={isSelfieDone ? <DoneMark isDone /> : waiting} />
      <EKYCStatusContainer title="Information verification" sign={waiting} />
      <Hint>This will help keep you safe</Hint>
    </Page>
  );
});
