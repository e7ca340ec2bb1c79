/** A field's rule: the message to show, or nothing when the value will do. */
export type Validator = (value: string) => string | undefined;

const missing = "Please enter a value";

export const required: Validator = (value) => (value ? undefined : missing);

export const atLeast =
  (length: number): Validator =>
  (value) =>
    value.length < length ? `Please enter at least ${length} characters` : undefined;

const letter = "[a-z\\u00A0-\\uD7FF\\uF900-\\uFDCF\\uFDF0-\\uFFEF]";
const letterOrDigit = `(?:${letter}|\\d)`;
// Holds the point between labels too: one long label then stands for any number of them.
const inLabel = `(?:${letter}|[\\d._~-])*`;
const run = `(?:${letter}|[\\d!#$%&'*+\\-/=?^_\`{|}~])+`;
// Quoted local parts may hold blanks, and anything at all behind a backslash.
const quoted = `"(?:\\r?\\n?[ \\t]|[\\x01-\\x08\\x0b\\x0c\\x0e-\\x1f\\x21\\x23-\\x5b\\x5d-\\x7f]|${letter}|\\\\[\\x01-\\x09\\x0b\\x0c\\x0d-\\x7f]|\\\\${letter})*"`;
const emailPattern = new RegExp(
  `^(?:${run}(?:\\.${run})*|${quoted})@${letterOrDigit}(?:${inLabel}${letterOrDigit})?\\.${letter}(?:${inLabel}${letter})?$`,
  "i",
);

/** An empty text passes. */
export const emailAddress: Validator = (value) =>
  !value || emailPattern.test(value) ? undefined : "Please enter a valid email address";

/** The message of the first rule that the value breaks. */
export function firstError(value: string, rules: readonly Validator[]): string | undefined {
  for (const rule of rules) {
    const message = rule(value);
    if (message) return message;
  }
  return undefined;
}
