/*
 * Shows the map on a canvas and ties browser events to the camera. One effect sets up camera,
 * painter and store; its handlers change the camera and then call `ask`, which books a frame.
 * `draw` steps the camera, paints, and books another frame while something still moves, so a map
 * at rest isn't redrawn. The owner steers through the handle given to `onCreated` and hears of
 * taps and rests. The bearing is also kept as React state, for the button that turns the map back
 * north.
 */
import { useEffect, useRef, useState } from "react";
import type { MapProps } from "toolkit/map.tsx";
import { Camera } from "./camera.ts";
import { CityStore } from "./city.ts";
import { Painter } from "./painter.ts";
import { unflatten } from "./projection.ts";

const likesStillness = () => matchMedia("(prefers-reduced-motion: reduce)").matches;
/**
 * Pixels by which the map is pushed: the left arrow pushes it right and so shows what lies to the
 * left.
 */
const steps: Record<string, [number, number]> = {
  ArrowLeft: [80, 0],
  ArrowRight: [-80, 0],
  ArrowUp: [0, 80],
  ArrowDown: [0, -80],
};

/** A made-up city under the fingers: drag and throw, pinch, turn, scroll, tap twice, or use the keys. */
export function LocalMap({ url, ...props }: MapProps & { url: string }) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // Keeps the props of the first render, so that callbacks made anew by a parent don't set up the
  // map again. Later values of them are not taken up; a new `url` does start afresh.
  const [{ start, limits, onCreated, onCameraIdle, onTap }] = useState(props);
  const [bearing, setBearing] = useState(0);
  const northward = useRef(() => {});

  useEffect(() => {
    const board = canvas.current!;
    const camera = new Camera(start, limits);
    const painter = new Painter(board.getContext("2d")!, camera);
    // Capped at 2: on a screen with a ratio of 3, a canvas 375 wide gets 750 pixels, not 1125.
    const ratio = Math.min(2, devicePixelRatio || 1);
    let frame = 0;
    const ask = () => void (frame ||= requestAnimationFrame(draw));
    const store = new CityStore(url, ask);
    function draw(now: number) {
      // Cleared first, or an `ask` made while drawing would book nothing.
      frame = 0;
      if (!board.width || camera.width < 2) return;
      // Returns at once when the city is there or on its way; after a failure this is what asks
      // again.
      store.load();
      const hasSettled = camera.step(now);
      painter.paint(store, ratio);
      setBearing(camera.bearing);
      if (!camera.isStill) ask();
      if (hasSettled) onCameraIdle();
    }

    const sizes = new ResizeObserver(([entry]) => {
      const { width, height } = entry!.contentRect;
      if (!width || !height) return;
      [camera.width, camera.height] = [width, height];
      // Setting its size wipes a canvas, so it is drawn at once rather than with the next frame.
      [board.width, board.height] = [width * ratio, height * ratio];
      draw(performance.now());
    });
    sizes.observe(board);

    // The middle of the canvas is the middle of the map, whatever moved the canvas on the page.
    const place = (event: MouseEvent) => {
      const box = board.getBoundingClientRect();
      return { x: event.clientX - box.left - box.width / 2, y: event.clientY - box.top - box.height / 2 };
    };
    let pressed: { id: number; x: number; y: number; at: number } | undefined;
    let tap: ReturnType<typeof setTimeout> | undefined;
    const press = (event: PointerEvent) => {
      board.setPointerCapture(event.pointerId);
      const finger = { id: event.pointerId, ...place(event) };
      // Set while the touch may still become a tap; a second finger ends that.
      pressed = event.isPrimary ? { ...finger, at: event.timeStamp } : undefined;
      camera.press(finger, event.timeStamp);
      ask();
    };
    const drag = (event: PointerEvent) => {
      const finger = { id: event.pointerId, ...place(event) };
      // Up to 6 pixels count as an unsteady tap and are held back from the camera. It still has
      // the finger where it was pressed, so the first drag passed on makes up for them.
      if (pressed && Math.hypot(finger.x - pressed.x, finger.y - pressed.y) > 6) pressed = undefined;
      if (pressed) return;
      camera.drag(finger, event.timeStamp);
      ask();
    };
    const release = (event: PointerEvent) => {
      camera.release(event.pointerId, event.timeStamp);
      ask();
      if (!pressed || event.type !== "pointerup" || event.timeStamp - pressed.at > 400) return;
      const at = { x: pressed.x, y: pressed.y };
      pressed = undefined;
      if (tap) {
        clearTimeout(tap);
        tap = undefined;
        camera.zoomAt(at, 1);
        return;
      }
      // A second tap soon after makes it a zoom.
      const point = unflatten(camera.toFlat(at));
      // The point is worked out before the wait, as the camera may move in those 260 ms.
      tap = setTimeout(() => {
        tap = undefined;
        onTap(point);
      }, 260);
    };
    const scroll = (event: WheelEvent) => {
      event.preventDefault();
      camera.zoomAt(place(event), -event.deltaY * (event.ctrlKey ? 0.01 : event.deltaMode ? 0.08 : 0.0028));
      ask();
    };
    const key = (event: KeyboardEvent) => {
      const step = steps[event.key];
      if (step) camera.pan(...step);
      else if (event.key === "+" || event.key === "=") camera.zoomAt({ x: 0, y: 0 }, 0.6);
      else if (event.key === "-") camera.zoomAt({ x: 0, y: 0 }, -0.6);
      else return;
      event.preventDefault();
      ask();
    };
    board.addEventListener("pointerdown", press);
    board.addEventListener("pointermove", drag);
    board.addEventListener("pointerup", release);
    board.addEventListener("pointercancel", release);
    // Must not be passive, or `preventDefault` would be ignored and the page could scroll along.
    board.addEventListener("wheel", scroll, { passive: false });
    board.addEventListener("keydown", key);

    northward.current = () => {
      camera.faceNorth();
      ask();
    };
    onCreated({
      centre: () => camera.centre,
      animateTo(point, zoom) {
        if (likesStillness()) camera.jumpTo(point, zoom);
        else camera.flyTo(point, zoom, performance.now());
        ask();
      },
    });
    // Names drawn before their font has come look foreign.
    void document.fonts.ready.then(ask);
    // A frame or a tap still waiting would otherwise reach a map that is gone.
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(tap);
      sizes.disconnect();
    };
  }, [url, start, limits, onCreated, onCameraIdle, onTap]);

  return (
    <>
      <canvas ref={canvas} tabIndex={0} role="application" aria-label="Map" className="absolute inset-0 size-full touch-none outline-none" />
      {bearing !== 0 && (
        <button
          type="button"
          aria-label="Turn north up"
          className="absolute top-3 right-3 flex size-11 items-center justify-center rounded-full bg-white shadow-md"
          onClick={() => northward.current()}
        >
          <svg width="24" height="24" viewBox="0 0 24 24" style={{ transform: `rotate(${bearing}rad)` }} aria-hidden="true">
            <path d="M12 2l4 10H8z" fill="#DB4437" />
            <path d="M12 22l4-10H8z" fill="#B9BDC2" />
          </svg>
        </button>
      )}
    </>
  );
}
