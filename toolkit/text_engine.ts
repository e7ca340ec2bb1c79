import letters from "@tesseract.js-data/eng/4.0.0_best_int/eng.traineddata.gz?url&no-inline";
import { createWorker, OEM } from "tesseract.js";
import corePath from "tesseract.js-core/tesseract-core-simd-lstm.wasm.js?url&no-inline";
import workerPath from "tesseract.js/dist/worker.min.js?url&no-inline";
import { fetchAhead } from "./fetch_ahead.ts";

// Without these addresses the engine fetches its files from a server of its makers.
const files = {
  workerPath: absolute(workerPath),
  corePath: absolute(corePath),
  // It appends "/eng.traineddata.gz", which changes nothing behind a "#".
  langPath: `${absolute(letters)}#`,
  workerBlobURL: false,
  cacheMethod: "none",
  // Without it, failures are thrown once more where nobody can catch them.
  errorHandler: (error: unknown) => console.warn("The text engine failed:", String(error)),
};

export async function readInWebView(picture: Blob): Promise<string> {
  await fetchAhead(letters);
  const worker = await createWorker("eng", OEM.LSTM_ONLY, files);
  try {
    return (await worker.recognize(picture)).data.text;
  } finally {
    await worker.terminate();
  }
}

function absolute(address: string): string {
  return new URL(address, location.href).href;
}
