/*
 * Works out a whole city by arithmetic, so that addresses, search results, the wide map and the
 * tiles of streets and houses agree with each other. Latitude and longitude pass through onPlan to
 * flat metres and through toGrid into a quarter's own grid; fromGrid and onEarth lead back.
 * Quarters, barriers and parks are computed once on loading, while the list of places and the wide
 * map are kept from their first use. Choices that look random come from chance, seeded with names
 * and indexes, so an unchanged plan gives the same city on every run.
 */
import {
  countryRivers,
  countryRoads,
  highways,
  type LocationId,
  locations,
  names,
  parks,
  type PlaceKind,
  placeKinds,
  type Point,
  type Quarter,
  quarters,
  railway,
  towns,
  waters,
} from "./city_plan.ts";

/**
 * The city is planned on flat ground in metres: each quarter is the land nearer to its centre than to any
 * other, with a grid of streets of its own. A gentle bend of the whole plan then makes it look grown. Since
 * the bend can be undone, every point knows its house, its road and its quarter.
 */
interface Spot {
  x: number;
  y: number;
}

/**
 * The plan's zero point, and the metres in one degree each way. One fixed pair serves the whole
 * map, which keeps onEarth and onPlan exact opposites apart from the bend.
 */
const origin = { lat: 23.8, lng: 90.4 };
const metres = { lat: 110_750, lng: 101_900 };
const edge = { west: -9500, east: 9500, south: -13_500, north: 13_500 };

const bend = ({ x, y }: Spot): Spot => ({
  x: 34 * Math.sin(y / 310 + 1) + 22 * Math.sin((x + y) / 190) + 60 * Math.sin(y / 1300),
  y: 30 * Math.sin(x / 290 + 2) + 18 * Math.sin((x - y) / 170) + 60 * Math.sin(x / 1500),
});

function onEarth(spot: Spot): Point {
  const moved = bend(spot);
  return [origin.lat + (spot.y + moved.y) / metres.lat, origin.lng + (spot.x + moved.x) / metres.lng];
}

/**
 * Solves seen = spot + bend(spot) by repeated guessing. The bend changes by less than 0.4 m for
 * each metre moved, so each round leaves under 0.4 of the error: at most 116 m at first, a few
 * millimetres after twelve rounds. A much steeper bend would no longer settle.
 */
function onPlan([lat, lng]: Point): Spot {
  const seen = { x: (lng - origin.lng) * metres.lng, y: (lat - origin.lat) * metres.lat };
  let spot = seen;
  for (let round = 0; round < 12; round++) {
    const moved = bend(spot);
    spot = { x: seen.x - moved.x, y: seen.y - moved.y };
  }
  return spot;
}

/** Always the same number from 0 to 1 for the same texts and numbers. */
function chance(...seeds: (string | number)[]): number {
  // The seeds are joined with a bar, so 1 and 23 differ from 12 and 3. The result can be 0 but
  // never 1, so multiplying by a list's length and rounding down always gives a valid index.
  let hash = 2_166_136_261;
  for (const letter of seeds.join("|")) hash = Math.imul(hash ^ letter.charCodeAt(0), 16_777_619);
  hash = Math.imul(hash ^ (hash >>> 15), 2_246_822_519);
  hash = Math.imul(hash ^ (hash >>> 13), 3_266_489_917);
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32;
}

/**
 * Metres, except crossGap, which counts plots: planned cross streets stand 9 * 24 = 216 m apart.
 * Open ground has zeros, so code that divides by these sizes must turn it away first.
 */
const fabrics = {
  planned: { rowGap: 76, roadWidth: 13, plot: 24, crossGap: 9 },
  dense: { rowGap: 50, roadWidth: 8, plot: 14, crossGap: 8 },
  open: { rowGap: 0, roadWidth: 0, plot: 0, crossGap: 0 },
};

interface Ground extends Quarter {
  centre: Spot;
  /** Corners, and which quarter lies beyond the side that starts there. */
  corners: (Spot & { beyond: number })[];
  /**
   * In radians, anticlockwise from the plan's axes to the quarter's roads.
   */
  angle: number;
  size: (typeof fabrics)["planned"];
  /** The lowest row and plot, where the numbers begin. */
  first: { row: number; plot: number };
}

