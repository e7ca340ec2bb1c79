/*
 * Holds the view of a map as a centre on a flat plane, a zoom and a bearing, and changes them on
 * input and with time. Fingers act on the view at once, while flights, glides and wheel zooms are
 * noted and then carried out by `step`, which the owner calls for each frame on the same clock as
 * the inputs. A press or a new flight ends the movement under way. Targets for the centre are
 * clamped to the limits, and `hasMoved` remembers that a rest is still to be reported.
 */
import type { MapPoint, MapRegion } from "toolkit/map.tsx";
import { type Flat, flatten, flatZoom, unflatten } from "./projection.ts";

interface Finger extends Flat {
  id: number;
}

interface Flight {
  start: number;
  from: Flat & { zoom: number; bearing: number };
  to: Flat & { zoom: number };
  /** How far the camera rises on the way. */
  rise: number;
}

const flightMs = 900;
const glideMs = 325;
const minZoom = 7;
const maxZoom = 19;

/**
 * Where the map is looked at from, and how fingers, wheel and keys move it. Screen points count from the
 * middle of the view. `step` moves it on in time and tells when it has come to rest.
 */
export class Camera {
  x: number;
  y: number;
  zoom: number;
  /** Turned clockwise, in radians. */
  bearing = 0;
  width = 1;
  height = 1;
  isStill = true;

  private readonly corners: { low: Flat; high: Flat };
  private fingers: Finger[] = [];
  /**
   * Where a single finger was in the last 100 ms, from which a throw gets its speed.
   */
  private trail: (Flat & { at: number })[] = [];
  private glide: (Flat & { at: number }) | undefined;
  private flight: Flight | undefined;
  /**
   * `left` is the zoom still to be added, in levels.
   */
  private wheel: (Flat & { left: number }) | undefined;
  private twist = 0;
  private mayTurn = false;
  /** A new map counts as moved: its owner wants to hear where it stands. */
  private hasMoved = true;

  constructor(start: { point: MapPoint; zoom: number }, limits: MapRegion) {
    const { x, y } = flatten(start.point);
    this.x = x;
    this.y = y;
    this.zoom = start.zoom;
    const [northEast, southWest] = [flatten(limits.northEast), flatten(limits.southWest)];
    // The flat y grows southward, so the low corner takes its y from the north.
    this.corners = { low: { x: southWest.x, y: northEast.y }, high: { x: northEast.x, y: southWest.y } };
  }

  get scale(): number {
    return 2 ** (this.zoom - flatZoom);
  }

  get centre(): MapPoint {
    return unflatten(this);
  }

  /**
   * Turns the screen offset back by the bearing and divides by the scale. `toScreen` is the exact
   * reverse, so the two must change together.
   */
  toFlat({ x, y }: Flat): Flat {
    const [cos, sin] = [Math.cos(this.bearing), Math.sin(this.bearing)];
    return { x: this.x + (x * cos + y * sin) / this.scale, y: this.y + (y * cos - x * sin) / this.scale };
  }

  toScreen({ x, y }: Flat): Flat {
    const [cos, sin] = [Math.cos(this.bearing), Math.sin(this.bearing)];
    const [right, down] = [(x - this.x) * this.scale, (y - this.y) * this.scale];
    return { x: right * cos - down * sin, y: right * sin + down * cos };
  }

  flyTo(point: MapPoint, zoom: number, now: number): void {
    const to = { ...this.inLimits(flatten(point)), zoom };
    // Pixels at the lower of the two zooms. A way of 2800 pixels on a view 700 high rises log2(4)
    // = 2 levels; one shorter than the view gives a negative logarithm and so no rise.
    const distance = Math.hypot(to.x - this.x, to.y - this.y) * 2 ** (Math.min(zoom, this.zoom) - flatZoom);
    this.stop();
    const { x, y, bearing } = this;
    this.flight = { start: now, from: { x, y, zoom: this.zoom, bearing }, to, rise: Math.max(0, Math.log2(distance / this.height)) };
    this.wake();
  }

  /** Without a way there, for people who don't like things to move. */
  jumpTo(point: MapPoint, zoom: number): void {
    this.stop();
    Object.assign(this, this.inLimits(flatten(point)), { zoom, bearing: 0 });
    this.wake();
  }

  press(finger: Finger, now: number): void {
    this.stop();
    this.fingers = [...this.fingers.filter(({ id }) => id !== finger.id), finger];
    this.trail = [{ x: finger.x, y: finger.y, at: now }];
    this.twist = 0;
    this.mayTurn = false;
  }

  drag(finger: Finger, now: number): void {
    const before = this.fingers;
    // A hovering mouse sends moves without a press; they end here.
    if (!before.some(({ id }) => id === finger.id)) return;
    this.fingers = before.map((other) => (other.id === finger.id ? finger : other));
    const [a, b] = before;
    const [c, d] = this.fingers;
    if (!a || !c) return;
    if (!b || !d) {
      this.pan(c.x - a.x, c.y - a.y);
      this.trail = [...this.trail.filter(({ at }) => now - at < 100), { x: finger.x, y: finger.y, at: now }];
      return;
    }
    const length = (from: Flat, to: Flat) => Math.max(1, Math.hypot(to.x - from.x, to.y - from.y));
    const angle = (from: Flat, to: Flat) => Math.atan2(to.y - from.y, to.x - from.x);
    const half = (from: Flat, to: Flat): Flat => ({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 });
    const [was, is] = [half(a, b), half(c, d)];
    let turn = angle(c, d) - angle(a, b);
    // Angles jump at half a turn: going from 3.1 to -3.1 gives -6.2, which becomes a turn of about
    // 0.08.
    if (Math.abs(turn) > Math.PI) turn -= Math.sign(turn) * 2 * Math.PI;
    this.twist += turn;
    // Nobody zooms without turning the fingers a little.
    if (Math.abs(this.twist) > 0.25) this.mayTurn = true;
    // The view first follows the middle between the fingers, then zooms and turns about the point
    // now under it.
    this.pan(is.x - was.x, is.y - was.y);
    this.around(is, Math.log2(length(c, d) / length(a, b)), this.mayTurn ? turn : 0);
    this.trail = [];
  }

