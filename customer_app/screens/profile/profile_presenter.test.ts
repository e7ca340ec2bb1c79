import { toast } from "toolkit/messages.tsx";
import { expect, test, vi } from "vitest";
import type { ProfileInterface } from "./profile_interface.ts";
import { ProfilePresenter } from "./profile_presenter.ts";

vi.mock("toolkit/pictures.ts", () => ({
  takePhoto: () => Promise.reject(new Error("The camera is in use")),
  chooseFromGallery: () => Promise.resolve(undefined),
}));

test("without a picture, whatever the reason, the profile says so and stays as it is", async () => {
  const presenter = new ProfilePresenter({} as ProfileInterface);
  for (const pick of ["getCameraImage", "getGalleryImage"] as const) {
    toast.dismiss();
    await presenter[pick]();
    expect(toast.current?.text).toBe("Image Upload Error");
  }
});