/** The land around each centre: the whole map, cut along the middle to every other centre. */
function cornersOf(index: number, centres: Spot[]): Ground["corners"] {
  const { west, east, south, north } = edge;
  let corners: Ground["corners"] = [
    { x: west, y: south, beyond: -1 },
    { x: east, y: south, beyond: -1 },
    { x: east, y: north, beyond: -1 },
    { x: west, y: north, beyond: -1 },
  ];
  // Starts from the whole map and cuts it once for each other centre, keeping the near side. What
  // remains is convex, which stretch relies on.
  const me = centres[index]!;
  for (const [other, { x, y }] of centres.entries()) {
    if (other === index) continue;
    // Positive when the spot is nearer to the other centre. With centres at (0, 0) and (100, 0), x
    // = 70 gives (70 - 50) * 100 = 2000, and x = 30 gives -2000.
    const outside = (spot: Spot) => (spot.x - (me.x + x) / 2) * (x - me.x) + (spot.y - (me.y + y) / 2) * (y - me.y);
    const kept: Ground["corners"] = [];
    for (const [at, from] of corners.entries()) {
      const to = corners[(at + 1) % corners.length]!;
      const [before, after] = [outside(from), outside(to)];
      if (before <= 0) kept.push(from);
      if (before <= 0 === after <= 0) continue;
      // The two values differ in sign here, so the divisor can't be zero. With 2000 and -2000 the
      // cut falls at 0.5, halfway along the side.
      const share = before / (before - after);
      const cut = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
      // Leaving the kept land, the next side runs along the new cut, so the other quarter lies
      // beyond it. Coming back in, the rest of the old side follows and keeps its old neighbour.
      kept.push({ ...cut, beyond: before <= 0 ? other : from.beyond });
    }
    corners = kept;
  }
  return corners;
}

const turned = ({ x, y }: Spot, angle: number): Spot => ({
  x: x * Math.cos(angle) - y * Math.sin(angle),
  y: x * Math.sin(angle) + y * Math.cos(angle),
});
/** From the plan to a quarter's own grid, along its roads and across them, and back. */
const toGrid = (ground: Ground, { x, y }: Spot) =>
  turned({ x: x - ground.centre.x, y: y - ground.centre.y }, -ground.angle);
/**
 * Turns first and moves afterwards, the reverse of toGrid; in the other order the quarter would
 * swing around the plan's origin.
 */
const fromGrid = (ground: Ground, spot: Spot): Spot => {
  const { x, y } = turned(spot, ground.angle);
  return { x: x + ground.centre.x, y: y + ground.centre.y };
};

/**
 * Centres are unbent before any distance is measured, so the borders are straight on the plan and
 * groundAt agrees with cornersOf.
 */
const centres = quarters.map((quarter) => onPlan(quarter.at));
/**
 * Keeps the order of quarters: an index here is also the one in centres, in beyond and in the ids
 * of places.
 */
const grounds: Ground[] = quarters.map((quarter, index) => {
  const ground: Ground = {
    ...quarter,
    centre: centres[index]!,
    corners: cornersOf(index, centres),
    angle: (chance(quarter.name) - 0.5) * (quarter.fabric === "planned" ? 0.5 : 1.1),
    size: fabrics[quarter.fabric],
    first: { row: 0, plot: 0 },
  };
  // The first row and plot can be set only now, because toGrid needs the finished centre and
  // angle.
  const grid = ground.corners.map((corner) => toGrid(ground, corner));
  // Rounded up to the first road that touches the land, while plots are rounded down to the one
  // holding the leftmost corner. With planned sizes, -1000 gives row -13 (from -13.2) and plot -42
  // (from -41.7).
  ground.first.row = Math.ceil(Math.min(...grid.map(({ y }) => y)) / ground.size.rowGap);
  ground.first.plot = Math.floor(Math.min(...grid.map(({ x }) => x)) / ground.size.plot);
  return ground;
});

