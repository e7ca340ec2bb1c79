import { type ChangeEvent, type ComponentProps, useState } from "react";
import type { Reader } from "toolkit/typed.ts";

export interface TypedInputProps extends Omit<ComponentProps<"input">, "onChange"> {
  value: string;
  onChanged?: (text: string) => void;
  /**
   * What is made of a typed or pasted text: see `typed.ts`. `maxLength` counts what is left of it. Not with the types
   * "email" and "number": browsers don't tell where their caret is. `inputMode` brings the same keyboard.
   */
  reads?: Reader;
  /** How the value stands in the field, such as in groups of four. */
  shows?: (text: string) => string;
  /** It is as wide as the text in it. */
  isSnug?: boolean;
  /** For a text of several lines. */
  rows?: number;
}

const asItIs = (text: string) => text;

/** An input that takes what people type in their own way. The caret stays where they are writing. */
export function TypedInput({ value, onChanged, reads, shows = asItIs, maxLength, isSnug, ...rest }: TypedInputProps) {
  /** What stays in the field as long as somebody writes: an input method goes on with it, or the next key is read with it. */
  const [draft, setDraft] = useState<string>();
  // An area knows "rows", and all else that an input does here.
  const Input = (rest.rows ? "textarea" : "input") as "input";
  if (!reads) {
    return <Input {...rest} maxLength={maxLength} value={value} onChange={({ target }) => onChanged?.(target.value)} />;
  }

  const tidy = (field: HTMLInputElement) => {
    const { text, caret } = readAt(field, reads, maxLength);
    field.value = shows(text);
    const place = shows(text.slice(0, caret)).length;
    field.setSelectionRange(place, place);
    setDraft(reads.keeps && text);
  };
  const change = ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) => {
    const { text } = readAt(target, reads, maxLength);
    if ((nativeEvent as InputEvent).isComposing) setDraft(target.value);
    else tidy(target);
    onChanged?.(valueOf(text, reads));
  };
  const shown = draft ?? shows(value);
  return (
    <Input
      {...rest}
      value={shown}
      style={isSnug ? { width: `calc(${Math.max(1, digitsWide(shown))}ch + 4px)` } : rest.style}
      onChange={change}
      onCompositionEnd={({ currentTarget }) => tidy(currentTarget)}
      onBlur={(event) => {
        setDraft(undefined);
        rest.onBlur?.(event);
      }}
    />
  );
}

/** A point or a comma takes half the room of a digit. */
const digitsWide = (text: string) => text.length - text.replaceAll(/[^.,]/g, "").length / 2;

/** What is handed on of a text that stays in the field. */
const valueOf = (text: string, reads: Reader) => (reads.keeps ? reads(text) : text);

/** Where there is no room for all, what is new in front of the caret gives way: nobody loses the end of a number. */
function readAt({ value, selectionStart }: HTMLInputElement, reads: Reader, most = Infinity) {
  const { keeps = reads } = reads;
  const all = keeps(value);
  let before = selectionStart === value.length ? all : keeps(value.slice(0, selectionStart!));
  // Half a text may read differently: the comma of "1,000" is dropped, that of "1," isn't.
  while (!all.startsWith(before)) before = before.slice(0, -1);
  const caret = Math.max(0, before.length - Math.max(0, valueOf(all, reads).length - most));
  return { text: all.slice(0, caret) + all.slice(before.length).slice(0, most), caret };
}
