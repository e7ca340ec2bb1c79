import { observable } from "mobx";
import { observeState } from "toolkit/view_state.ts";

/** Says what is wrong with a trimmed text. */
export type Rule = (text: string) => string | undefined;

/** Texts that a customer types or chooses. What is wrong with one shows once it has been touched, or the form checked. */
export class Form<Name extends string> {
  readonly values: Record<Name, string>;
  private readonly rules: Partial<Record<Name, Rule>>;
  private readonly checked: Partial<Record<Name, boolean>> = observable({});

  constructor(values: Record<Name, string>, rules: Partial<Record<Name, Rule>>) {
    this.values = observable(values);
    this.rules = rules;
    observeState(this);
  }

  set(name: Name, text: string): void {
    this.values[name] = text;
    this.checked[name] = true;
  }

  /** With what is known already. */
  fill(values: Partial<Record<Name, string | undefined>>): void {
    for (const name in values) this.values[name as Name] = values[name as Name] ?? "";
  }

  /** As nobody has touched them. */
  empty(...names: Name[]): void {
    for (const name of names) {
      this.values[name] = "";
      this.checked[name] = false;
    }
  }

  errorOf(name: Name): string | undefined {
    return this.checked[name] ? this.faultOf(name) : undefined;
  }

  /** True when nothing is wrong any more. */
  check(): boolean {
    const names = Object.keys(this.values) as Name[];
    for (const name of names) this.checked[name] = true;
    return !names.some(this.faultOf);
  }

  /** What a field of the toolkit needs. */
  field(name: Name) {
    return {
      value: this.values[name],
      error: this.errorOf(name),
      onChanged: (text: string) => this.set(name, text),
    };
  }

  private faultOf(name: Name): string | undefined {
    return this.rules[name]?.(this.values[name].trim());
  }
}

export const required =
  (what: string): Rule =>
  (text) =>
    text ? undefined : `${what} is required`;

export const latinName =
  (what: string): Rule =>
  (text) => {
    if (!text) return `${what} is required`;
    return /^[a-zA-Z\s]+$/.test(text) ? undefined : `${what} can only contain letters and spaces`;
  };

export const validateFullAddress =
  (tooShort: string): Rule =>
  (text) => {
    if (!text) return "Full address is required";
    return text.length < 10 ? tooShort : undefined;
  };

export const validatePostalCode: Rule = (text) => {
  if (!text) return "Postal code is required";
  if (!/^\d+$/.test(text)) return "Postal code must contain only numbers";
  return text.length < 4 ? "Must be at least 4 digits" : undefined;
};
