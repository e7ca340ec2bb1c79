import type { FaceMesh, NormalizedLandmarkList } from "@mediapipe/face_mesh";
import graph from "@mediapipe/face_mesh/face_mesh.binarypb?url&no-inline";
import script from "@mediapipe/face_mesh/face_mesh.js?url&no-inline";
import models from "@mediapipe/face_mesh/face_mesh_solution_packed_assets.data?url&no-inline";
import modelLoader from "@mediapipe/face_mesh/face_mesh_solution_packed_assets_loader.js?url&no-inline";
import wasmLoader from "@mediapipe/face_mesh/face_mesh_solution_simd_wasm_bin.js?url&no-inline";
import wasm from "@mediapipe/face_mesh/face_mesh_solution_simd_wasm_bin.wasm?url&no-inline";
import type { Face, FaceDetector } from "./face_detector.ts";
import { fetchAhead } from "./fetch_ahead.ts";

// The package's version is pinned: newer ones crash at the first picture. By itself it fetches its files from elsewhere.
const files: Record<string, string> = {
  "face_mesh.binarypb": graph,
  "face_mesh_solution_packed_assets.data": models,
  "face_mesh_solution_packed_assets_loader.js": modelLoader,
  "face_mesh_solution_simd_wasm_bin.js": wasmLoader,
  "face_mesh_solution_simd_wasm_bin.wasm": wasm,
};

export async function openFaceEngine(): Promise<FaceDetector> {
  await fetchAhead(models);
  const mesh = new (await loadClass())({ locateFile: (name) => files[name] ?? name });
  mesh.setOptions({ maxNumFaces: 2, refineLandmarks: true, minDetectionConfidence: 0.5, minTrackingConfidence: 0.5 });
  let found: NormalizedLandmarkList[] = [];
  mesh.onResults(({ multiFaceLandmarks }) => void (found = multiFaceLandmarks ?? []));
  await mesh.initialize();
  const [left, right] = [new Eye(362, 385, 387, 263, 373, 380), new Eye(33, 160, 158, 133, 153, 144)];
  return {
    async find(picture): Promise<Face[]> {
      await mesh.send({ image: picture });
      const ratio = picture.videoWidth / picture.videoHeight;
      // Two faces have no eyes that could be followed from picture to picture.
      if (found.length !== 1) return found.map(() => ({ left: 1, right: 1 }));
      return [{ left: left.look(found[0]!, ratio), right: right.look(found[0]!, ratio) }];
    },
    close: () => void mesh.close(),
  };
}

async function loadClass(): Promise<typeof FaceMesh> {
  const page = globalThis as { FaceMesh?: typeof FaceMesh };
  if (!page.FaceMesh) {
    await new Promise((resolve, reject) => {
      const element = document.createElement("script");
      Object.assign(element, { src: script, onload: resolve, onerror: reject });
      document.head.append(element);
    });
  }
  return page.FaceMesh!;
}

/** One eye of a person, measured against how wide that person opens it: eyes and distances differ. */
class Eye {
  /** Corner, two on the upper lid, corner, two on the lower lid. */
  private readonly points: number[];
  private wide = 0.2;

  constructor(...points: number[]) {
    this.points = points;
  }

  look(face: NormalizedLandmarkList, ratio: number): number {
    const far = (one: number, other: number) => {
      const [from, to] = [face[this.points[one]!]!, face[this.points[other]!]!];
      return Math.hypot((from.x - to.x) * ratio, from.y - to.y);
    };
    const openness = (far(1, 5) + far(2, 4)) / (2 * far(0, 3));
    // Who comes closer or puts glasses on is measured anew before long.
    this.wide = Math.max(openness, this.wide * 0.995, 0.2);
    // A lid that is shut still measures up to half of an open one.
    return Math.min(1, Math.max(0, (openness / this.wide - 0.5) / 0.4));
  }
}
