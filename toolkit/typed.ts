// What people type and paste, as the services take it. `ui/typed_input.tsx` reads a field with these key by key, so each
// takes half a text, too.

export interface Reader {
  (typed: string): string;
  /** What stays in the field while it is being written, where the next key would be misread without it. */
  keeps?: (typed: string) => string;
}

/** ৫০০ is 500. */
export const withLatinDigits = (typed: string): string => typed.replaceAll(/[০-৯]/g, (digit) => String(digit.charCodeAt(0) - 0x09e6));

/** Of a PIN, a code or a card: the digits alone. */
export const digitsOf = (typed: string): string => withLatinDigits(typed).replaceAll(/\D/g, "");

/** For numbers that may turn out to hold more than digits. */
export const codeOf = (typed: string): string => withLatinDigits(typed).replaceAll(/\s/g, "");

/**
 * A phone number's digits as they are dialled at home: "+880 1711-0" is "017110". The 0 that only the country's code replaces
 * is put before a whole number, not before the rest of one whose front is being corrected.
 */
export const phoneOf = (typed: string): string =>
  digitsOf(typed)
    .replace(/^(?:00)?880{0,2}(?=1[3-9])/, "0")
    .replace(/^1[3-9]\d{8}$/, "0$&");

/** The eleven digits of a mobile number, however it is written. Nothing when it is none. */
export function mobileNumberOf(written: string): string | undefined {
  const number = phoneOf(written);
  return /^01[3-9]\d{8}$/.test(number) ? number : undefined;
}

/** Whether ten digits of a mobile number end somewhere in a text, whatever stands before them. */
export const holdsMobileNumber = (text: string): boolean => /1[3-9]\d{8}\b/.test(text);

/** The first mobile number in a text that holds more: in a phone book two of them, or a remark, often share a line. */
export function mobileNumberIn(written: string): string | undefined {
  const text = withLatinDigits(written).replaceAll(/[().-]/g, " ");
  // Nothing of a longer number, nor of one that begins with another country's code.
  const [found = ""] = /(?<!\d|\+[\d\s]*)\+?((00)?88\s*)?(0\s*){0,2}1[3-9](\s*\d){8}(?!\d)/.exec(text) ?? [];
  return mobileNumberOf(written) ?? mobileNumberOf(found);
}

/** Dropping the comma of "1,00" would make another sum of it. */
const ungrouped = (sum: string) => (/^\d+([,\s]\d{2,3})*[,\s]\d{3}(\.\d*)?$/.test(sum) ? sum.replaceAll(/[,\s]/g, "") : sum);

/** "৳1,000.50" is "1000.50"; "Tk 0500.00" and "500/-" are "500". What is no sum, such as "1,00", stays as it is. */
export function sumOf(typed: string): string {
  const text = ungrouped(sumOf.keeps(typed).replace(/(?<=\d)\s*(\/[-=]|tk\.?|taka|টাকা|)\s*$/i, ""));
  // Who writes 1.000 may mean a thousand.
  return /^\d+(\.\d*)?$/.test(text) ? text.replace(/^0+(?=\d)/, "").replace(/\.0{0,2}$/, "") : text;
}
/** With whatever stands behind the taka, or the next digit would join them: neither 150.00 nor "150 00" may become 15000. */
sumOf.keeps = (typed: string): string => {
  const text = withLatinDigits(typed).replace("৳", "").trimStart();
  return ungrouped(text.replace(/^(tk\.?|taka|টাকা)\s*(?=\d)/i, ""));
};

/** The whole number in front, of what isn't money: a fraction is left behind. */
export const wholeNumberOf = (typed: string): string => /^\d*/.exec(sumOf(typed))![0];
/** With the commas and the point, or the digits behind them would join the number. */
wholeNumberOf.keeps = (typed: string): string => /^[\d,\s]*\.?/.exec(sumOf.keeps(typed))![0];

/** Keyboards leave a blank behind the words they offer. */
export const emailOf = (typed: string): string => typed.trim();
