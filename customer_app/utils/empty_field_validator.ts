/**
 * Passes only text with something left after trimming; null fails.
 */
export class EmptyFieldValidator {
  readonly errorText: string;

  constructor(errorText: string) {
    this.errorText = errorText;
  }

  isValid(text: string | null | undefined): boolean {
    return Boolean(text?.trim());
  }
}
