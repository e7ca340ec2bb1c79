/*
 * Paints one picture of a city onto a 2D canvas, in two passes with different coordinates. `paint`
 * fills the background, then sets a transform that turns and scales flat map coordinates, under
 * which `paintGround` lays down the shapes from the bottom up. It then switches to unturned screen
 * pixels counted from the middle of the view, where `write` puts the names on top. Both passes
 * share the canvas state, and the naming methods share `taken`, which has to be empty before
 * `write` fills it in order of importance.
 */
import type { Camera } from "./camera.ts";
import type { City, CityStore, Houses, Label, Line, Streets } from "./city.ts";
import { type Flat, metre } from "./projection.ts";

const colours = {
  land: "#F3F1EC",
  park: "#CDE7C6",
  water: "#A6D4EE",
  house: "#E9E4DA",
  houseEdge: "#DBD4C6",
  street: "#FFFFFF",
  streetEdge: "#E2DDD2",
  highway: "#FFE7A0",
  highwayEdge: "#EBC96B",
  railway: "#B9B5AC",
};

/**
 * Keyed by a place's kind; `place` falls back to grey for a kind without an entry.
 */
const markers: Record<string, string> = {
  food: "#E8710A",
  shop: "#3B78E7",
  health: "#DB4437",
  school: "#7B6A58",
  faith: "#5F7D8C",
  public: "#5F6B7A",
  bank: "#5C6BC0",
  hotel: "#C2185B",
};

/**
 * Edges in screen pixels from the middle of the view, with y growing downwards.
 */
interface Box {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

const font = (size: number, weight = 500) => `${weight} ${size}px "Inter Variable", sans-serif`;

/** Draws one picture of the city as the camera sees it. */
export class Painter {
  private readonly canvas: CanvasRenderingContext2D;
  private readonly camera: Camera;
  private taken: Box[] = [];

  constructor(canvas: CanvasRenderingContext2D, camera: Camera) {
    this.canvas = canvas;
    this.camera = camera;
  }

  paint(store: CityStore, ratio: number): void {
    const { canvas, camera } = this;
    const { zoom, width, height } = camera;
    // The transform of the last paint is still set and would shift the fill. Without it the fill
    // counts in canvas pixels, hence `ratio`.
    canvas.setTransform(1, 0, 0, 1, 0, 0);
    canvas.fillStyle = colours.land;
    canvas.fillRect(0, 0, width * ratio, height * ratio);
    const { city } = store;
    if (!city) return;
    const streets = zoom >= 13.3 ? store.streets(camera) : [];
    const houses = zoom >= 15.8 ? store.houses(camera) : [];

    const [cos, sin] = [Math.cos(camera.bearing) * camera.scale * ratio, Math.sin(camera.bearing) * camera.scale * ratio];
    // The last two numbers bring the camera's own point to the middle: put camera.x and camera.y
    // through the matrix and only half the width and height remain.
    canvas.setTransform(
      cos,
      sin,
      -sin,
      cos,
      (width / 2) * ratio - camera.x * cos + camera.y * sin,
      (height / 2) * ratio - camera.x * sin - camera.y * cos,
    );
    canvas.lineCap = canvas.lineJoin = "round";
    this.paintGround(city, streets, houses);
    canvas.setTransform(ratio, 0, 0, ratio, (width / 2) * ratio, (height / 2) * ratio);
    // Boxes of the last picture would otherwise keep names out of this one.
    this.taken = [];
    this.write(city, streets, houses);
  }

  /** A line of so many metres, never thinner on the screen than so many pixels. */
  private stroke(path: Path2D, colour: string, metres: number, pixels: number, more = 0): void {
    this.canvas.strokeStyle = colour;
    // The transform scales line widths too, so screen pixels are divided by the scale. A 7 m
    // street is about 3.2 flat pixels wide: at scale 1 that beats a minimum of 2, at scale 0.5 it
    // would show as 1.6 and the minimum wins.
    this.canvas.lineWidth = Math.max(metres * metre, pixels / this.camera.scale) + more / this.camera.scale;
    this.canvas.stroke(path);
  }

