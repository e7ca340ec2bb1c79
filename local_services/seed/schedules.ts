import { momentOf } from "../dhaka.ts";
import type { World } from "../world.ts";

interface Booking {
  category: number;
  /** "yyyy-MM-dd" */
  date: string;
  /** "09:00:00-11:00:00" */
  slot: string;
  partner?: number;
}

const startHours = [9, 11, 13, 15, 17, 19];
const crews = 4;
/** Everybody wants to be served on the weekend: these are taken from the start. Sunday is 0. */
const soldOut = [
  { weekday: 5, hour: 11 },
  { weekday: 5, hour: 15 },
  { weekday: 6, hour: 17 },
];

const two = (part: number) => String(part).padStart(2, "0");
const keyOf = (hour: number) => `${two(hour)}:00:00-${two(hour + 2)}:00:00`;
const twelve = (hour: number) => hour % 12 || 12;
const onTheClock = (hour: number) => `${twelve(hour)} ${hour < 12 ? "AM" : "PM"}`;

/** "09:00:00-11:00:00" as orders show it: "9 AM-11 AM", the start and end of the slot. */
export const spokenSlot = (slot: string) => slot.split("-").map((time) => onTheClock(Number(time.slice(0, 2)))).join("-");

/** The calendar of every category: so many crews for each slot of a day. */
class Schedules {
  private readonly bookings: Booking[] = [];
  private readonly world: World;

  constructor(world: World) {
    this.world = world;
  }

  /** The next days with all their slots, those included that are over or taken. */
  days(category: number, count: number, partner?: number) {
    return Array.from({ length: count }, (_, fromToday) => {
      const date = this.world.day(fromToday);
      const slots = startHours.map((hour, at) => ({
        id: at + 1,
        start: onTheClock(hour),
        end: onTheClock(hour + 2),
        created_at: "2023-01-01 00:00:00",
        key: keyOf(hour),
        value: `${twelve(hour)} - ${twelve(hour + 2)} ${hour + 2 < 12 ? "AM" : "PM"}`,
        is_valid: this.isAhead(date, hour) ? 1 : 0,
        is_available: this.isFree({ category, date, slot: keyOf(hour), partner }) ? 1 : 0,
      }));
      return { value: date, slots };
    });
  }

  /** Takes a crew for a slot; false when it is over, taken or none of ours. */
  book(booking: Booking): boolean {
    const hour = startHours.find((start) => keyOf(start) === booking.slot);
    if (hour === undefined || !this.isAhead(booking.date, hour) || !this.isFree(booking)) return false;
    this.bookings.push(booking);
    return true;
  }

  release({ category, date, slot }: Booking): void {
    const at = this.bookings.findIndex((one) => one.category === category && one.date === date && one.slot === slot);
    if (at >= 0) this.bookings.splice(at, 1);
  }

  private isAhead(date: string, hour: number): boolean {
    return momentOf(`${date}T${two(hour)}:00:00`) > this.world.now();
  }

  private isFree({ category, date, slot, partner }: Booking): boolean {
    const weekday = new Date(date).getUTCDay();
    if (soldOut.some((one) => one.weekday === weekday && keyOf(one.hour) === slot)) return false;
    const taken = this.bookings.filter((one) => one.date === date && one.slot === slot);
    if (partner !== undefined && taken.some((one) => one.partner === partner)) return false;
    return taken.filter((one) => one.category === category).length < crews;
  }
}

/** `world.part(schedules)` */
export const schedules = (world: World) => new Schedules(world);