/**
 * Knows nothing of the map's edge: a spot far outside still gets its nearest quarter, so addressAt
 * asks isInCity first. On a tie the earlier quarter wins.
 */
function groundAt(spot: Spot): Ground {
  let best = 0;
  let nearest = Infinity;
  for (const [index, { x, y }] of centres.entries()) {
    const distance = (x - spot.x) ** 2 + (y - spot.y) ** 2;
    if (distance < nearest) [best, nearest] = [index, distance];
  }
  return grounds[best]!;
}

const isInCity = ({ x, y }: Spot) => x > edge.west && x < edge.east && y > edge.south && y < edge.north;

/** Where a road of a quarter runs, from and to along it. */
function stretch(ground: Ground, y: number): [number, number] | undefined {
  // A line across convex land crosses two sides or none. Comparing both ends with a strict sign
  // counts a corner lying exactly on the line once, and leaves out level sides, whose height
  // difference of zero would be divided by.
  const crossings: number[] = [];
  const grid = ground.corners.map((corner) => toGrid(ground, corner));
  for (const [at, from] of grid.entries()) {
    const to = grid[(at + 1) % grid.length]!;
    if (from.y > y !== to.y > y) crossings.push(from.x + ((y - from.y) / (to.y - from.y)) * (to.x - from.x));
  }
  return crossings.length === 2 ? [Math.min(...crossings), Math.max(...crossings)] : undefined;
}

/** Cross streets stand in bands of three rows, each band a little aside from the next. */
const crossing = ({ name, size }: Ground, row: number, index: number) => {
  // Rounding down keeps bands whole below zero too: rows -3 to -1 are band -1. The shift is a
  // whole number of plots, so a cross street runs exactly between two plots. For planned ground
  // with a chance of 0.5, index 2 stands at (18 + 4) * 24 = 528 m.
  const band = Math.floor(row / 3);
  return (index * size.crossGap + Math.floor(chance(name, band) * size.crossGap)) * size.plot;
};

/**
 * Parts that don't exist are empty texts: no house in a town, neither house nor road on open
 * ground.
 */
export interface Address {
  address: string;
  house_no: string;
  road_no: string;
  area: string;
  location: LocationId | null;
}

/** What a postman would write. Nothing far from the city, except in the towns. */
export function addressAt(lat: number, lng: number): Address | undefined {
  const spot = onPlan([lat, lng]);
  if (!isInCity(spot)) {
    // Distance in plain degrees, roughly 9 km northwards. The first town in the list within reach
    // is taken, not the nearest.
    const town = towns.find(({ at }) => Math.hypot(at[0] - lat, at[1] - lng) < 0.08);
    return town && { address: `Station Road, ${town.name}`, house_no: "", road_no: "Station Road", area: town.name, location: null };
  }
  const ground = groundAt(spot);
  const { name, postcode, location, size } = ground;
  if (ground.fabric === "open") return { address: `${name}, Dhaka ${postcode}`, house_no: "", road_no: "", area: name, location };
  const { x, y } = toGrid(ground, spot);
  // The nearest road wins, so a road owns the houses on both its sides. On planned ground y = 100
  // gives 100 / 76 = 1.3, which is row 1.
  const row = Math.round(y / size.rowGap);
  // Odd numbers above the road, even ones below, two for each plot. With x = 60 and first plot
  // -42, the plot is 2 and the number (2 + 42) * 2 + 1 = 89 above the road. houseTile must count
  // the same way.
  const house_no = String((Math.floor(x / size.plot) - ground.first.plot) * 2 + (y > row * size.rowGap ? 1 : 2));
  // Land more than half a gap below the first road rounds to the row before it and would be Road
  // 0; it is counted to Road 1.
  const road_no = String(Math.max(1, row - ground.first.row + 1));
  return { address: `House ${house_no}, Road ${road_no}, ${name}, Dhaka ${postcode}`, house_no, road_no, area: name, location };
}

/**
 * None also where there is an address but no location, as in the towns.
 */
export const locationAt = (lat: number, lng: number): { id: LocationId; name: string } | undefined => {
  const id = addressAt(lat, lng)?.location;
  return id ? { id, name: locations[id] } : undefined;
};

