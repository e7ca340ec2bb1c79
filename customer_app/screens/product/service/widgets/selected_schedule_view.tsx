/*
 * Shows the chosen day and time as a button and starts a new choice on a tap. `scheduleText`
 * decides the words, and the component picks icon, size and colour by placement. Both treat a cart
 * line without an available schedule as missed, so text and colour have to change together. A tap
 * hands over to `OrderJourneyManager`, and the new choice comes back through the service or line
 * that is rendered here.
 */
import { observer } from "mobx-react-lite";
import { follow } from "toolkit/follow.ts";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { ChevronDownIcon } from "toolkit/ui/icons.tsx";
import calendar from "../../../../assets/svgs/ic_calender.svg";
import largeCalendar from "../../../../assets/svgs/ic_calender_large.svg";
import smallCalendar from "../../../../assets/svgs/ic_calender_schedule.svg";
import type { Service } from "../../../../models/service_list_response.ts";
import { DateTimeUtils } from "../../../../utils/date_time_utils.ts";
import { SvgHelper } from "../../../../utils/helpers/svg_helper.tsx";
import type { CartInfo } from "../../../orderjourney/datamodel/model_classes_for_oder.ts";
import { OrderJourneyManager } from "../../../orderjourney/order_journey_manager.tsx";

type Placement = "fromCart" | "fromServiceList" | "fromOptionList" | "fromOptionListScheduleIcon";

interface SelectedScheduleViewProps {
  service: Service;
  /** The cart line whose schedule is shown first. */
  cartInfo?: CartInfo;
  placement: Placement;
  onLoading: (isLoading: boolean) => void;
}

/**
 * The missed slot is tested first, so in the cart it hides even a complete date and time.
 */
export function scheduleText(service: Service, line: CartInfo | undefined, placement: Placement): string {
  // A missing line counts as missed too, since its availability is undefined.
  if (placement === "fromCart" && !line?.isScheduleAvailable) return "Reschedule now";
  // In order of preference: the line's own schedule comes before the service's.
  const choices = [
    [line?.scheduleDate, line?.slot?.value],
    [service.scheduleDate, service.scheduleSlot?.value],
  ];
  // Day and time are taken as a pair, so a line's day is never joined with the service's time.
  // Without a complete pair both stay undefined.
  const [day, time] = choices.find(([date, slot]) => date && slot) ?? [];
  // "2024-01-05" with "9 - 11 AM" becomes "5 Jan, 9 - 11 AM".
  return day && time ? `${DateTimeUtils.formattedDate(day, "yyyy-MM-dd", "d MMM")}, ${time}` : "Tap to schedule";
}

/** The day and time chosen for a service or one of its cart lines; a tap chooses anew. */
export const SelectedScheduleView = observer(function SelectedScheduleView(props: SelectedScheduleViewProps) {
  const { service, cartInfo, placement, onLoading } = props;
  follow(service);
  if (cartInfo) follow(cartInfo);
  const text = scheduleText(service, cartInfo, placement);

  const change = async () => {
    onLoading(true);
    const manager = new OrderJourneyManager(onLoading);
    // The callback ends the loading state whatever the outcome of the choice, as its argument is
    // ignored. `cartInfo` goes along so that the check knows which line is meant; it is undefined
    // for a service without one.
    await manager.scheduleCheckFromService(() => onLoading(false), service, { cartInfo, showSchedulePopup: true });
  };

  // This placement shows no text, so the icon's label has to say what a tap does.
  if (placement === "fromOptionListScheduleIcon") {
    return (
      <IconButton label="Choose day and time" onTap={() => void change()}>
        <img src={largeCalendar} alt="" width={24} height={24} />
      </IconButton>
    );
  }
  // Must stay the same condition as the one for "Reschedule now" in `scheduleText`.
  const isMissed = placement === "fromCart" && !cartInfo?.isScheduleAvailable;
  const colour = isMissed ? "var(--color-primary)" : "var(--color-ink-soft)";
  const isOnCart = placement === "fromCart";
  return (
    <button
      type="button"
      className={`reach relative flex min-w-0 max-w-full items-center gap-1.5 text-left active:opacity-60 ${isOnCart ? "min-h-8 text-sm" : "text-xs"} ${
        placement === "fromServiceList" ? "min-h-8" : ""
      }`}
      style={{ color: colour }}
      onClick={() => void change()}
    >
      {placement !== "fromOptionList" &&
        (isOnCart
          ? SvgHelper.fromAssets(calendar, { width: 20, height: 20, color: isMissed ? colour : undefined })
          : SvgHelper.fromAssets(smallCalendar, { width: 16, height: 16 }))}
      <span className="min-w-0">{text}</span>
      {placement !== "fromOptionList" && (
        <span className="shrink-0">
          <ChevronDownIcon size={isOnCart ? 16 : 13} />
        </span>
      )}
    </button>
  );
});
