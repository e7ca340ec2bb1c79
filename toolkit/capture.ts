/** Draws a part of the screen as a PNG. Nothing when that fails. */
export async function pictureOf(element: HTMLElement | null): Promise<Blob | undefined> {
  if (!element) return undefined;
  const { domToBlob } = await import("modern-screenshot");
  return domToBlob(element, { scale: 2, backgroundColor: "#fff" }).catch(() => undefined);
}