// What keeps houses away.

function distanceToLine(spot: Spot, line: Spot[]): number {
  let nearest = Infinity;
  for (let at = 1; at < line.length; at++) {
    const [from, to] = [line[at - 1]!, line[at]!];
    const along = { x: to.x - from.x, y: to.y - from.y };
    // How far along the piece the nearest point lies; the next line holds it between the two ends.
    // From (0, 0) to (10, 0), the spot (13, 4) gives 1.3, held to 1, and so a distance of 5.
    const share = ((spot.x - from.x) * along.x + (spot.y - from.y) * along.y) / (along.x ** 2 + along.y ** 2);
    const part = Math.min(1, Math.max(0, share));
    nearest = Math.min(nearest, Math.hypot(spot.x - from.x - along.x * part, spot.y - from.y - along.y * part));
  }
  return nearest;
}

/** Lines drawn on the earth, with their corners rounded. */
function smooth(line: readonly Point[]): Point[] {
  let points = [...line];
  // Each round replaces every inner corner by two points, a quarter of the way along its sides,
  // and keeps both ends. The number of points doubles, so 3 become 12 after two rounds.
  for (let round = 0; round < 2; round++) {
    const cut: Point[] = [points[0]!];
    for (let at = 1; at < points.length; at++) {
      const [a, b] = [points[at - 1]!, points[at]!];
      const between = (share: number): Point => [a[0] + (b[0] - a[0]) * share, a[1] + (b[1] - a[1]) * share];
      cut.push(between(0.25), between(0.75));
    }
    points = [...cut, points.at(-1)!];
  }
  return points;
}

/**
 * Smoothed on the earth exactly as cityMap does, so houses keep away from the same banks that are
 * drawn.
 */
const wet = waters.map(({ width, line }) => ({ half: width / 2, line: smooth(line).map(onPlan) }));
/**
 * The distance is measured from the middle line to the middle of a house, so it must also cover
 * half of the house.
 */
const barriers = [
  ...wet.map(({ half, line }) => ({ line, away: half + 14 })),
  ...highways.map(({ line }) => ({ line: smooth(line).map(onPlan), away: 30 })),
  { line: smooth(railway).map(onPlan), away: 16 },
].map((barrier) => {
  // The box around each line lets isFree dismiss distant barriers without measuring every piece of
  // them.
  const [xs, ys] = [barrier.line.map(({ x }) => x), barrier.line.map(({ y }) => y)];
  return { ...barrier, box: [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)] as const };
});
/**
 * A park's size reaches from its middle to its side, as in oval, so these are half widths and half
 * heights.
 */
const greens = parks.map(({ at, size }) => ({ ...onPlan(at), width: size[0], height: size[1] }));

const isWet = (spot: Spot) => wet.some(({ half, line }) => distanceToLine(spot, line) < half);

function isFree(ground: Ground, spot: Spot): boolean {
  // Leaves room for the border roads, which run along these sides.
  if (ground.corners.some((from, at) => distanceToLine(spot, [from, ground.corners[(at + 1) % ground.corners.length]!]) < 19)) return false;
  if (greens.some(({ x, y, width, height }) => Math.abs(x - spot.x) < width + 12 && Math.abs(y - spot.y) < height + 12)) return false;
  return !barriers.some(
    ({ line, away, box: [west, east, south, north] }) =>
      spot.x > west - away && spot.x < east + away && spot.y > south - away && spot.y < north + away && distanceToLine(spot, line) < away,
  );
}

// Places with a name.

export interface Place {
  /**
   * A letter for the sort, then indexes: q quarter, g park, t town, p business, r road. Reordering
   * the plan gives the same id to another place.
   */
  id: string;
  name: string;
  kind: PlaceKind;
  at: Point;
  /** The second line of a search result. */
  where: string;
  address: string;
}

/**
 * Repeated kinds are likelier: food has three chances in eleven, a bank one.
 */
const usualKinds = ["food", "food", "food", "shop", "shop", "health", "school", "faith", "public", "bank", "hotel"] as const;

