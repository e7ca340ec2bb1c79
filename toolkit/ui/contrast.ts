/** Below this, a small text is hard to read for many. */
const enough = 4.5;
const ink = "#1f2937";

type Rgb = readonly [number, number, number];

const rgbOf = (hex: string): Rgb | undefined => {
  const digits = /^#([\da-f]{6})/i.exec(hex)?.[1];
  return digits ? [0, 2, 4].map((at) => Number.parseInt(digits.slice(at, at + 2), 16)) as unknown as Rgb : undefined;
};

/** Relative luminance, as WCAG defines it. */
const luminance = (colour: Rgb) => {
  const [red, green, blue] = colour.map((part) => (part / 255 <= 0.04045 ? part / 255 / 12.92 : ((part / 255 + 0.055) / 1.055) ** 2.4));
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!;
};

function contrast(a: Rgb, b: Rgb): number {
  const [light, dark] = [luminance(a), luminance(b)].sort((one, other) => other - one);
  return (light! + 0.05) / (dark! + 0.05);
}

const white: Rgb = [255, 255, 255];

/** White where that can be read on the colour ("#rrggbb"), else dark. What isn't written that way counts as dark. */
export function textOn(background: string): string {
  const colour = rgbOf(background);
  return colour && contrast(colour, white) < enough ? ink : "#ffffff";
}

/** The colour ("#rrggbb") as it is, or so much darker that a text in it can be read on white and on a tenth of itself. */
export function readable(text: string): string {
  let colour = rgbOf(text);
  if (!colour) return text;
  const tint = colour.map((part) => 255 - (255 - part) / 10) as unknown as Rgb;
  while (contrast(colour, tint) < enough) colour = colour.map((part) => Math.floor(part * 0.95)) as unknown as Rgb;
  return `#${colour.map((part) => part.toString(16).padStart(2, "0")).join("")}`;
}
