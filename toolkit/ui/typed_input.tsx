import { type ChangeEvent, type ComponentProps, useState } from "react";

export interface TypedInputProps extends Omit<ComponentProps<"input">, "onChange"> {
  value: string;
  onChanged?: (text: string) => void;
  /**
   * What is made of a typed or pasted text: see `typed.ts`. `maxLength` counts what is left of it. Not with the types
   * "email" and "number": browsers don't tell where their caret is. `inputMode` brings the same keyboard.
   */
  reads?: (typed: string) => string;
  /** How the value stands in the field, such as in groups of four. */
  shows?: (text: string) => string;
  /** For a text of several lines. */
  rows?: number;
}

const asItIs = (text: string) => text;

/** An input that takes what people type in their own way. The caret stays where they are writing. */
export function TypedInput({ value, onChanged, reads, shows = asItIs, maxLength, ...rest }: TypedInputProps) {
  /** An input method goes on with what it has written, so it stays in the field until that is done. */
  const [composed, setComposed] = useState<string>();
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
  };
  const change = ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) => {
    const { text } = readAt(target, reads, maxLength);
    if ((nativeEvent as InputEvent).isComposing) setComposed(target.value);
    else tidy(target);
    onChanged?.(text);
  };
  return (
    <Input
      {...rest}
      value={composed ?? shows(value)}
      onChange={change}
      onCompositionEnd={({ currentTarget }) => {
        tidy(currentTarget);
        setComposed(undefined);
      }}
    />
  );
}

/** Where there is no room for all, what is new in front of the caret gives way: nobody loses the end of a number. */
function readAt({ value, selectionStart }: HTMLInputElement, reads: (typed: string) => string, most = Infinity) {
  const all = reads(value);
  let before = selectionStart === value.length ? all : reads(value.slice(0, selectionStart!));
  // Half a text may read differently: the comma of "1,000" is dropped, that of "1," isn't.
  while (!all.startsWith(before)) before = before.slice(0, -1);
  const caret = Math.max(0, before.length - Math.max(0, all.length - most));
  return { text: all.slice(0, caret) + all.slice(before.length).slice(0, most), caret };
}
