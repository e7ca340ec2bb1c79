/*
 * Turns what the map server sends into paths and labels on the camera's flat plane, ready to be
 * drawn. The city as a whole is fetched once; streets and houses come in tiles, and asking for
 * those in view hands back what is there and starts fetching what isn't. An arrival calls
 * `onArrival`, so that its owner can draw again and find the new piece. Since requests are
 * remembered by path, the same question can be put on every frame.
 */
import type { Camera } from "./camera.ts";
import { cornerOf, type Flat, flatten, tileOf, tileSpan } from "./projection.ts";

type Point = [number, number];

interface CityReply {
  waters: { name: string; width: number; line: Point[] }[];
  parks: { name: string; ring: Point[] }[];
  highways: { name: string; line: Point[] }[];
  roads: { name: string; line: Point[] }[];
  railway: Point[];
  labels: { name: string; kind: string; at: Point }[];
}

export interface Line {
  name: string;
  points: Flat[];
}

export interface Label extends Flat {
  name: string;
  kind: string;
}

export interface City {
  waters: { path: Path2D; width: number }[];
  parks: Path2D;
  highways: Path2D;
  roads: Path2D;
  railway: Path2D;
  names: { waters: Line[]; highways: Line[]; roads: Line[] };
  labels: Label[];
}

export interface Streets {
  path: Path2D;
  lines: Line[];
  places: Label[];
}

export interface Houses {
  path: Path2D;
  numbers: Label[];
}

/**
 * Joins the lines in one path, so that a single stroke or fill draws them together. Each line
 * needs at least one point, as the first is read without a check.
 */
function pathOf(lines: Flat[][], close = false): Path2D {
  const path = new Path2D();
  for (const line of lines) {
    path.moveTo(line[0]!.x, line[0]!.y);
    for (const { x, y } of line) path.lineTo(x, y);
    if (close) path.closePath();
  }
  return path;
}

/** Fetches what the camera sees of the city, once, and keeps it. */
export class CityStore {
  city: City | undefined;
  private readonly url: string;
  private readonly onArrival: () => void;
  /**
   * No entry means not asked for, or failed; an undefined one means on its way. The reply for the
   * whole city goes to `city` instead, and its entry here stays undefined.
   */
  private readonly tiles = new Map<string, unknown>();

  constructor(url: string, onArrival: () => void) {
    this.url = url;
    this.onArrival = onArrival;
  }

  load(): void {
    void this.fetched("", (reply: CityReply) => (this.city = readCity(reply)));
  }

  streets(camera: Camera): Streets[] {
    return this.seen(camera, "streets", readStreets);
  }

  houses(camera: Camera): Houses[] {
    return this.seen(camera, "houses", readHouses);
  }

  private seen<R, T>(camera: Camera, layer: string, read: (reply: R, corner: Flat) => T): T[] {
    // Half the diagonal reaches the corners however the view is turned: at a scale of 1, 300 by
    // 400 pixels give 250.
    const reach = Math.hypot(camera.width, camera.height) / 2 / camera.scale;
    const [wide, high] = camera.bearing ? [reach, reach] : [camera.width / 2 / camera.scale, camera.height / 2 / camera.scale];
    const first = tileOf({ x: camera.x - wide, y: camera.y - high });
    const last = tileOf({ x: camera.x + wide, y: camera.y + high });
    const found: T[] = [];
    for (let column = first.column; column <= last.column; column++) {
      for (let row = first.row; row <= last.row; row++) {
        const path = `/${layer}/${column}/${row}`;
        const tile = this.tiles.get(path);
        if (tile) found.push(tile as T);
        else void this.fetched(path, (reply: R) => void this.tiles.set(path, read(reply, cornerOf(column, row))));
      }
    }
    return found;
  }

  /** One request at a time for each piece; one that failed is asked for again with the next drawing. */
  private async fetched<R>(path: string, read: (reply: R) => void): Promise<void> {
    // `has`, not `get`: an undefined entry is a request under way and must not start another.
    if (this.tiles.has(path)) return;
    this.tiles.set(path, undefined);
    try {
      const reply = await fetch(`${this.url}/map${path}`);
      if (!reply.ok) throw new Error(`status ${reply.status}`);
      // Read before `onArrival`, so that a drawing made then finds the piece. A reply that can't
      // be read counts as failed too.
      read(await reply.json());
      this.onArrival();
    } catch {
      this.tiles.delete(path);
    }
  }
}

function readCity(reply: CityReply): City {
  const flat = (line: Point[]) => line.map(([lat, lng]) => flatten({ lat, lng }));
  const named = (lines: { name: string; line: Point[] }[]): Line[] => lines.map(({ name, line }) => ({ name, points: flat(line) }));
  const names = { waters: named(reply.waters), highways: named(reply.highways), roads: named(reply.roads) };
  const drawn = (lines: Line[]) => pathOf(lines.map(({ points }) => points));
  return {
    waters: names.waters.map((water, at) => ({ path: drawn([water]), width: reply.waters[at]!.width })),
    parks: pathOf(reply.parks.map(({ ring }) => flat(ring)), true),
    highways: drawn(names.highways),
    roads: drawn(names.roads),
    railway: pathOf([flat(reply.railway)]),
    names,
    labels: reply.labels.map(({ name, kind, at: [lat, lng] }) => ({ name, kind, ...flatten({ lat, lng }) })),
  };
}

/**
 * Positions in a tile are counted in 4096ths of its side: 1024 is a quarter of the way from the
 * corner.
 */
const inTile = (corner: Flat, x: number, y: number): Flat => ({
  x: corner.x + (x / 4096) * tileSpan,
  y: corner.y + (y / 4096) * tileSpan,
});

function readStreets(
  reply: { streets: { name: string; line: number[] }[]; places: { name: string; kind: string; at: Point }[] },
  corner: Flat,
): Streets {
  // Coordinates come as x, y, x, y, so a line of 6 numbers gives 3 points.
  const lines = reply.streets.map(({ name, line }) => ({
    name,
    points: Array.from({ length: line.length / 2 }, (_, at) => inTile(corner, line[at * 2]!, line[at * 2 + 1]!)),
  }));
  // Streets without a name are drawn, but left out of `lines`.
  return {
    path: pathOf(lines.map(({ points }) => points)),
    lines: lines.filter(({ name }) => name),
    places: reply.places.map(({ name, kind, at }) => ({ name, kind, ...inTile(corner, ...at) })),
  };
}

function readHouses({ houses }: { houses: number[][] }, corner: Flat): Houses {
  // The first eight numbers of a house are its four corners. The ninth is the number to show,
  // placed midway between the first corner and the third.
  const rings = houses.map((house) => [0, 2, 4, 6].map((at) => inTile(corner, house[at]!, house[at + 1]!)));
  return {
    path: pathOf(rings, true),
    numbers: rings.map(([a, , c], at) => ({ name: String(houses[at]![8]), kind: "house", x: (a!.x + c!.x) / 2, y: (a!.y + c!.y) / 2 })),
  };
}
