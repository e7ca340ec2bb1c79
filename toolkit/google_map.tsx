/*
 * Draws a Google map into a box and lets its owner steer it through the object given to
 * `onCreated`. The effect loads the library, builds the map and binds its listeners before it
 * hands that object over. Camera stops and taps go back through the callbacks.
 */
import { useEffect, useRef, useState } from "react";
import { googleLibrary } from "./google.ts";
import type { MapProps } from "./map.tsx";

export function GoogleMap({ apiKey, ...props }: MapProps & { apiKey: string }) {
  const box = useRef<HTMLDivElement>(null);
  const [hasFailed, setFailed] = useState(false);
  // Keeps the props of the first render. New callbacks from the parent are ignored, so they don't
  // make the effect build the map again; a new `apiKey` does.
  const [{ start, limits, onCreated, onCameraIdle, onTap }] = useState(props);
  useEffect(() => {
    let gone = false;
    const listeners: google.maps.MapsEventListener[] = [];
    const create = async () => {
      const { Map, RenderingType } = await googleLibrary(apiKey, "maps");
      // The box may have left the screen while the library was loading.
      if (gone) return;
      const map = new Map(box.current!, {
        center: start.point,
        zoom: start.zoom,
        renderingType: RenderingType.VECTOR,
        disableDefaultUI: true,
        cameraControl: false,
        clickableIcons: false,
        gestureHandling: "greedy",
        headingInteractionEnabled: true,
        tiltInteractionEnabled: true,
        rotateControl: true,
        restriction: {
          latLngBounds: {
            north: limits.northEast.lat,
            east: limits.northEast.lng,
            south: limits.southWest.lat,
            west: limits.southWest.lng,
          },
        },
      });
      listeners.push(
        map.addListener("idle", onCameraIdle),
        map.addListener("click", ({ latLng }: google.maps.MapMouseEvent) => latLng && onTap(latLng.toJSON())),
      );
      onCreated({
        centre: () => map.getCenter()!.toJSON(),
        animateTo(point, zoom) {
          // Read before the camera moves: after `setZoom` the zoom would match in any case. The
          // limit of 1e-6 degrees is about 11 cm of latitude.
          const { lat, lng } = map.getCenter()!.toJSON();
          // Google tells nothing of a camera that is there already.
          const isThere = map.getZoom() === zoom && Math.hypot(lat - point.lat, lng - point.lng) < 1e-6;
          map.setHeading(0);
          map.setTilt(0);
          map.setZoom(zoom);
          map.panTo(point);
          // Whoever waits for the camera to come to rest would otherwise wait for ever.
          if (isThere) onCameraIdle();
        },
      });
    };
    create().catch(() => setFailed(true));
    return () => {
      gone = true;
      for (const listener of listeners) listener.remove();
    };
  }, [apiKey, start, limits, onCreated, onCameraIdle, onTap]);
  return (
    <div ref={box} className="absolute inset-0 flex items-center justify-center bg-surface-strong text-sm text-ink-soft">
      {hasFailed && "The map can’t be loaded."}
    </div>
  );
}
