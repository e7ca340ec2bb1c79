import type { MapPoint } from "toolkit/map.tsx";

/** A place on the flat map: pixels at zoom 16, east and south of the city's middle. */
export interface Flat {
  x: number;
  y: number;
}

export const flatZoom = 16;
const span = 256 * 2 ** flatZoom;

function absolute({ lat, lng }: MapPoint): Flat {
  const latitude = (lat * Math.PI) / 180;
  return {
    x: ((lng + 180) / 360) * span,
    y: ((1 - Math.log(Math.tan(latitude) + 1 / Math.cos(latitude)) / Math.PI) / 2) * span,
  };
}

// Canvas paths keep few digits: counted from far away, streets would tremble.
const middle = absolute({ lat: 23.8, lng: 90.4 });

export function flatten(point: MapPoint): Flat {
  const { x, y } = absolute(point);
  return { x: x - middle.x, y: y - middle.y };
}

export function unflatten({ x, y }: Flat): MapPoint {
  const lng = ((x + middle.x) / span) * 360 - 180;
  const lat = (Math.atan(Math.sinh(Math.PI * (1 - (2 * (y + middle.y)) / span))) * 180) / Math.PI;
  return { lat, lng };
}

/** Flat pixels in one metre of the city. */
export const metre = 1 / ((156_543.03 / 2 ** flatZoom) * Math.cos((23.8 * Math.PI) / 180));

/** The tiles of the services are cut at zoom 15. */
export const tileSpan = 512;
export const tileOf = ({ x, y }: Flat) => ({
  column: Math.floor((x + middle.x) / tileSpan),
  row: Math.floor((y + middle.y) / tileSpan),
});
export const cornerOf = (column: number, row: number): Flat => ({
  x: column * tileSpan - middle.x,
  y: row * tileSpan - middle.y,
});
