/*
 * Renders a header with a back button and a text field that keeps no text of its own. An edit goes
 * out through onChanged, and the field shows it once the parent hands the new value back as text.
 * The spinner and the clear button come and go with the props.
 */
import { useEffect, useRef } from "react";
import { BackButton } from "toolkit/ui/app_bar.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { Spinner } from "toolkit/ui/spinner.tsx";

interface AddressSearchBarProps {
  text: string;
  onChanged: (text: string) => void;
  /**
   * The field doesn't empty itself: the parent has to set text to an empty string here, which also
   * takes the button away.
   */
  onCleared: () => void;
  /** Brings up the keyboard. */
  autoFocus?: boolean;
  isSearching?: boolean;
}

/** An app bar that is a search field. */
export function AddressSearchBar({ text, onChanged, onCleared, autoFocus, isSearching }: AddressSearchBarProps) {
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    // Focusing normally scrolls the element into view; preventScroll keeps the page where it is.
    if (autoFocus) field.current?.focus({ preventScroll: true });
  }, [autoFocus]);
  return (
    <header className="pt-safe relative z-20 shrink-0 bg-white shadow-[0_1px_3px_rgb(0_0_0/12%)]">
      <div className="flex min-h-14 items-center gap-1 pr-4 pl-1">
        <BackButton />
        <div className="flex h-11 min-w-0 flex-1 items-center rounded-xl bg-surface-strong">
          <input
            ref={field}
            type="text"
            enterKeyHint="search"
            autoComplete="off"
            aria-label="Address"
            placeholder="Enter Address"
            className="h-full min-w-0 flex-1 truncate bg-transparent pl-3 text-[15px] outline-none placeholder:text-ink-muted"
            value={text}
            onChange={(event) => onChanged(event.target.value)}
            onKeyDown={(event) => event.key === "Enter" && event.currentTarget.blur()}
          />
          {isSearching && <Spinner size={18} />}
          {text !== "" && (
            <button type="button" aria-label="Clear" className="flex size-11 shrink-0 items-center justify-center text-ink-soft" onClick={onCleared}>
              <CloseIcon size={18} />
            </button>
          )}
        </div>
      </div>
    </header>
  );
}
