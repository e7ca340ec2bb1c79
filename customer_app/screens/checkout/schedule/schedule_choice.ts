import { makeObservable, observableRef, runInAction } from "mobx";
import type { Dates, Slots } from "../../../models/schedule_response.ts";
import { DateTimeUtils } from "../../../utils/date_time_utils.ts";
import type { CategoryWiseOrderData } from "../../orderjourney/order_data_manager.ts";

const isFree = (slot: Slots) => slot.is_available === 1;

/** Slots of different sources needn't have ids. */
function isSame(slot: Slots, other: Slots): boolean {
  return slot.id !== undefined && other.id !== undefined ? slot.id === other.id : slot.key === other.key;
}

const hasBegun = (date: string | undefined, { key }: Slots) => DateTimeUtils.hasBegun(date, key);

export interface Rules {
  dropsEmptyDays?: boolean;
  /** Whether a slot of that day can't be had any more. */
  isOver?: (date: string | undefined, slot: Slots) => boolean;
}

/** The day and slot picked among some days. Slots that aren't listed are taken out of those days for good. */
export class ScheduleChoice {
  readonly data: CategoryWiseOrderData;
  dates: Dates[] = [];
  private dateIndex = 0;
  private slotIndex = 0;
  private readonly isListed: (slot: Slots) => boolean;
  private readonly dropsEmptyDays: boolean;
  private readonly isOver: NonNullable<Rules["isOver"]>;

  constructor(data: CategoryWiseOrderData, isListed: (slot: Slots) => boolean, { dropsEmptyDays = false, isOver = hasBegun }: Rules = {}) {
    this.data = data;
    this.isListed = isListed;
    this.dropsEmptyDays = dropsEmptyDays;
    this.isOver = isOver;
    makeObservable<this, "dateIndex" | "slotIndex">(this, { dates: observableRef, dateIndex: observableRef, slotIndex: observableRef });
    this.offer(data.availableDates, data.selectedDate, data.selectedSlot);
  }

  /** The days as they are now. What is picked stays picked; if it is gone, nothing takes its place without the customer. */
  offerAnew(days: Dates[]): void {
    const { date, slot } = this;
    this.offer(days, date, slot);
    const isLeft = this.date?.value === date?.value && slot && this.slot && isSame(this.slot, slot);
    if (slot && !isLeft) this.slotIndex = this.slots.length;
  }

  private offer(days: Dates[], date: Dates | undefined, slot: Slots | undefined): void {
    for (const day of days) day.slots &&= day.slots.filter(this.isListed);
    if (this.dropsEmptyDays) days.splice(0, Infinity, ...days.filter((day) => day.slots?.length));
    const at = date ? days.findIndex((day) => day.value === date.value) : -1;
    runInAction(() => {
      this.dates = this.data.availableDates = days;
      this.dateIndex = Math.max(0, at);
      this.slotIndex = at < 0 ? this.freeFrom(0) : this.restored(slot);
    });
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

  /** Its time has come since the days were read. */
  hasPassed(slot = this.slot): boolean {
    return slot !== undefined && this.isOver(this.date?.value, slot);
  }

  /** Why a slot can't be had, if it can't. */
  problemOf(slot = this.slot): string | undefined {
    if (!slot) return this.freeFrom(0) < this.slots.length ? "Please choose a time." : "No time is left on this day. Please choose another.";
    if (this.hasPassed(slot)) return "This time has passed. Please choose another.";
    return isFree(slot) ? undefined : "This slot is already booked.";
  }

  selectDate(day: Dates): void {
    this.dateIndex = this.dates.indexOf(day);
    this.slotIndex = this.freeFrom(0);
  }

  /** Gives why the slot can't be had, if it can't: the choice stays as it was then. */
  selectSlot(slot: Slots): string | undefined {
    if (!isFree(slot)) return this.problemOf(slot);
    this.slotIndex = this.freeFrom(this.slots.indexOf(slot));
    return undefined;
  }

  /** What was chosen before stays chosen, even when it has been booked out since. */
  private restored(chosen: Slots | undefined): number {
    const at = chosen ? this.slots.findIndex((slot) => isSame(slot, chosen)) : -1;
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