function businessesOf(ground: Ground, index: number): Place[] {
  if (ground.fabric === "open") return [];
  const found: Place[] = [];
  const { size } = ground;
  // At most 60 tries for 14 businesses, so a crowded quarter may get fewer. A failed try still
  // uses up its number, which leaves gaps in the ids but keeps each draw independent of the
  // others.
  for (let at = 0; at < 60 && found.length < 14; at++) {
    const pick = <T>(list: readonly T[], of: string) => list[Math.floor(chance(ground.name, at, of) * list.length)]!;
    const kind = pick(usualKinds, "kind");
    const name = pick(placeKinds[kind], "form").replace("@", ground.name).replace("*", pick(names, "name"));
    const row = Math.round((chance(ground.name, at, "row") - 0.5) * 16);
    const plot = Math.round((chance(ground.name, at, "plot") - 0.5) * 40);
    // The middle of a plot, a quarter of the gap above its road (19 m on planned ground), so that
    // addressAt rounds back to the same road.
    const spot = fromGrid(ground, { x: (plot + 0.5) * size.plot, y: row * size.rowGap + size.rowGap / 4 });
    if (groundAt(spot) !== ground || !isFree(ground, spot) || found.some((other) => other.name === name)) continue;
    const point = onEarth(spot);
    const { address, road_no } = addressAt(...point)!;
    found.push({ id: `p${index}-${at}`, name, kind, at: point, where: `Road ${road_no}, ${ground.name}, Dhaka`, address: `${name}, ${address}` });
  }
  return found;
}

/**
 * Filled on first use and then shared by all callers, so neither the list nor its places may be
 * changed.
 */
let allPlaces: Place[] | undefined;
export function places(): Place[] {
  return (allPlaces ??= [
    ...quarters.map(({ name, at }, index): Place => ({ id: `q${index}`, name, kind: "quarter", at, where: "Dhaka", address: `${name}, Dhaka` })),
    ...parks.map(({ name, at }, index): Place => {
      // A park must lie in the city or near a town, because without an address this throws.
      const area = addressAt(...at)!.area;
      return { id: `g${index}`, name, kind: "park", at, where: `${area}, Dhaka`, address: `${name}, ${area}, Dhaka` };
    }),
    ...towns.map(({ name, at }, index): Place => ({ id: `t${index}`, name, kind: "town", at, where: "Bangladesh", address: `${name}, Bangladesh` })),
    ...grounds.flatMap(businessesOf),
  ]);
}

/** "Road 11, Banani" in any order and spelling of case. */
function roadOf(words: string[]): Place[] {
  // From "banani road 11" come the number 11 and the rest "banani". A missing or zero number finds
  // nothing, and so does a road without a quarter, since it would match everywhere.
  const at = words.indexOf("road");
  const number = Number(words[at + 1]);
  if (at < 0 || !number) return [];
  const rest = words.filter((_, index) => index !== at && index !== at + 1);
  return grounds
    .filter(({ name, fabric }) => fabric !== "open" && rest.length && rest.every((word) => name.toLowerCase().includes(word)))
    .flatMap((ground) => roadPlace(ground, number) ?? []);
}

function roadPlace(ground: Ground, number: number): Place | undefined {
  // The reverse of the road number in addressAt: number 1 is the first row. A number past the last
  // road crosses no side and gives nothing; on open ground y isn't a number, with the same result.
  const y = (ground.first.row + number - 1) * ground.size.rowGap;
  const run = stretch(ground, y);
  if (!run) return undefined;
  const name = `Road ${number}`;
  const at = onEarth(fromGrid(ground, { x: (run[0] + run[1]) / 2, y }));
  const address = `${name}, ${ground.name}, Dhaka ${ground.postcode}`;
  return { id: `r${grounds.indexOf(ground)}-${number}`, name, kind: "road", at, where: `${ground.name}, Dhaka`, address };
}

