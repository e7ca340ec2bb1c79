/*
 * Draws a button across the full width with a badge for the count, and leaves to the caller what a
 * tap does.
 */
import { Button } from "toolkit/ui/button.tsx";
import icon from "../../assets/images/get_support.svg";
import { IssueBadge } from "../../widgets/issue_badge.tsx";

/** `count`: the complaints there are already. */
export function SupportButton({ count, onTap }: { count: number; onTap: () => void }) {
  return (
    <Button kind="outlined" size="medium" className="mb-4 w-full" icon={<img src={icon} alt="" width={18} height={18} />} onTap={onTap}>
      Get Support
      <IssueBadge count={count} />
    </Button>
  );
}
