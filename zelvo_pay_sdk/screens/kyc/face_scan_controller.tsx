/*
 * Runs the selfie step: it opens the front camera, feeds video frames to a face detector until
 * Liveness has counted its blinks, takes the photo and hands it in with the card data from the
 * global config. startCamera drives one scan from start to end, through watch and takePhoto, and a
 * failure on the way ends in fail, which closes the camera and leaves a text to show.
 * isCameraReady is the shared switch: closeCamera clears it and the frame loop stops. The photo is
 * held until a retake or dispose, so a failed submission can be repeated with it.
 */
import { startCamera, takePicture } from "toolkit/camera.ts";
import { type FaceDetector, openFaceDetector } from "toolkit/face_detector.ts";
import { observeState, type ViewContext } from "toolkit/view_state.ts";
import { ZPayGlobalController } from "../../global/global_controller.tsx";
import { find } from "../../global_binding/shared.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { uploadImageApi } from "../../id_card/photographed_card.ts";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { returnToWalletHome } from "../../utils/navigation_util.tsx";
import { KycProcessing } from "../screens.tsx";
import { KycRepository } from "./kyc_repository.ts";
import { Liveness } from "./liveness.ts";

/** Looking at more of them only makes a phone warm. */
const everyNthFrame = 5;

/** The selfie of a living person: two blinks before the front camera, and a photo. */
export class KycFaceScanVerificationController {
  readonly liveness = new Liveness();
  isCameraReady = false;
  /** The engine is on its way, or looks at its first frame, which takes the longest. */
  isPreparing = false;
  /**
   * Set by fail and cleared by the next startCamera.
   */
  problem: string | undefined = undefined;
  showCountdown = false;
  photo: { file: File; address: string } | undefined = undefined;
  private readonly context: ViewContext;
  private video: HTMLVideoElement | undefined = undefined;
  /**
   * Kept as a promise, so that a retake uses the engine that is loaded already.
   */
  private detector: Promise<FaceDetector> | undefined = undefined;
  private stopCamera: (() => void) | undefined = undefined;

  constructor(context: ViewContext) {
    this.context = context;
    context.guardBack(() => {
      returnToWalletHome();
      return true;
    });
    observeState(this);
  }

  /**
   * A photo goes before a problem, a problem before the preparing text, and the blink instructions
   * come last.
   */
  get instructionText(): string {
    if (this.photo) return "Please confirm";
    return this.problem ?? (this.isPreparing ? "Getting the face scan ready. This can take a moment." : this.liveness.instructionText);
  }

  dispose(): void {
    this.closeCamera();
    this.forgetPhoto();
    // Also closes an engine that is still loading, once it arrives. A failed load is swallowed
    // here, because startCamera reports it.
    void this.detector?.then((detector) => detector.close(), () => {});
  }

  /** Runs until the photo is taken, the camera closes or something fails. */
  async startCamera(video = this.video): Promise<void> {
    // A tap while a scan is starting or running does nothing, so two frame loops can't share the
    // camera. Without an argument the element of the first call is used again.
    if (!video || this.isPreparing || this.isCameraReady) return;
    this.video = video;
    this.forgetPhoto();
    this.liveness.reset();
    this.problem = undefined;
    this.isPreparing = true;
    try {
      const stop = await startCamera(video, "user");
      // The screen may go while the permission is asked for. dispose has then found no stopCamera
      // to call, so the camera is stopped here.
      if (!this.context.mounted) return stop();
      this.stopCamera = stop;
      this.isCameraReady = true;
    } catch (error) {
      console.warn("Camera initialization error:", String(error));
      return this.fail("The camera can't be used. Please allow it for this app, then tap the picture.");
    }
    try {
      this.detector ??= openFaceDetector();
      await this.watch(video, await this.detector);
    } catch (error) {
      console.warn("The face scan failed:", String(error));
      // A rejected promise would otherwise stay, and each new tap would fail without loading
      // again.
      this.detector = undefined;
      this.fail("The face scan can't be loaded right now. Please check your connection, then tap the picture.");
    }
  }

  private async watch(video: HTMLVideoElement, detector: FaceDetector): Promise<void> {
    for (let frame = 1; this.isCameraReady; frame++) {
      await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      // Looks at frames 5, 10, 15 and so on. The camera may have closed during the wait for a
      // frame.
      if (frame % everyNthFrame || !this.isCameraReady) continue;
      const faces = await detector.find(video);
      this.isPreparing = false;
      // Detection takes time too, so faces found after the camera closed don't count.
      if (this.isCameraReady && this.liveness.see(faces)) return this.takePhoto(video);
    }
  }

  private async takePhoto(video: HTMLVideoElement): Promise<void> {
    this.showCountdown = true;
    setTimeout(() => (this.showCountdown = false), 1000);
    const picture = await takePicture(video);
    this.closeCamera();
    // After dispose nobody would revoke the address, so none is made.
    if (!this.context.mounted) return;
    this.photo = { file: new File([picture], "selfie.jpg", { type: picture.type }), address: URL.createObjectURL(picture) };
  }

  private fail(problem: string): void {
    this.closeCamera();
    this.isPreparing = false;
    this.problem = problem;
  }

  private closeCamera(): void {
    this.isCameraReady = false;
    this.stopCamera?.();
    this.stopCamera = undefined;
  }

  private forgetPhoto(): void {
    // An object URL keeps its picture in memory until it is revoked.
    if (this.photo) URL.revokeObjectURL(this.photo.address);
    this.photo = undefined;
  }

  showHowToTakeSelfieScan(): void {
    const lines = ["Choose your focal point", "Pay attention to the framing", "Blink your eyes"];
    void CustomAlertPopUp.successAlert(lines.map((line) => `⦿ ${line}`).join("\n"), { title: "Instruction of Selfie Capture" });
  }

  /**
   * Uploads the selfie first, since the submission carries its address, not the file. State 4 is
   * missing from the accepted states: it is the one in which KycProcessing asks for a selfie, so
   * it can't prove that this one arrived.
   */
  async submitKycDataApi(): Promise<void> {
    if (!this.photo) return void CustomAlertPopUp.errorAlert("Please finish your face scan.");
    const selfiImage = await uploadImageApi(this.context, this.photo.file, "Selfie");
    if (!selfiImage) return;
    const { sourceWallet, userAppConfig: card } = find(ZPayGlobalController);
    const problem = await this.context.whileLoading("Please Wait", () =>
      KycRepository.submitKYCData(
        {
          dob: ZPayDateTimeUtils.getDateFromStringAsYYYYMMDD(card.Dob ?? "") || null,
          msisdn: sourceWallet,
          nidBackImage: card.ID_Back_Image ?? "",
          nidFrontImage: card.ID_Front_Image ?? "",
          nidNumber: card.ID_Number ?? "",
          selfiImage,
          nameEn: card.Name_En ?? "",
          gender: card.Gender ?? "",
        },
        [1, 2, 5],
        "There was an error submitting KYC data.",
      ),
    );
    if (problem) ZPayToastHelper.showError(problem);
    else void this.context.push(<KycProcessing />);
  }
}
