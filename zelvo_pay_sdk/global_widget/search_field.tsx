import { SearchIcon } from "toolkit/ui/icons.tsx";

interface SearchFieldProps {
  hint: string;
  value: string;
  onChanged: (text: string) => void;
}

export function SearchField({ hint, value, onChanged }: SearchFieldProps) {
  return (
    <label className="flex h-12 items-center gap-2.5 rounded-xl border border-line bg-white px-3.5 text-ink-muted focus-within:border-primary">
      <SearchIcon size={20} />
      <input
        type="search"
        autoComplete="off"
        aria-label={hint.trim()}
        placeholder={hint}
        className="min-w-0 flex-1 bg-transparent text-ellipsis text-ink outline-none placeholder:text-[clamp(13px,3.75vw,16px)] [&::-webkit-search-cancel-button]:hidden"
        value={value}
        onChange={({ target }) => onChanged(target.value)}
      />
    </label>
  );
}