  /**
   * What is drawn later covers what came before, so the order of these steps decides what lies on
   * top: waters run over parks, roads over waters, highways over all.
   */
  private paintGround(city: City, streets: Streets[], houses: Houses[]): void {
    const { canvas } = this;
    const { zoom } = this.camera;
    for (const { path } of houses) {
      canvas.fillStyle = colours.house;
      canvas.fill(path);
      if (zoom > 16.5) this.stroke(path, colours.houseEdge, 0, 0.8);
    }
    const thin = zoom < 15 ? 1 : 2;
    // All edges come before all surfaces; drawn street by street, the edge of one would cut across
    // the surface of another where they meet.
    if (zoom > 14.5) for (const { path } of streets) this.stroke(path, colours.streetEdge, 7, thin, 1.5);
    for (const { path } of streets) this.stroke(path, colours.street, 7, thin);
    canvas.fillStyle = colours.park;
    canvas.fill(city.parks);
    for (const { path, width } of city.waters) this.stroke(path, colours.water, width, 1.2);
    if (zoom > 11.5) {
      if (zoom > 12.5) this.stroke(city.roads, colours.streetEdge, 14, zoom < 14 ? 2 : 4, 2);
      this.stroke(city.roads, colours.street, 14, zoom < 14 ? 1.5 : 4);
    }
    if (zoom > 12) {
      this.stroke(city.railway, colours.railway, 3, 1.6);
      canvas.setLineDash([12 / this.camera.scale, 12 / this.camera.scale]);
      this.stroke(city.railway, "#FFFFFF", 1.5, 0.8);
      // Dashes stay set on the canvas: without this the highways, and later the halos of names,
      // would be dashed as well.
      canvas.setLineDash([]);
    }
    this.stroke(city.highways, colours.highwayEdge, 24, zoom < 12 ? 1.5 : 4, 2);
    this.stroke(city.highways, colours.highway, 24, zoom < 12 ? 1.5 : 4);
  }

  /** The important names first: a later one that would touch them is left out. */
  private write(city: City, streets: Streets[], houses: Houses[]): void {
    const { zoom } = this.camera;
    const of = (kind: string) => city.labels.filter((label) => label.kind === kind);
    if (zoom < 11.5) for (const label of of("city")) this.name(label, font(17, 650), "#2F3337");
    if (zoom < 12) for (const label of of("town")) this.name(label, font(12), "#4B5157");
    if (zoom >= 11.8 && zoom < 16.6) {
      // Grows by 1.4 pixels with each zoom level: 10.5 at zoom 11.8, 13.3 at 13.8, and no more
      // than 15.
      const size = Math.min(15, 10.5 + (zoom - 11.8) * 1.4);
      for (const label of of("quarter")) this.name(label, font(size, 600), "#51585F");
    }
    if (zoom >= 14.3) for (const label of of("park")) this.name(label, font(11), "#3C7A3E");
    if (zoom >= 13) for (const line of city.names.highways) this.along(line, font(11, 550), "#7A5A10");
    if (zoom >= 13.5) for (const line of city.names.waters) this.along(line, font(11), "#3F7FA3");
    if (zoom >= 15) {
      for (const { places } of streets) for (const place of places) this.place(place);
      for (const line of city.names.roads) this.along(line, font(10.5), "#6F757B");
    }
    if (zoom >= 15.8) for (const { lines } of streets) for (const line of lines) this.along(line, font(10), "#84898E");
    if (zoom >= 17.4) for (const { numbers } of houses) for (const house of numbers) this.name(house, font(9.5), "#A39A88", false);
  }

  /**
   * Takes a point counted from the middle of the view. The margin keeps names whose middle is just
   * outside but whose letters may reach in.
   */
  private isSeen({ x, y }: Flat, margin = 60): boolean {
    return Math.abs(x) < this.camera.width / 2 + margin && Math.abs(y) < this.camera.height / 2 + margin;
  }

  /**
   * Claims the box only when it is free, so a true answer obliges the caller to draw there. Boxes
   * that merely share an edge don't touch.
   */
  private take(box: Box): boolean {
    const touches = this.taken.some(
      (other) => box.left < other.right && box.right > other.left && box.top < other.bottom && box.bottom > other.top,
    );
    if (!touches) this.taken.push(box);
    return !touches;
  }

  private text(text: string, x: number, y: number, colour: string, hasHalo = true): void {
    const { canvas } = this;
    // The halo goes first, as its inner half would otherwise cover the letters.
    if (hasHalo) {
      canvas.strokeStyle = "rgb(255 255 255 / 90%)";
      canvas.lineWidth = 3;
      canvas.strokeText(text, x, y);
    }
    canvas.fillStyle = colour;
    canvas.fillText(text, x, y);
  }

