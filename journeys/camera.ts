/*
 * Draws a code as a picture and has the page's request for a camera answered with a canvas that
 * shows it.
 */
import type { Page } from "@playwright/test";
import { renderSVG } from "uqr";

/** Holds a QR code into the phone's camera. Before the app opens, or between two looks. */
export async function showCode(page: Page, text: string): Promise<void> {
  const picture = `data:image/svg+xml,${encodeURIComponent(renderSVG(text, { border: 6 }))}`;
  const see = async (source: string) => {
    const image = Object.assign(new Image(), { src: source });
    await image.decode();
    const canvas = Object.assign(document.createElement("canvas"), { width: 720, height: 960 });
    const context = canvas.getContext("2d")!;
    const draw = () => {
      context.fillStyle = "#b9a58c";
      context.fillRect(0, 0, 720, 960);
      context.drawImage(image, 120, 240, 480, 480);
    };
    navigator.mediaDevices.getUserMedia = async () => {
      // Redrawn every 50 ms, so that the stream, which takes up to 20 frames a second, goes on
      // getting new ones.
      const timer = setInterval(draw, 50);
      const stream = canvas.captureStream(20);
      const [track] = stream.getTracks();
      // Bound to its track, because the method is replaced below and must still end the real
      // track.
      const stop = track!.stop.bind(track);
      track!.stop = () => {
        clearInterval(timer);
        stop();
      };
      return stream;
    };
  };
  await page.evaluate(see, picture);
}
