import { makeObservable, observableRef } from "mobx";
import type { Dates, Slots } from "../../../models/schedule_response.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import type { CategoryWiseOrderData } from "../../orderjourney/order_data_manager.ts";

const isFree = (slot: Slots) => slot.is_available === 1;

/** Slots of different sources needn't have ids. */
function isSame(slot: Slots, other: Slots): boolean {
  return slot.id !== undefined && other.id !== undefined ? slot.id === other.id : slot.key === other.key;
}

/** The day and slot picked among some days. Slots that aren't listed are taken out of those days for good. */
export class ScheduleChoice {
  readonly data: CategoryWiseOrderData;
  private dateIndex = 0;
  private slotIndex = 0;

  constructor(
    data: CategoryWiseOrderData,
    isListed: (slot: Slots) => boolean,
    { dropsEmptyDays = false }: { dropsEmptyDays?: boolean } = {},
  ) {
    this.data = data;
    const { availableDates, selectedDate } = data;
    for (const day of availableDates) day.slots &&= day.slots.filter(isListed);
    if (dropsEmptyDays) {
      availableDates.splice(0, Infinity, ...availableDates.filter((day) => day.slots?.length));
    }
    const at = selectedDate ? availableDates.findIndex((day) => day.value === selectedDate.value) : -1;
    this.dateIndex = Math.max(0, at);
    this.slotIndex = at < 0 ? this.freeFrom(0) : this.restored();
    makeObservable<this, "dateIndex" | "slotIndex">(this, { dateIndex: observableRef, slotIndex: observableRef });
  }

  get dates(): Dates[] {
    return this.data.availableDates;
  }

  get date(): Dates | undefined {
    return this.dates[this.dateIndex];
  }

  get slots(): Slots[] {
    return this.date?.slots ?? [];
  }

  get slot(): Slots | undefined {
    return this.slots[this.slotIndex];
  }

  /** Whether the day and slot are those from before. */
  get isUnchanged(): boolean {
    const { selectedDate, selectedSlot } = this.data;
    return this.date?.value === selectedDate?.value && this.slot?.value === selectedSlot?.value;
  }

  get isFree(): boolean {
    return this.slot !== undefined && isFree(this.slot);
  }

  selectDate(day: Dates): void {
    this.dateIndex = this.dates.indexOf(day);
    this.slotIndex = this.freeFrom(0);
  }

  /** False when the slot is fully booked: the choice stays as it was then. */
  selectSlot(slot: Slots): boolean {
    if (!isFree(slot)) return false;
    this.slotIndex = this.freeFrom(this.slots.indexOf(slot));
    return true;
  }

  /** What was chosen before stays chosen, even when it has been booked out since. */
  private restored(): number {
    const { selectedSlot } = this.data;
    const at = selectedSlot ? this.slots.findIndex((slot) => isSame(slot, selectedSlot)) : -1;
    return at >= this.passed ? at : this.freeFrom(Math.max(0, at));
  }

  /** How many of the day's first slots are over. */
  private get passed(): number {
    const isToday = this.date?.value === DateTimeUtils.formatCurrentDateToTimeSlot();
    const first = this.slots.findIndex((slot) => slot.is_valid === 1);
    return !isToday ? 0 : first < 0 ? this.slots.length : first;
  }

  /** The first slot from here on that can be had; none: an index beyond the list. */
  private freeFrom(index: number): number {
    const from = Math.max(index, this.passed);
    const at = this.slots.findIndex((slot, position) => position >= from && isFree(slot));
    return at < 0 ? this.slots.length : at;
  }
}
