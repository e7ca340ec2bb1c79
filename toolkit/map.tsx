import { lazy, Suspense, useState } from "react";

export interface MapPoint {
  lat: number;
  lng: number;
}

export interface MapRegion {
  northEast: MapPoint;
  southWest: MapPoint;
}

/** Google's map when there is a key for it; otherwise the made-up city of the services at `localUrl`. */
export interface MapSource {
  googleKey: string;
  localUrl: string;
}

export interface MapController {
  /** What lies in its middle right now, also while it moves. */
  centre(): MapPoint;
  /** Brings the camera there, seen straight from above with north at the top. */
  animateTo(point: MapPoint, zoom: number): void;
}

export interface MapProps {
  start: { point: MapPoint; zoom: number };
  /** The middle of the map never leaves this region. */
  limits: MapRegion;
  onCreated: (controller: MapController) => void;
  /** The camera has come to rest, however it was moved. */
  onCameraIdle: () => void;
  onTap: (point: MapPoint) => void;
}

const GoogleMap = lazy(async () => ({ default: (await import("./google_map.tsx")).GoogleMap }));
const LocalMap = lazy(async () => ({ default: (await import("./local_map/local_map.tsx")).LocalMap }));

/** Fills the box around it. Only what is given at first counts. */
export function MapView({ source, ...props }: MapProps & { source: MapSource }) {
  const [isThere, setIsThere] = useState(false);
  const map: MapProps = {
    ...props,
    onCreated(controller) {
      setIsThere(true);
      props.onCreated(controller);
    },
  };
  return (
    <div className="contents" data-map data-final={isThere || undefined}>
      <Suspense>{source.googleKey ? <GoogleMap apiKey={source.googleKey} {...map} /> : <LocalMap url={source.localUrl} {...map} />}</Suspense>
    </div>
  );
}