export function findPlaces(text: string): Place[] {
  const words = text.toLowerCase().split(/[\s,]+/).filter(Boolean);
  if (!words.length) return [];
  const rated = places().flatMap((place) => {
    const name = place.name.toLowerCase();
    // The leading space makes a word match only where a word begins: "ban" finds Banani, "nani"
    // doesn't.
    const all = ` ${name} ${place.where.toLowerCase()}`;
    if (!words.every((word) => all.includes(` ${word}`))) return [];
    // From 0, the best, to 3: a name starting with the first word counts most, then being a
    // quarter or a town.
    const rank = (name.startsWith(words[0]!) ? 0 : 2) + (place.kind === "quarter" || place.kind === "town" ? 0 : 1);
    return [{ place, rank }];
  });
  // Sorting keeps the order of equals, so within a rank the order of places() decides.
  rated.sort((a, b) => a.rank - b.rank);
  return [...roadOf(words), ...rated.map(({ place }) => place)].slice(0, 6);
}

export function placeById(id: string): Place | undefined {
  // Roads aren't in places(), so they are made again from the quarter and number in their id.
  const [, ground, number] = /^r(\d+)-(\d+)$/.exec(id) ?? [];
  if (number && grounds[Number(ground)]) return roadPlace(grounds[Number(ground)]!, Number(number));
  return places().find((place) => place.id === id);
}

// The map.

const short = ([lat, lng]: Point): Point => [Number(lat.toFixed(5)), Number(lng.toFixed(5))];

/** A straight line of the plan, with enough points to bend. */
function between(from: Spot, to: Spot, step: number): Spot[] {
  // At least one step, so both ends are always there. For 100 m in steps of 45 it takes 3 steps
  // and gives 4 points.
  const count = Math.max(1, Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / step));
  return Array.from({ length: count + 1 }, (_, at) => ({
    x: from.x + ((to.x - from.x) * at) / count,
    y: from.y + ((to.y - from.y) * at) / count,
  }));
}

function oval({ at, size }: (typeof parks)[number]): Point[] {
  const { x, y } = onPlan(at);
  // Rounder than a box, squarer than an egg.
  const side = (part: number, half: number) => Math.sign(part) * Math.abs(part) ** 0.45 * half;
  // The ring isn't closed by repeating its first point. At 45 degrees a point reaches 0.86 of the
  // half width, where a plain oval would reach 0.71.
  return Array.from({ length: 28 }, (_, step) => {
    const angle = (step / 28) * 2 * Math.PI;
    return short(onEarth({ x: x + side(Math.cos(angle), size[0]), y: y + side(Math.sin(angle), size[1]) }));
  });
}

/** Between two quarters runs a road. */
function borderRoads(): { name: string; line: Point[] }[] {
  return grounds.flatMap((ground, index) =>
    ground.corners.flatMap((from, at) => {
      const other = grounds[from.beyond];
      // Two quarters share a border, so only the one with the lower index draws it. The map's edge
      // has no quarter beyond it.
      if (!other || from.beyond < index || (ground.fabric === "open" && other.fabric === "open")) return [];
      const runs: Spot[][] = [[]];
      for (const spot of between(from, ground.corners[(at + 1) % ground.corners.length]!, 60)) {
        // A wet spot is dropped and begins a new run, so a road stops at the water. Runs of five
        // points or fewer are left out below.
        if (isWet(spot)) runs.push([]);
        else runs.at(-1)!.push(spot);
      }
      const name = `${ground.name}–${other.name} Road`;
      // Water leaves short ends along its banks.
      return runs.filter((run) => run.length > 5).map((run) => ({ name, line: run.map(onEarth).map(short) }));
    }),
  );
}

/**
 * Kept after the first call, like the places.
 */
let drawn: object | undefined;
/** All that is seen from far away. Lines in latitude and longitude, widths in metres. */
export function cityMap(): object {
  return (drawn ??= {
    waters: [...countryRivers, ...waters].map(({ name, width, line }) => ({ name, width, line: smooth(line).map(short) })),
    parks: parks.map((park) => ({ name: park.name, ring: oval(park) })),
    highways: [...highways, ...countryRoads.map((line) => ({ name: "", line }))].map(({ name, line }) => ({ name, line: smooth(line).map(short) })),
    roads: borderRoads(),
    railway: smooth(railway).map(short),
    labels: [
      ...quarters.map(({ name, at }) => ({ name, kind: "quarter", at })),
      ...parks.map(({ name, at }) => ({ name, kind: "park", at })),
      ...towns.map(({ name, at }) => ({ name, kind: "town", at })),
      { name: "Dhaka", kind: "city", at: [23.78, 90.4] },
    ],
  });
}

