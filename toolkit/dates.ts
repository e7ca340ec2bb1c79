export const monthNames = "January February March April May June July August September October November December".split(" ");
export const dayNames = "Sunday Monday Tuesday Wednesday Thursday Friday Saturday".split(" ");
const two = (part: number) => String(part).padStart(2, "0");

// Names and digits are English whatever the phone's language is, so the platform's formats are of no use.
const written: Record<string, (date: Date) => string> = {
  yyyy: (date) => String(date.getFullYear()).padStart(4, "0"),
  yy: (date) => two(date.getFullYear() % 100),
  MMMM: (date) => monthNames[date.getMonth()]!,
  MMM: (date) => monthNames[date.getMonth()]!.slice(0, 3),
  MM: (date) => two(date.getMonth() + 1),
  dd: (date) => two(date.getDate()),
  d: (date) => String(date.getDate()),
  EEEE: (date) => dayNames[date.getDay()]!,
  EEE: (date) => dayNames[date.getDay()]!.slice(0, 3),
  HH: (date) => two(date.getHours()),
  hh: (date) => two(date.getHours() % 12 || 12),
  h: (date) => String(date.getHours() % 12 || 12),
  mm: (date) => two(date.getMinutes()),
  ss: (date) => two(date.getSeconds()),
  a: (date) => (date.getHours() < 12 ? "AM" : "PM"),
};
const pieces = /yyyy|yy|MMMM|MMM|MM|dd|d|EEEE|EEE|HH|hh|h|mm|ss|a/g;

/** Writes a local date by a pattern such as "h:mm a MMM dd, yyyy". */
export function formatDate(date: Date, pattern: string): string {
  if (Number.isNaN(date.getTime())) throw new RangeError("Not a date");
  return pattern.replace(pieces, (piece) => written[piece]!(date));
}

/** How a piece is read; any other is one or two digits. */
const read: Record<string, string> = { yyyy: "(\\d{1,4})", MMMM: "([A-Za-z]+)", MMM: "([A-Za-z]{3})", EEE: "([A-Za-z]{3})" };

/** Reads a text by a pattern such as "yyyy-MM-dd HH:mm:ss" or "dd MMM yyyy", as local time. */
export function parseDate(source: string, pattern: string): Date {
  const order: string[] = [];
  const shape = pattern
    .replace(/[.*+?^${}()|[\]\\]/g, "\\$&")
    .replace(pieces, (piece) => (order.push(piece), read[piece] ?? "(\\d{1,2})"));
  const match = new RegExp(`^${shape}$`).exec(source);
  if (!match) throw new RangeError("The text is no such date");
  const part = (piece: string, otherwise: number) => {
    const at = order.indexOf(piece);
    return at < 0 ? otherwise : Number(match[at + 1]);
  };
  const named = match[order.findIndex((piece) => piece === "MMM" || piece === "MMMM") + 1]!.toLowerCase();
  const month = order.includes("MMMM")
    ? monthNames.findIndex((name) => name.toLowerCase() === named) + 1
    : order.includes("MMM")
      ? monthNames.findIndex((name) => name.toLowerCase().startsWith(named)) + 1
      : part("MM", 1);
  const [year, day] = [part("yyyy", 1970), part("dd", 1)];
  const date = new Date(year, month - 1, day, part("HH", 0), part("mm", 0), part("ss", 0));
  // 31 February would quietly become a day in March.
  if (date.getMonth() !== month - 1 || date.getDate() !== day) throw new RangeError("There is no such day");
  return date;
}

/**
 * What the clocks in Dhaka show at a moment, as a local date. Times that the services write without a zone are theirs, wherever
 * the phone is. Summer time is unknown there.
 */
export const inDhaka = (moment: Date): Date => new Date(new Date(moment.getTime() + 6 * 3_600_000).toISOString().slice(0, -1));

/** Reads ISO 8601. Without a zone the text is local time, also when it is only a date. */
export function parseIso(source: string): Date {
  const text = source.trim();
  // `Date` reads other texts, too, and takes 07/03/1990 for the 3rd of July.
  const [day = ""] = /^\d{4}-\d{2}-\d{2}/.exec(text) ?? [];
  parseDate(day, "yyyy-MM-dd");
  const local = text === day ? `${text}T00:00:00` : text.replace(" ", "T");
  const date = new Date(local);
  if (Number.isNaN(date.getTime())) throw new RangeError("The text is no date");
  return date;
}
