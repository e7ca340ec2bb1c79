/**
 * Shows what the phone's camera sees in a video element, until the returned function is called. Rejects when there
 * is no camera or the customer doesn't allow it. On Android the web view asks for the permission by itself.
 */
export async function startCamera(video: HTMLVideoElement, facing: "environment" | "user" = "environment"): Promise<() => void> {
  const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: facing, width: { ideal: 1280 } } });
  const stop = () => {
    for (const track of stream.getTracks()) track.stop();
    video.srcObject = null;
  };
  try {
    video.srcObject = stream;
    await video.play();
    return stop;
  } catch (error) {
    stop();
    throw error;
  }
}

/** What the video shows right now, as a JPEG. */
export async function takePicture(video: HTMLVideoElement): Promise<Blob> {
  const canvas = new OffscreenCanvas(video.videoWidth, video.videoHeight);
  canvas.getContext("2d")!.drawImage(video, 0, 0);
  return canvas.convertToBlob({ type: "image/jpeg", quality: 0.92 });
}