/** Tiles are cut as web maps do, all at one zoom. Points in them count from 0 to 4096, east and south. */
const tileZoom = 15;
const tileSize = 4096;

/**
 * Web Mercator: columns count from the west, rows from the north. A tile is about 1.1 km wide
 * here, so one unit is some 27 cm. Points outside aren't cut off but fall below 0 or above 4096.
 */
function inTile([lat, lng]: Point, column: number, row: number): [number, number] {
  const across = ((lng + 180) / 360) * 2 ** tileZoom;
  const latitude = (lat * Math.PI) / 180;
  const down = ((1 - Math.log(Math.tan(latitude) + 1 / Math.cos(latitude)) / Math.PI) / 2) * 2 ** tileZoom;
  return [Math.round((across - column) * tileSize), Math.round((down - row) * tileSize)];
}

/**
 * The far edges belong to the next tile, so a point is in one tile only.
 */
const isInside = ([x, y]: [number, number]) => x >= 0 && y >= 0 && x < tileSize && y < tileSize;

/** The corners of a tile on the plan, with some room for the bend. */
function groundsIn(column: number, row: number): { ground: Ground; box: { x: [number, number]; y: [number, number] } }[] {
  const count = 2 ** tileZoom;
  // The reverse of inTile, for a corner given as 0 or 1 to the right and down.
  const corner = (right: number, down: number): Spot => {
    const lng = ((column + right) / count) * 360 - 180;
    const lat = (Math.atan(Math.sinh(Math.PI * (1 - (2 * (row + down)) / count))) * 180) / Math.PI;
    return onPlan([lat, lng]);
  };
  const corners = [corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)];
  if (!corners.some(isInCity)) return [];
  return grounds.flatMap((ground) => {
    if (ground.fabric === "open") return [];
    const grid = corners.map((spot) => toGrid(ground, spot));
    const own = ground.corners.map((spot) => toGrid(ground, spot));
    // Where the tile and the quarter overlap in the quarter's grid, with 90 m added around the
    // tile but never beyond the quarter. It is only a box around slanted shapes, so callers still
    // test each street or house.
    const range = (axis: "x" | "y"): [number, number] => [
      Math.max(Math.min(...grid.map((spot) => spot[axis])) - 90, Math.min(...own.map((spot) => spot[axis]))),
      Math.min(Math.max(...grid.map((spot) => spot[axis])) + 90, Math.max(...own.map((spot) => spot[axis]))),
    ];
    const box = { x: range("x"), y: range("y") };
    return box.x[0] < box.x[1] && box.y[0] < box.y[1] ? [{ ground, box }] : [];
  });
}

