/*
 * Shows pictures side by side in a strip that snaps from page to page, opened at a chosen one.
 * Each page keeps its own zoom and offset and follows the fingers on it through pointer events.
 * While a picture is no larger than its page, sideways swipes are left to the strip; once it is
 * larger, the page takes over all touches so that one finger can move it.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { CacheClearUtils } from "../../../../utils/cache_clear_utils.ts";
import { CommonAppBar } from "../../../../widgets/common_app_bar.tsx";

/** Pictures over the whole screen, one to a page. */
export function GalleryImageView({ images, initialIndex }: { images: readonly string[]; initialIndex: number }) {
  const pages = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints, so the first picture doesn't flash by. On a
  // strip 400 pixels wide, index 2 scrolls to 800.
  useLayoutEffect(() => {
    const box = pages.current!;
    box.scrollLeft = initialIndex * box.clientWidth;
  }, [initialIndex]);
  return (
    <Page appBar={CommonAppBar.getAppBar("Gallery Image")}>
      <div className="h-full bg-surface-strong py-[100px]">
        <div ref={pages} className="flex h-full snap-x snap-mandatory overflow-x-auto [scrollbar-width:none]">
          {images.map((image, index) => (
            <ZoomablePicture key={index} address={CacheClearUtils.isValidUrl(image)} label={`Picture ${index + 1} of ${images.length}`} />
          ))}
        </div>
      </div>
    </Page>
  );
}

/** In parts of the size at which the picture just fits. */
const scales = { initial: 0.8, least: 0.2, most: 1.5 };

interface Place {
  scale: number;
  x: number;
  y: number;
}

/** A picture may be moved until its edge meets that of its page. */
function within({ clientWidth, clientHeight }: Element, { scale, x, y }: Place): Place {
  const keep = (way: number, size: number) => {
    // Half of what sticks out lies on either side: at scale 1.5 a width of 400 allows 100 pixels
    // each way. At scale 1 or below the limit is 0, which puts the picture back in the middle.
    const most = Math.max(0, ((scale - 1) * size) / 2);
    return Math.min(most, Math.max(-most, way));
  };
  return { scale, x: keep(x, clientWidth), y: keep(y, clientHeight) };
}

/** Two fingers zoom; a picture larger than its page is moved by one. */
function ZoomablePicture({ address, label }: { address: string; label: string }) {
  // Without an address there is no image to report that it loaded or failed, so the loading view
  // must not start.
  const [isLoading, setLoading] = useState(address !== "");
  const [place, setPlace] = useState<Place>({ scale: scales.initial, x: 0, y: 0 });
  // Kept in a ref because a finger's position alone changes nothing on screen.
  const fingers = useRef(new Map<number, { x: number; y: number }>());
  const isLarge = place.scale > 1;

  const spread = () => {
    const [one, other] = [...fingers.current.values()];
    return one && other ? Math.hypot(one.x - other.x, one.y - other.y) : undefined;
  };
  const lift = (pointerId: number) => void fingers.current.delete(pointerId);
  const move = (page: Element, pointerId: number, x: number, y: number) => {
    const last = fingers.current.get(pointerId);
    // A mouse that moves without being pressed has no entry and is ignored.
    if (!last) return;
    // The distance has to be measured on both sides of the update. Fingers going from 100 to 150
    // apart turn a scale of 0.8 into 1.2, and the result stays between 0.2 and 1.5. A distance of
    // 0 counts as none, which avoids dividing by it.
    const before = spread();
    fingers.current.set(pointerId, { x, y });
    const after = spread();
    if (before && after) {
      const zoomed = (scale: number) => Math.min(scales.most, Math.max(scales.least, (scale * after) / before));
      setPlace((old) => within(page, { ...old, scale: zoomed(old.scale) }));
    } else if (isLarge) {
      // Moves by the way since the finger's last place, not since it was put down.
      setPlace((old) => within(page, { ...old, x: old.x + x - last.x, y: old.y + y - last.y }));
    }
  };

  return (
    <div
      role="group"
      aria-label={label}
      className="relative h-full w-full shrink-0 snap-center overflow-hidden bg-white"
      style={{ touchAction: isLarge ? "none" : "pan-x" }}
      onPointerDown={({ pointerId, clientX, clientY }) => fingers.current.set(pointerId, { x: clientX, y: clientY })}
      onPointerMove={({ currentTarget, pointerId, clientX, clientY }) => move(currentTarget, pointerId, clientX, clientY)}
      onPointerUp={({ pointerId }) => lift(pointerId)}
      onPointerCancel={({ pointerId }) => lift(pointerId)}
      onPointerLeave={({ pointerId }) => lift(pointerId)}
    >
      {address && (
        <img
          src={address}
          alt=""
          draggable={false}
          className="size-full object-contain"
          style={{ transform: `translate(${place.x}px, ${place.y}px) scale(${place.scale})` }}
          onLoad={() => setLoading(false)}
          onError={() => setLoading(false)}
        />
      )}
      {isLoading && <LoadingViewTransparent />}
    </div>
  );
}
