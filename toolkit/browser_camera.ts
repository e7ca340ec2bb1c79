/*
 * Takes a picture with a computer's webcam, in a dialog built by hand. The dialog's closing and
 * the camera's start race each other, so the person can turn back at any moment, and the camera is
 * stopped however it ends.
 */
import { startCamera, takePicture } from "./camera.ts";

/** Browsers on computers open a file chooser where a phone's open the camera. */
export async function hasOnlyWebcam(): Promise<boolean> {
  // `mediaDevices` is missing on pages that aren't served securely.
  if ("capture" in HTMLInputElement.prototype || !navigator.mediaDevices) return false;
  return (await navigator.mediaDevices.enumerateDevices()).some(({ kind }) => kind === "videoinput");
}

/** The webcam's picture with a button to take it. Nothing when turned down; without the permission it throws. */
export async function photographByWebcam(): Promise<Blob | undefined> {
  const dialog = document.createElement("dialog");
  dialog.className = "m-auto w-[min(92vw,640px)] rounded-2xl bg-white p-4 text-sm text-ink shadow-2xl backdrop:bg-black/60";
  dialog.setAttribute("aria-label", "Camera");
  const video = document.createElement("video");
  Object.assign(video, { className: "aspect-video w-full rounded-xl bg-ink", muted: true, playsInline: true });
  const buttons = document.createElement("div");
  buttons.className = "mt-3 grid grid-cols-2 gap-3";
  const button = (text: string, looks: string) => {
    const element = document.createElement("button");
    Object.assign(element, { textContent: text, className: `h-12 rounded-xl font-semibold ${looks}` });
    buttons.append(element);
    return element;
  };
  button("Cancel", "border border-primary text-primary").onclick = () => dialog.close();
  const shutter = button("Take photo", "bg-primary text-white disabled:bg-line-strong");
  shutter.disabled = true;
  dialog.append(video, buttons);
  document.body.append(dialog);
  dialog.showModal();

  // Made before the camera is asked for, so that Cancel or Escape also ends the wait for the
  // permission.
  const closed = new Promise<undefined>((resolve) => (dialog.onclose = () => resolve(undefined)));
  const camera = startCamera(video);
  try {
    // A refused camera rejects the race, which is how the caller gets the error.
    const isOpen = await Promise.race([camera.then(() => true), closed]);
    if (!isOpen) return undefined;
    shutter.disabled = false;
    // Without `await` the `finally` would run at once and take the dialog away before the shutter
    // is pressed.
    return await Promise.race([new Promise((resolve) => (shutter.onclick = resolve)).then(() => takePicture(video)), closed]);
  } finally {
    dialog.remove();
    // The camera may open only after the dialog was closed, and is stopped then too. The empty
    // handler keeps a refusal from showing up again as an unhandled rejection.
    void camera.then((stop) => stop(), () => {});
  }
}