  release(id: number, now: number): void {
    this.fingers = this.fingers.filter((finger) => finger.id !== id);
    if (this.fingers.length) {
      this.trail = [];
      return;
    }
    if (Math.abs(this.bearing) < 0.12) this.bearing = 0;
    // A finger held still for 100 ms before it lifts leaves no point recent enough, so nothing is
    // thrown.
    const [first, last] = [this.trail.find(({ at }) => now - at < 100), this.trail.at(-1)];
    this.trail = [];
    if (first && last && last.at > first.at) {
      const time = last.at - first.at;
      const speed = { x: (last.x - first.x) / time, y: (last.y - first.y) / time };
      if (Math.hypot(speed.x, speed.y) > 0.08) this.glide = { ...speed, at: now };
    }
    this.isStill = false;
  }

  /** Zooms about a screen point, over the next few frames. */
  zoomAt(point: Flat, by: number): void {
    this.flight = this.glide = undefined;
    // Wheel movements add up while earlier ones are still being worked off, and the newest point
    // is the one held.
    this.wheel = { x: point.x, y: point.y, left: (this.wheel?.left ?? 0) + by };
    this.wake();
  }

  pan(x: number, y: number): void {
    const to = this.toFlat({ x: -x, y: -y });
    Object.assign(this, this.inLimits(to));
    this.wake();
  }

  faceNorth(): void {
    this.bearing = 0;
    this.wake();
  }

  /** Gives true once after each time the camera was moved, when it stands still again. */
  step(now: number): boolean {
    if (this.flight) this.fly(this.flight, now);
    if (this.glide) this.slide(this.glide, now);
    if (this.wheel) {
      // Three tenths of the rest go into each step: of 1 level 0.3, then 0.21. A rest below 0.01
      // goes in whole, or it would never reach zero.
      const part = Math.abs(this.wheel.left) < 0.01 ? this.wheel.left : this.wheel.left * 0.3;
      this.around(this.wheel, part, 0);
      this.wheel = this.wheel.left === part ? undefined : { ...this.wheel, left: this.wheel.left - part };
    }
    this.isStill = !this.flight && !this.glide && !this.wheel;
    // A finger that is down holds back the report, even if it doesn't move.
    if (!this.isStill || this.fingers.length || !this.hasMoved) return false;
    this.hasMoved = false;
    return true;
  }

  private fly({ start, from, to, rise }: Flight, now: number): void {
    const share = Math.min(1, (now - start) / flightMs);
    // Slow at both ends: a quarter of the time covers 0.0625 of the way, three quarters 0.9375.
    const eased = share < 0.5 ? 4 * share ** 3 : 1 - (2 - 2 * share) ** 3 / 2;
    this.x = from.x + (to.x - from.x) * eased;
    this.y = from.y + (to.y - from.y) * eased;
    this.zoom = from.zoom + (to.zoom - from.zoom) * eased - rise * Math.sin(Math.PI * eased);
    this.bearing = from.bearing * (1 - eased);
    if (share === 1) this.flight = undefined;
  }

  private slide(glide: Flat & { at: number }, now: number): void {
    const time = now - glide.at;
    // The speed decays exponentially and the way is its integral over the time passed, so long and
    // short frames lead to the same place. Thrown at 1 pixel per ms, the map runs on for about 318
    // pixels until the speed falls below 0.02.
    const slower = Math.exp(-time / glideMs);
    this.pan(glide.x * glideMs * (1 - slower), glide.y * glideMs * (1 - slower));
    this.glide = { x: glide.x * slower, y: glide.y * slower, at: now };
    if (Math.hypot(this.glide.x, this.glide.y) < 0.02) this.glide = undefined;
  }

  /** Zooms and turns with one screen point held in its place. */
  private around(point: Flat, zoom: number, turn: number): void {
    // The flat point under the screen point is taken before and after the change, and the centre
    // moves by the difference. At the region's edge the clamp wins and the point slips.
    const held = this.toFlat(point);
    this.zoom = Math.min(maxZoom, Math.max(minZoom, this.zoom + zoom));
    this.bearing += turn;
    const now = this.toFlat(point);
    Object.assign(this, this.inLimits({ x: this.x + held.x - now.x, y: this.y + held.y - now.y }));
    this.wake();
  }

  private inLimits({ x, y }: Flat): Flat {
    const { low, high } = this.corners;
    return { x: Math.min(high.x, Math.max(low.x, x)), y: Math.min(high.y, Math.max(low.y, y)) };
  }

  private stop(): void {
    this.flight = this.glide = this.wheel = undefined;
  }

  private wake(): void {
    this.isStill = false;
    this.hasMoved = true;
  }
}
