/*
 * Runs the profile's presenter against a local marketplace that can be told to fail, and checks
 * what the customer is shown and what the analytics record. Before each test the marketplace is
 * reset, the seeded customer signs in and the last toast is dismissed, so that no test leans on
 * the one before.
 */
import { toast } from "toolkit/messages.tsx";
import { phoneTwin } from "toolkit/phone.ts";
import { ViewContext } from "toolkit/view_state.ts";
import { afterAll, beforeEach, expect, test, vi } from "vitest";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { EventsInitialization } from "../../utils/events/events_initialization.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { ProfileCompletePresenter } from "../login/profile_complete/profile_complete_presenter.ts";
import type { ProfileInterface } from "./profile_interface.ts";
import { ProfilePresenter } from "./profile_presenter.ts";

// Two ways of getting no picture: the camera rejects, the gallery resolves with nothing. The
// presenter has to end both alike.
vi.mock("toolkit/pictures.ts", () => ({
  takePhoto: () => Promise.reject(new Error("The camera is in use")),
  chooseFromGallery: () => Promise.resolve(undefined),
}));

const navigator = NavigationUtil.navigatorKey;
const context = new ViewContext(navigator, navigator.open("page", null).entry);
const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());
beforeEach(async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
  toast.dismiss();
});

// The connection drops in both rows. When the name was saved first, reading again finds it and
// nothing is said; when it was not, the old name stands and the error is shown.
test.each([
  [true, "Nusrat Karim", undefined],
  [false, "Nusrat Jahan", "An Error Has Occurred!"],
])("a name whose answer got lost is looked up: saved %s", async (isSaved, shown, said) => {
  let name: string | null = null;
  const read = async () => {
    const reply = await presenter.getProfile();
    if (reply.ok) name = reply.data.name;
  };
  const presenter: ProfilePresenter = new ProfilePresenter({ onChanged: read }, context);
  await read();
  await marketplace.fault({ path: "/edit", fail: "drop", afterwards: isSaved });
  await presenter.updateName("Nusrat Karim");
  expect([name, toast.current?.text]).toEqual([shown, said]);
});

const edits = {
  "a gender": () => new ProfilePresenter({ onChanged: async () => {} }, context).updateGender("Male"),
  "who a newcomer is": () => new ProfileCompletePresenter({ onSuccess() {} }, context).updateProfile({ name: "Nusrat", gender: "Female", dob: "1994-02-03" }, { id: "7", token: "" }),
};
// Under HTTP 400 the code in the body is passed over and the edit's own code for a lost reply is
// logged, -9999 for a gender. Under HTTP 200 the body's 400 is logged.
test.each<[keyof typeof edits, number, number]>([
  ["a gender", 400, -9999],
  ["a gender", 200, 400],
  ["who a newcomer is", 400, -999],
  ["who a newcomer is", 200, 400],
])("%s, refused under HTTP %i, is reported as %i", async (edit, status, code) => {
  await EventsInitialization.init();
  phoneTwin.analytics.events = [];
  await marketplace.fault({ path: "/edit", status, body: { code: 400, message: "Please enter a value." } });
  await edits[edit]();
  // An array has to match in length too, so a second event would fail this.
  expect(phoneTwin.analytics.events).toMatchObject([{ event: "get_form_submission_error", properties: { code } }]);
});

test("without a picture, whatever the reason, the profile says so and stays as it is", async () => {
  // This view has no onChanged, so the test would break if a missing picture led to reading the
  // profile again.
  const presenter = new ProfilePresenter({} as ProfileInterface, context);
  for (const pick of ["getCameraImage", "getGalleryImage"] as const) {
    toast.dismiss();
    await presenter[pick]();
    expect(toast.current?.text).toBe("Image Upload Error");
  }
});