  private name(label: Label, type: string, colour: string, hasHalo = true): void {
    const at = this.camera.toScreen(label);
    if (!this.isSeen(at)) return;
    const { canvas } = this;
    canvas.font = type;
    canvas.textAlign = "center";
    canvas.textBaseline = "middle";
    // Measuring uses the font set on the canvas, so the font has to be set before.
    const half = canvas.measureText(label.name).width / 2 + 4;
    if (this.take({ left: at.x - half, right: at.x + half, top: at.y - 9, bottom: at.y + 9 })) {
      this.text(label.name, at.x, at.y, colour, hasHalo);
    }
  }

  private place({ name, kind, ...spot }: Label): void {
    const at = this.camera.toScreen(spot);
    if (!this.isSeen(at, 20)) return;
    const { canvas } = this;
    const colour = markers[kind] ?? "#5F6B7A";
    canvas.font = font(10.5, 550);
    canvas.textAlign = "left";
    canvas.textBaseline = "middle";
    const width = canvas.measureText(name).width;
    if (!this.take({ left: at.x - 8, right: at.x + width + 12, top: at.y - 9, bottom: at.y + 9 })) return;
    canvas.beginPath();
    canvas.arc(at.x, at.y, 5, 0, 2 * Math.PI);
    canvas.fillStyle = colour;
    canvas.fill();
    canvas.strokeStyle = "#FFFFFF";
    canvas.lineWidth = 1.5;
    canvas.stroke();
    this.text(name, at.x + 9, at.y, colour);
  }

  /** Writes a name along its line, again and again, wherever the line is straight enough. */
  private along({ name, points }: Line, type: string, colour: string): void {
    if (!name) return;
    const seen = points.map((point) => this.camera.toScreen(point));
    if (!seen.some((point) => this.isSeen(point))) return;
    const { canvas } = this;
    canvas.font = type;
    canvas.textAlign = "center";
    canvas.textBaseline = "middle";
    const half = canvas.measureText(name).width / 2 + 6;
    // Holds, for each point, the distance in pixels from the line's start.
    const lengths = [0];
    for (let at = 1; at < seen.length; at++) {
      lengths.push(lengths[at - 1]! + Math.hypot(seen[at]!.x - seen[at - 1]!.x, seen[at]!.y - seen[at - 1]!.y));
    }
    const total = lengths.at(-1)!;
    if (total < half * 2) return;
    // Halving the gaps with each zoom keeps a name in its place while the map grows.
    const count = 2 ** Math.max(0, Math.floor(Math.log2(total / 260)));
    let segment = 1;
    // Finds the point at a distance along the line. `segment` stays where the last call left it
    // and walks either way from there. Two equal points give a length of 0, and `|| 1` then avoids
    // dividing by it.
    const spotAt = (length: number): Flat => {
      while (segment < seen.length - 1 && lengths[segment]! < length) segment++;
      while (segment > 1 && lengths[segment - 1]! > length) segment--;
      const [from, to] = [seen[segment - 1]!, seen[segment]!];
      const share = (length - lengths[segment - 1]!) / (lengths[segment]! - lengths[segment - 1]! || 1);
      return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
    };
    for (let index = 0; index < count; index++) {
      const middle = ((index + 0.5) / count) * total;
      const at = spotAt(middle);
      if (!this.isSeen(at, 0) || middle < half || middle > total - half) continue;
      const [from, to] = [spotAt(middle - half), spotAt(middle + half)];
      const [right, down] = [to.x - from.x, to.y - from.y];
      // The straight way between the name's ends must be at least 97% of the way along the line:
      // 97 pixels for a `half` of 50. Sharper bends are skipped.
      if (Math.hypot(right, down) < half * 1.94) continue;
      const [wide, high] = [Math.abs(right) / 2 + 5, Math.abs(down) / 2 + 5];
      if (!this.take({ left: at.x - wide, right: at.x + wide, top: at.y - high, bottom: at.y + high })) continue;
      canvas.save();
      canvas.translate(at.x, at.y);
      // The arctangent stays within a quarter turn either way, so a name is never upside down,
      // even on a line that runs leftwards. Vertical lines get the same angle in both directions.
      canvas.rotate(Math.atan(right === 0 ? Infinity : down / right));
      this.text(name, 0, 0, colour);
      canvas.restore();
    }
  }
}
