import { useState } from "react";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import { TextArea } from "toolkit/ui/text_area.tsx";

interface ExplanationSheetProps {
  title: string | undefined;
  question: string;
  hint: string;
  autoFocus?: boolean;
  /** What was written before. */
  text: string;
  /** Hears each change: it is kept, whether it is sent or not. */
  onChanged: (text: string) => void;
}

/** Asks for more than a choice can say. Closes with true when it is to be sent. */
export function ExplanationSheet({ title, question, hint, autoFocus, text, onChanged }: ExplanationSheetProps) {
  const { navigator, entry } = useEntry();
  const [written, setWritten] = useState(text);
  const write = (now: string) => {
    setWritten(now);
    onChanged(now);
  };
  return (
    <SheetFrame title={title}>
      <div className="flex flex-col px-4 pb-4">
        <label className="text-sm text-ink-muted">
          {question}
          <TextArea value={written} placeholder={hint} autoFocus={autoFocus} className="mt-3 mb-4" onChanged={write} />
        </label>
        <Button once final onTap={() => navigator.close(entry, true)}>
          Send
        </Button>
      </div>
    </SheetFrame>
  );
}
