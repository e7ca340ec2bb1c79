import { useEffect, useEffectEvent, useRef } from "react";
import { BarcodeDetector, prepareZXingModule } from "barcode-detector/ponyfill";
import { startCamera } from "./camera.ts";
import { phoneTwin } from "./phone.ts";

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Holds a QR code with this text into the camera, while something scans. */
    scan?: (text: string) => void;
  }
}

// By itself the engine would be fetched from a server of its makers'.
const engine = new URL("zxing-wasm/reader/zxing_reader.wasm", import.meta.url).href;
prepareZXingModule({ overrides: { locateFile: () => engine } });

interface QrScannerProps {
  /** The text of the first code that the camera sees alone. */
  onCode: (text: string) => void;
  /** There is no camera, or it may not be used. */
  onFailed: () => void;
  className?: string;
}

/** The camera's picture. It looks for QR codes as long as it is drawn, or until it has found one. */
export function QrScanner({ onCode, onFailed, className }: QrScannerProps) {
  const video = useRef<HTMLVideoElement>(null);
  const tell = useEffectEvent((text: string | undefined) => (text === undefined ? onFailed() : onCode(text)));
  useEffect(() => {
    const gone = new AbortController();
    scan(video.current!, gone.signal).then(
      (text) => text && tell(text),
      (error: unknown) => {
        console.warn("The camera can't scan:", String(error));
        if (!gone.signal.aborted) tell(undefined);
      },
    );
    phoneTwin.scan = (text) => tell(text);
    return () => {
      gone.abort();
      phoneTwin.scan = undefined;
    };
  }, []);
  return <video ref={video} aria-label="Camera" className={className} muted playsInline />;
}

async function scan(video: HTMLVideoElement, signal: AbortSignal): Promise<string | undefined> {
  const stop = await startCamera(video);
  try {
    const detector = new BarcodeDetector({ formats: ["qr_code"] });
    while (!signal.aborted) {
      const codes = await detector.detect(video);
      if (signal.aborted) break;
      if (codes.length === 1 && codes[0]!.rawValue) return codes[0]!.rawValue;
      await new Promise((resolve) => setTimeout(resolve, 100));
    }
  } finally {
    stop();
  }
  return undefined;
}
