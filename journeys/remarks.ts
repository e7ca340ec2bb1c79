/**
 * What a picture doesn't show, or only to those who look closely: things too small for a thumb, letters too pale to be
 * read, texts that leave their place, and parts without a name. Runs in the page.
 */
export function remarksOnScreen(): string[] {
  // A set, so two controls or texts that earn the same words are told of once.
  const remarks = new Set<string>();
  // The last entry in document order that isn't inert counts as the screen in use. Without one
  // there is nothing to judge and the list stays empty.
  const layer = [...document.querySelectorAll<HTMLElement>("[data-entry]:not([inert])")].at(-1);
  if (!layer) return [];
  // An empty aria-label doesn't fall back to the text, as `??` passes over null alone; such an
  // element is told by the start of its markup.
  const named = (element: Element) => (element.getAttribute("aria-label") ?? element.textContent ?? "").trim().slice(0, 40) || element.outerHTML.slice(0, 80);
  const isSeen = ({ left, top, right, bottom, width, height }: DOMRect) =>
    width > 0 && height > 0 && left >= 0 && top >= 0 && right <= innerWidth && bottom <= innerHeight;

  for (const control of layer.querySelectorAll<HTMLElement>("button:enabled, a[href], select, label:has([type=radio]:enabled, [type=checkbox]:enabled)")) {
    const box = control.getBoundingClientRect();
    const [x, y] = [box.left + box.width / 2, box.top + box.height / 2];
    // A control that is partly outside the window, or whose middle is covered by something else,
    // is left out: the probes below would hit other things and blame its size.
    if (!isSeen(box) || !control.contains(document.elementFromPoint(x, y))) continue;
    const reaches = (dx: number, dy: number) => {
      const hit = document.elementFromPoint(x + dx, y + dy);
      // A neighbour that begins there is near enough; nothing at all isn't.
      return !hit || control.contains(hit) || Boolean(hit.closest("button, a, select, input, label"));
    };
    // The probes land 18 pixels from the middle, so a control needs about 36 pixels each way. A
    // lone button of 24 × 24 ends 12 pixels from its middle; the probes hit what lies around it
    // and it is noted. A probe outside the window hits nothing and counts as reached.
    if (![reaches(0, -18), reaches(0, 18), reaches(-18, 0), reaches(18, 0)].every(Boolean)) {
      remarks.add(`small to tap (${Math.round(box.width)} × ${Math.round(box.height)}): ${named(control)}`);
    }
    // These measures are whole numbers, so one pixel of difference may come from rounding alone.
    if (control.scrollWidth > control.clientWidth + 1 || control.scrollHeight > control.clientHeight + 1) {
      if (!control.matches(".reach")) remarks.add(`leaves its button: ${named(control)}`);
    }
  }

  // A single pixel is enough: the browser itself reads whatever notation a colour has and blends
  // the translucent ones.
  const canvas = document.createElement("canvas").getContext("2d", { willReadFrequently: true })!;
  canvas.canvas.width = canvas.canvas.height = 1;
  const paint = (...colours: string[]) => {
    for (const colour of colours) {
      canvas.fillStyle = colour;
      canvas.fillRect(0, 0, 1, 1);
    }
    // Relative luminance as WCAG defines it, with the 0.05 of its contrast formula already added:
    // white gives 1.05 and black 0.05, so their ratio is 21.
    const [red, green, blue] = [...canvas.getImageData(0, 0, 1, 1).data].map((part) => (part / 255 <= 0.04 ? part / 255 / 12.92 : ((part / 255 + 0.055) / 1.055) ** 2.4));
    return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue! + 0.05;
  };
  /** The colours below a text, lowest first; nothing where a picture is among them. */
  const below = (element: Element | null): string[] | undefined => {
    const colours: string[] = [];
    for (let at = element; at; at = at.parentElement) {
      const { backgroundColor, backgroundImage } = getComputedStyle(at);
      // A picture can lie below the text as a background or as the sibling just before. Its
      // colours aren't known here, so no contrast is worked out.
      if (backgroundImage !== "none" || at.previousElementSibling?.matches("img, svg, video, canvas")) return undefined;
      colours.unshift(backgroundColor);
      // A colour with an alpha below 1, such as rgba(0, 0, 0, 0), lets its parent show through, so
      // the climb goes on.
      if (!/, 0(\.\d+)?\)|\/ 0/.test(backgroundColor)) break;
    }
    // The opaque white stands for the bare page and also covers what the previous text left on the
    // pixel.
    return ["#fff", ...colours];
  };
  const texts = document.createTreeWalker(layer, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode;
    const element = text.parentElement!;
    if (!text.textContent?.trim() || element.closest("[aria-hidden=true], :disabled, svg, option, style")) continue;
    const range = document.createRange();
    range.selectNodeContents(text);
    // The range measures the letters themselves; the element's own box may be wider or higher than
    // its text.
    const box = range.getBoundingClientRect();
    if (!box.width || !box.height) continue;
    const { color, fontSize, overflowWrap, visibility } = getComputedStyle(element);
    if (visibility === "hidden") continue;
    if (box.right > innerWidth + 1 && !element.closest(".overflow-x-auto, [data-slides]")) remarks.add(`leaves the screen: ${text.textContent}`);
    // An amount should stay on one line. At 16 pixels the limit is 35.2, which a second line
    // exceeds.
    if (/^[৳+\d,.]+$/.test(text.textContent.trim()) && overflowWrap && box.height > Number.parseFloat(fontSize) * 2.2) remarks.add(`broken number: ${text.textContent}`);
    const ground = below(element);
    if (!ground) continue;
    // The lighter one comes first, so the ratio is at least 1 for pale text on dark ground as
    // well. Grey #777 on white gives 1.05 / 0.234, about 4.48: too pale at 16 pixels, enough at
    // 24.
    const [light, dark] = [paint(...ground), paint(...ground, color)].sort((a, b) => b - a);
    const ratio = light! / dark!;
    if (ratio < (Number.parseFloat(fontSize) >= 24 ? 3 : 4.5)) remarks.add(`pale (${ratio.toFixed(1)} : 1): ${text.textContent.slice(0, 40)}`);
  }

  if (layer.querySelector("main main")) remarks.add("a main inside a main");
  for (const heading of layer.querySelectorAll("h1, h2, h3")) if (!heading.textContent?.trim()) remarks.add(`an empty ${heading.tagName}`);
  for (const dialog of layer.querySelectorAll("[role=dialog]")) if (!dialog.matches("[aria-label], [aria-labelledby]")) remarks.add(`a nameless dialog: ${named(dialog)}`);
  // Unlike the check of sizes, this one also takes in controls that are scrolled out of sight or
  // disabled.
  for (const control of layer.querySelectorAll("button, a, input, select, textarea")) {
    const name = control.getAttribute("aria-label") ?? control.textContent ?? "";
    // Form controls alone have `labels`; for an input, which holds no text, a label is the usual
    // source of a name.
    const hasLabel = "labels" in control && (control.labels as NodeList | null)?.length;
    if (!name.trim() && !hasLabel && !control.querySelector("img[alt]:not([alt=''])")) remarks.add(`nameless: ${control.outerHTML.slice(0, 120)}`);
  }
  return [...remarks];
}
