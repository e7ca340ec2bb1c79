const formats = new Map<number, Intl.NumberFormat>();

/** Groups the digits the Indian way. Made with the first amount: making one takes longer than a hundred uses. */
function grouped(minimumFractionDigits: number): Intl.NumberFormat {
  let format = formats.get(minimumFractionDigits);
  if (!format) {
    format = new Intl.NumberFormat("en-IN", { minimumFractionDigits, maximumFractionDigits: 2 });
    formats.set(minimumFractionDigits, format);
  }
  return format;
}

/** 1234567.891 is "12,34,567.89"; a whole amount has no fraction unless one is asked for. */
export function formatAmount(value: number, minimumFractionDigits = 0): string {
  return Number.isFinite(value) ? grouped(minimumFractionDigits).format(value) : String(value);
}

/** An amount as the app shows it: "৳1,500". */
export const taka = (value: number) => `৳${formatAmount(value)}`;

/** Rounds half away from zero to so many fraction digits. */
export function toPrecision(value: number, fractionDigits: number): number {
  const unit = 10 ** fractionDigits;
  return (Math.sign(value) * Math.round(Math.abs(value) * unit)) / unit || 0;
}
