/*
 * Fetches a PDF and draws its pages on canvases, one below the other. `load` gets the bytes and
 * has pdf.js parse them, `PdfPages` holds the result or the failure, and each `PdfPage` draws
 * itself. The library is imported when a document is loaded, not with the app.
 */
import type { PDFDocumentProxy } from "pdfjs-dist";
import { useEffect, useRef, useState } from "react";
import { send } from "toolkit/http.ts";
import { LoadingView } from "toolkit/ui/loading_view.tsx";
import { StatusPage } from "toolkit/ui/status_page.tsx";

async function load(address: string): Promise<PDFDocumentProxy> {
  // The older build also runs in the web views of older phones.
  const { getDocument, GlobalWorkerOptions } = await import("pdfjs-dist/legacy/build/pdf.mjs");
  // Must be set before `getDocument`, which starts the worker from this address.
  GlobalWorkerOptions.workerSrc = new URL("pdfjs-dist/legacy/build/pdf.worker.min.mjs", import.meta.url).href;
  const times = { connectTimeoutMs: 60_000, receiveTimeoutMs: 60_000 };
  const { body } = await send({ method: "GET", url: address, headers: {}, wantsBytes: true, ...times });
  return getDocument({ data: body as Uint8Array }).promise;
}

/** The pages of a document, one below the other. */
export function PdfPages({ address }: { address: string }) {
  const [document, setDocument] = useState<PDFDocumentProxy | "failed">();
  useEffect(() => {
    const loading = load(address);
    // Keeps a document that arrives late from being shown after the page has closed or the address
    // has changed.
    let isGone = false;
    const show = async () => {
      const found = await loading.catch(() => "failed" as const);
      if (!isGone) setDocument(found);
    };
    void show();
    return () => {
      isGone = true;
      // Frees the document and its worker, also when loading ends after the cleanup. A failed load
      // has nothing to free.
      void loading.then((found) => found.loadingTask.destroy(), () => {});
    };
  }, [address]);
  if (!document) return <LoadingView />;
  if (document === "failed") return <StatusPage title="This document can't be shown" />;
  // pdf.js counts pages from 1, the array from 0.
  return Array.from({ length: document.numPages }, (_, at) => <PdfPage key={at} document={document} number={at + 1} />);
}

function PdfPage({ document, number }: { document: PDFDocumentProxy; number: number }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const draw = async () => {
      const page = await document.getPage(number);
      const place = canvas.current;
      // The canvas can be gone by the time the page has been read.
      if (!place) return;
      // Fits the page to the canvas in device pixels, so that it stays sharp: 360 wide at a ratio
      // of 3 is 1080, and a page 600 wide gets the scale 1.8.
      const scale = (place.clientWidth * devicePixelRatio) / page.getViewport({ scale: 1 }).width;
      const viewport = page.getViewport({ scale });
      // Setting the size empties a canvas, so it has to come before the drawing.
      place.width = viewport.width;
      place.height = viewport.height;
      await page.render({ canvas: place, viewport }).promise;
    };
    // A page that is closed while it is being drawn has nothing to say.
    void draw().catch(() => {});
  }, [document, number]);
  return <canvas ref={canvas} aria-label={`Page ${number}`} className="mb-2 w-full bg-white shadow" />;
}
