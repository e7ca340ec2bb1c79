/*
 * Shows the selfie step and passes taps on to its controller. The video element goes to
 * startCamera once it exists, and from then on the controller's state decides what is seen:
 * camera, spinner, blink progress or the finished photo. Retake and the face button call
 * startCamera without an element, because the controller remembers the first one. Next is shown
 * without a photo too, and the controller then answers with an alert.
 */
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { Page } from "toolkit/ui/page.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";
import { useViewState } from "toolkit/view_state.ts";
import { InfoIcon } from "../../global_widget/icons.tsx";
import { NewAppbar } from "../../global_widget/new_appbar.tsx";
import { PrimaryButton } from "../../global_widget/primary_button.tsx";
import { EKYCStatusContainer } from "./ekyc_status_container.tsx";
import { KycFaceScanVerificationController } from "./face_scan_controller.tsx";
import { FaceIcon } from "./pictures.tsx";

/**
 * The face button lies over the hidden video while no camera runs, which makes the picture the
 * place to tap after a failure. The spinner lets taps through to it, but the controller ignores
 * them while it is preparing.
 */
export const FaceScanVerification = observer(function FaceScanVerification() {
  const scan = useViewState((context) => new KycFaceScanVerificationController(context));
  const video = useRef<HTMLVideoElement>(null);
  // An effect runs after the element is in the page, so the ref is filled by then. The void keeps
  // the promise from being returned to React, which expects a cleanup function or nothing.
  useEffect(() => void scan.startCamera(video.current!), [scan]);
  const { photo, isCameraReady, isPreparing } = scan;
  // Moves in steps of 0, 50 and 100, one for each of the two blinks.
  const { progress } = scan.liveness;
  return (
    <Page
      className="flex flex-col items-center gap-3 px-4 pt-2 pb-4"
      appBar={<NewAppbar title="Wallet Registration" />}
      bottom={
        <div className="space-y-2 p-4">
          {photo && <PrimaryButton text="Retake" isPrimaryButton={false} onTap={() => void scan.startCamera()} />}
          <PrimaryButton text="Next" onTap={() => void scan.submitKycDataApi()} />
        </div>
      }
    >
      <h2 className="text-lg font-semibold">Capture Selfie</h2>
      <p className="min-h-15 text-center text-sm text-ink-muted" aria-live="polite">
        {scan.instructionText}
      </p>
      {scan.showCountdown && (
        <p>
          <span className="text-danger">01</span> second
        </p>
      )}
      {photo && <img src={photo.address} alt="Your selfie" className="max-h-[300px] max-w-[250px] -scale-x-100 rounded-2xl" />}
      {/* Stays while a photo is shown: the next one needs the same element. */}
      <div className={photo ? "hidden" : "relative flex size-[270px] shrink-0 items-center justify-center"}>
        <ProgressRing progress={progress} />
        <video
          ref={video}
          aria-label="Camera"
          className={`h-[230px] w-[180px] -scale-x-100 rounded-[50%] object-cover ${isCameraReady ? "" : "invisible"}`}
          muted
          playsInline
        />
        {!isCameraReady && (
          <button
            type="button"
            aria-label="Start the camera"
            className="absolute inset-10 flex items-center justify-center rounded-full text-primary"
            onClick={() => void scan.startCamera()}
          >
            <FaceIcon size={96} />
          </button>
        )}
        {isPreparing && (
          <div className="pointer-events-none absolute inset-0 flex items-center justify-center">
            <Spinner />
          </div>
        )}
      </div>
      {!photo && (
        <>
          <p className="text-lg font-semibold">{progress}%</p>
          <EKYCStatusContainer title="Selfie capture instructions" sign={<InfoIcon />} onTap={scan.showHowToTakeSelfieScan} />
        </>
      )}
    </Page>
  );
});

/**
 * With a pathLength of 100, percent serve directly as dash lengths: at 50 the offset is 50 and
 * half the ring is drawn. The dot sits on the ring at 135 + 125 = 260 and turns by 50 * 3.6 = 180
 * degrees, to the end of that half. Both transitions need the same duration and easing, or the dot
 * would leave the end of the arc. The quarter turn back puts the start at the top.
 */
function ProgressRing({ progress }: { progress: number }) {
  return (
    <svg viewBox="0 0 270 270" className="absolute inset-0 -rotate-90 text-primary" fill="none" aria-hidden="true">
      <circle cx="135" cy="135" r="125" strokeWidth="20" className="stroke-line" />
      <circle
        cx="135"
        cy="135"
        r="125"
        stroke="currentColor"
        strokeWidth="20"
        pathLength="100"
        strokeDasharray="100"
        strokeDashoffset={100 - progress}
        className="transition-[stroke-dashoffset] duration-1000 ease-out"
      />
      <g className="origin-center transition-transform duration-1000 ease-out" style={{ transform: `rotate(${progress * 3.6}deg)` }}>
        <circle cx="260" cy="135" r="6" fill="#fff" />
      </g>
    </svg>
  );
}
