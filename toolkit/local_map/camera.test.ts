/*
 * Drives the camera through time without a browser: touches and steps carry made-up milliseconds,
 * so no clock is needed. A camera is set up with its first rest already reported, then touched or
 * sent somewhere, and `run` steps it on in frames of 16 ms. What counts is where it ends and how
 * often it tells of a rest.
 */
import { expect, test } from "vitest";
import { Camera } from "./camera.ts";

const dhaka = { lat: 23.8, lng: 90.4 };
const bangladesh = { northEast: { lat: 26.4, lng: 92.7 }, southWest: { lat: 20.7, lng: 88.1 } };

function aCamera(): Camera {
  const camera = new Camera({ point: dhaka, zoom: 15 }, bangladesh);
  [camera.width, camera.height] = [375, 700];
  // A new camera counts as moved, so this step keeps its first report of rest out of the later
  // counts.
  camera.step(0);
  return camera;
}

/** Runs until the camera rests. Gives how often it told so, and when it last did. */
function run(camera: Camera, from: number): { rests: number; at: number } {
  const found = { rests: 0, at: 0 };
  for (let now = from; now < from + 5000; now += 16) {
    if (camera.step(now)) found.rests++;
    if (found.rests && !found.at) found.at = now - from;
  }
  return found;
}

test("a thrown map glides on and comes to rest once", () => {
  const camera = aCamera();
  camera.press({ id: 1, x: 0, y: 0 }, 0);
  // Ten pixels in 10 ms make a speed of 1 pixel per ms, far above what a glide needs.
  for (let step = 1; step <= 10; step++) camera.drag({ id: 1, x: 0, y: step * 10 }, step * 10);
  const atRelease = camera.centre.lat;
  expect(camera.step(100)).toBe(false);
  camera.release(1, 100);
  expect(run(camera, 100).rests).toBe(1);
  expect(camera.centre.lat).toBeGreaterThan(atRelease + 0.005);
});

test("a touch that moves nothing is no movement", () => {
  const camera = aCamera();
  camera.press({ id: 1, x: 5, y: 5 }, 0);
  camera.release(1, 50);
  expect(run(camera, 50).rests).toBe(0);
});

test("what lies between two fingers stays there while they spread", () => {
  const camera = aCamera();
  const held = camera.toFlat({ x: 100, y: 50 });
  camera.press({ id: 1, x: 80, y: 50 }, 0);
  camera.press({ id: 2, x: 120, y: 50 }, 0);
  for (let step = 1; step <= 20; step++) {
    camera.drag({ id: 1, x: 80 - step, y: 50 }, step * 10);
    camera.drag({ id: 2, x: 120 + step, y: 50 }, step * 10);
  }
  // The fingers went from 40 to 80 pixels apart: log2(80 / 40) adds one level to 15.
  expect(camera.zoom).toBeCloseTo(16);
  const seen = camera.toScreen(held);
  expect([seen.x, seen.y]).toEqual([expect.closeTo(100), expect.closeTo(50)]);
});

test("the camera arrives where it is sent, but never outside its region", () => {
  const camera = aCamera();
  camera.flyTo({ lat: 23.75, lng: 90.37 }, 16, 0);
  expect(run(camera, 0).rests).toBe(1);
  expect(camera.centre).toEqual({ lat: expect.closeTo(23.75, 6), lng: expect.closeTo(90.37, 6) });
  // 28 lies north of the region, so the flight is aimed at its edge, 26.4.
  camera.flyTo({ lat: 28, lng: 90.37 }, 16, 6000);
  run(camera, 6000);
  expect(camera.centre.lat).toBeCloseTo(26.4, 6);
});
