import type { Face } from "toolkit/face_detector.ts";
import { observeState } from "toolkit/view_state.ts";

const blinksAsked = 2;
const howTo = "Keep your mobile/camera 2 feet away while taking a selfie and keep your face inside the frame as instructed.";

/** Tells a person from a picture of one: by two blinks. */
export class Liveness {
  instructionText = howTo;
  blinkCount = 0;
  /** False from when the eyes close until they open again. */
  private eyesOpen = true;

  constructor() {
    observeState(this);
  }

  /** In percent. */
  get progress(): number {
    return (this.blinkCount / blinksAsked) * 100;
  }

  reset(instruction = howTo): void {
    this.blinkCount = 0;
    this.instructionText = instruction;
  }

  /** Takes the faces of one frame. True when the photo is to be taken. */
  see(faces: Face[]): boolean {
    const isCounting = this.blinkCount < blinksAsked;
    const [face, another] = faces;
    if (!face || another) {
      if (isCounting) this.reset(face ? "Multiple faces in the frame are not allowed" : "Bring your face inside the frame");
      return false;
    }
    const areOver = (limit: number) => face.left > limit && face.right > limit;
    if (!isCounting) {
      if (areOver(0.8)) this.instructionText = "Keep your face inside the frame, wait for the photo to be taken";
      return areOver(0.8);
    }
    this.instructionText = "Blink your eyes several times";
    if (this.eyesOpen) {
      this.eyesOpen = face.left >= 0.1 || face.right >= 0.1;
    } else if (areOver(0.5)) {
      this.eyesOpen = true;
      this.blinkCount++;
    }
    return false;
  }
}
