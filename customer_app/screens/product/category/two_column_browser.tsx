/*
 * Draws a two-column chooser for any kind of group and member. It keeps no selection of its own: a
 * click on a group reports its index, and the caller answers with a new selectedIndex and the
 * matching members. The two entry functions turn the caller's types into a name and a picture, so
 * nothing here depends on their other fields. Two layout effects take care of the scroll
 * positions.
 */
import { useLayoutEffect, useRef } from "react";
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { ImageViewerUtil } from "../../../widgets/image_viewer_util.tsx";

interface Entry {
  name?: string;
  picture?: string;
}

interface TwoColumnBrowserProps<Group, Member> {
  /**
   * The caller must keep members in step with groups[selectedIndex]; the component shows both as
   * given and does not compare them.
   */
  groups: readonly Group[];
  members: readonly Member[];
  /**
   * A position in groups counted from 0, not an id.
   */
  selectedIndex: number;
  groupEntry: (group: Group) => Entry;
  memberEntry: (member: Member) => Entry;
  onSelectGroup: (index: number) => void;
  onOpenMember: (member: Member) => void;
}

/** Groups in a narrow column at the left, what the selected one holds at the right. */
export function TwoColumnBrowser<Group, Member>(props: TwoColumnBrowserProps<Group, Member>) {
  const { groups, members, selectedIndex, groupEntry, memberEntry, onSelectGroup, onOpenMember } = props;
  const groupColumn = useRef<HTMLElement>(null);
  const memberColumn = useRef<HTMLElement>(null);
  // Each group draws exactly one button, so a child's position in the column equals the group's
  // index: index 12 is the thirteenth button. As a layout effect it runs before the browser
  // paints, so the column does not visibly jump. With "nearest", a button already in view stays
  // where it is.
  useLayoutEffect(() => {
    groupColumn.current?.children[selectedIndex]?.scrollIntoView({ block: "nearest" });
    // oxlint-disable-next-line react-hooks/exhaustive-deps -- only the first selection may lie out of sight
  }, []);
  // Takes the right column back to its top for a newly selected group; otherwise it would keep the
  // offset scrolled to in the previous one. The void matters because React treats what an effect
  // returns as its cleanup.
  useLayoutEffect(() => void memberColumn.current?.scrollTo(0, 0), [selectedIndex]);

  // An index without a group, or a group without a name, gives an empty string, so the heading and
  // the label can still be drawn.
  const selectedName = groups[selectedIndex] ? (groupEntry(groups[selectedIndex]).name ?? "") : "";
  return (
    <div className="grid h-full grid-cols-[1fr_3fr] bg-white">
      <nav ref={groupColumn} aria-label="Groups" className="overflow-y-auto bg-surface-strong">
        {groups.map((group, index) => {
          const { name, picture } = groupEntry(group);
          const isSelected = index === selectedIndex;
          return (
            <button
              key={index}
              type="button"
              aria-current={isSelected ? "true" : undefined}
              className={`relative flex min-h-[92px] w-full flex-col items-center justify-center gap-2 border-b border-white px-1.5 py-3 text-center text-[11px]/[1.3] ${
                isSelected ? "bg-white font-semibold text-ink" : "font-medium text-ink-muted active:bg-black/5"
              }`}
              onClick={() => onSelectGroup(index)}
            >
              {isSelected && <span className="absolute inset-y-4 left-0 w-[3px] rounded-r-full bg-primary" />}
              <span className="overflow-hidden rounded-lg">{ImageViewerUtil.showNetworkImage(picture, 32, 32)}</span>
              <span className="line-clamp-3">{name}</span>
            </button>
          );
        })}
      </nav>
      <section ref={memberColumn} aria-label={selectedName} className="overflow-y-auto px-4">
        <h2 className="pt-4 pb-1 text-xs text-ink-muted">
          {members.length} {members.length > 1 ? "services" : "service"} in{" "}
          <span className="font-medium text-ink">{selectedName}</span> :
        </h2>
        {members.map((member, index) => {
          // Rows are keyed by position, so a change of group reuses the existing rows and fills
          // them with the new members.
          const { name, picture } = memberEntry(member);
          return (
            <BaseInkWell
              key={index}
              className="w-full border-b border-line last:border-0"
              onTap={() => onOpenMember(member)}
            >
              <span className="flex items-center gap-3 py-3">
                <span className="shrink-0 overflow-hidden rounded-xl">{ImageViewerUtil.showNetworkImage(picture, 64, 64)}</span>
                <span className="line-clamp-2 text-sm/[1.45] font-medium text-ink">{name}</span>
              </span>
            </BaseInkWell>
          );
        })}
      </section>
    </div>
  );
}