/** The streets of a tile and the named places along them. */
export function streetTile(column: number, row: number): object {
  const streets: { name: string; line: number[] }[] = [];
  const add = (name: string, ground: Ground, from: Spot, to: Spot) => {
    const points = between(from, to, 45).map((spot) => inTile(onEarth(fromGrid(ground, spot)), column, row));
    let run: [number, number][] = [];
    const finish = () => {
      if (run.length > 1) streets.push({ name, line: run.flat() });
      run = [];
    };
    for (const [at, point] of points.entries()) {
      // Keeps one point beyond the edge on each side, so that lines in neighbouring tiles meet
      // without a gap.
      const isNear = [points[at - 1], point, points[at + 1]].some((near) => near && isInside(near));
      if (isNear) run.push(point);
      else finish();
    }
    finish();
  };
  for (const { ground, box } of groundsIn(column, row)) {
    const { rowGap, plot, crossGap } = ground.size;
    // Starts a row early, because cross streets rise from their row to the next and may reach into
    // the tile from below.
    for (let line = Math.ceil(box.y[0] / rowGap) - 1; line <= box.y[1] / rowGap; line++) {
      const run = stretch(ground, line * rowGap);
      if (run) {
        const [from, to] = [Math.max(run[0], box.x[0]), Math.min(run[1], box.x[1])];
        if (from < to) add(`Road ${line - ground.first.row + 1}`, ground, { x: from, y: line * rowGap }, { x: to, y: line * rowGap });
      }
      // Starts an index early as well, since the band's shift can move a street right by up to
      // crossGap - 1 plots.
      for (let index = Math.floor(box.x[0] / plot / crossGap) - 1; index <= box.x[1] / plot / crossGap; index++) {
        const x = crossing(ground, line, index);
        const [low, high] = [{ x, y: line * rowGap }, { x, y: (line + 1) * rowGap }];
        // With both ends in convex land, the whole street is in it.
        if (groundAt(fromGrid(ground, low)) === ground && groundAt(fromGrid(ground, high)) === ground) add("", ground, low, high);
      }
    }
  }
  // Quarters, parks and towns are already labels in cityMap.
  const inside = places().flatMap(({ name, kind, at }) => {
    const point = inTile(at, column, row);
    return kind !== "quarter" && kind !== "park" && kind !== "town" && isInside(point) ? [{ name, kind, at: point }] : [];
  });
  return { streets, places: inside };
}

/** The houses of a tile: four corners and the number of each. */
export function houseTile(column: number, row: number): object {
  const houses: (number | string)[][] = [];
  for (const { ground, box } of groundsIn(column, row)) {
    const { rowGap, plot, crossGap, roadWidth } = ground.size;
    // Half of the land between two roads, as houses stand back to back: (76 - 13) / 2 = 31.5 m on
    // planned ground.
    const depth = (rowGap - roadWidth) / 2;
    for (let line = Math.floor(box.y[0] / rowGap); line <= box.y[1] / rowGap; line++) {
      const shift = crossing(ground, line, 0) / plot;
      for (let at = Math.floor(box.x[0] / plot); at <= box.x[1] / plot; at++) {
        // A cross street takes the place of the plots on its two sides.
        const fromCrossing = (((at - shift) % crossGap) + crossGap) % crossGap;
        // The street runs along the left edge of plot 0, so that plot and the last one before it
        // give way. The double remainder above keeps negative plots in range: -5 becomes 4 with a
        // gap of 9.
        if (fromCrossing === 0 || fromCrossing === crossGap - 1) continue;
        for (const side of [0, 1]) {
          // Each use has its own text, so a new kind of choice doesn't disturb the existing ones.
          const chosen = (of: string) => chance(ground.name, line, at, side, of);
          if (chosen("empty") < 0.07) continue;
          const low = line * rowGap + roadWidth / 2 + side * depth;
          const [left, right] = [1.5 + chosen("left") * 2, plot - 1.5 - chosen("right") * 2];
          const [near, far] = [2 + chosen("near") * 3, depth - 1.5 - chosen("far") * 5];
          // Side 1 faces the upper road, so its front is measured downwards: near 3 and far 28 in
          // a depth of 31.5 become 3.5 and 28.5.
          const [bottom, top] = side ? [depth - far, depth - near] : [near, far];
          const middle = { x: (at + 0.5) * plot, y: low + depth / 2 };
          const point = inTile(onEarth(fromGrid(ground, middle)), column, row);
          // The middle alone decides, so a house on an edge is in one tile and its corners may lie
          // outside it.
          if (!isInside(point)) continue;
          const spot = fromGrid(ground, middle);
          if (groundAt(spot) !== ground || !isFree(ground, spot)) continue;
          const corners = [[left, bottom], [right, bottom], [right, top], [left, top]].flatMap(([x, y]) =>
            inTile(onEarth(fromGrid(ground, { x: at * plot + x!, y: low + y! })), column, row),
          );
          // Side 1 belongs to the next road and lies below it, hence the even number, just as
          // addressAt counts. Plots left empty keep their numbers.
          houses.push([...corners, (at - ground.first.plot) * 2 + (side ? 2 : 1)]);
        }
      }
    }
  }
  return { houses };
}
