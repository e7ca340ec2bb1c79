import { Button } from "toolkit/ui/button.tsx";

interface CommonBottomButtonProps {
  text: string;
  onTap: () => void;
  /** Room above the button; 16 on the other sides. */
  top?: number;
  /** As on a `Button`. */
  final?: boolean;
}

/** The white bar at the foot of a page with its one action. */
export function CommonBottomButton({ text, onTap, top = 8, final }: CommonBottomButtonProps) {
  return (
    <div className="relative z-10 shrink-0 bg-white">
      <div className="px-4 pb-4" style={{ paddingTop: top }}>
        <Button final={final} onTap={onTap}>{text}</Button>
      </div>
    </div>
  );
}
