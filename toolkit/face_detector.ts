import { onPhone, phoneTwin } from "./phone.ts";

/** How far a person's eyes are open: 0 shut, 1 wide. */
export interface Face {
  left: number;
  right: number;
}

export interface FaceDetector {
  /** One picture at a time. */
  find(picture: HTMLVideoElement): Promise<Face[]>;
  close(): void;
}

declare module "./phone.ts" {
  interface PhoneTwin {
    /** Seen one after another in place of what the camera shows; the last of them stays. */
    faces?: Face[][];
  }
}

/** Takes a moment: the engine is large. Throws when it can't be loaded. */
export async function openFaceDetector(): Promise<FaceDetector> {
  const engine = !onPhone && phoneTwin.faces ? undefined : await import("./face_engine.ts").then((file) => file.openFaceEngine());
  return {
    async find(picture) {
      const acted = onPhone ? undefined : phoneTwin.faces;
      if (acted) return (acted.length > 1 ? acted.shift() : acted[0]) ?? [];
      return (await engine?.find(picture)) ?? [];
    },
    close: () => engine?.close(),
  };
}
