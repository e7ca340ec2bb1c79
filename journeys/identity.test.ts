/*
 * Takes a customer through proving their identity, in a browser with a fake camera and on a
 * simulated phone with stubbed plugins. Both sides of the card are photographed and read, the
 * details confirmed and submitted, and in the browser a face scan with a selfie follows. The
 * wallet's kyc state is set before the wallet opens, because it decides which step is offered.
 * Text on pictures, faces and plugin answers are replaced where a test needs a certain result,
 * each before the tap that uses it.
 */
import type { FileChooser, Page } from "@playwright/test";
import { tanvir } from "local_services/seed/people.ts";
import { tanvirsWallet } from "local_services/wallet/wallets.ts";
import { chromiumPath } from "../scripts/chromium.ts";
import { button, expect, says, test } from "./app.ts";
import { test as onPhone } from "./phone.ts";

const { msisdn, pin } = tanvirsWallet;

// The camera shows a test card with a ball.
const args = ["--use-fake-device-for-media-stream", "--use-fake-ui-for-media-stream"];
test.use({ launchOptions: { executablePath: chromiumPath(), args } });

/**
 * In the browser the app shows its own camera with a shutter button; on the phone the plugin hands
 * back a finished picture, so that tap is left out.
 */
async function takePhoto(page: Page, { isWebcam = true } = {}): Promise<void> {
  await button(page, "Camera").click();
  if (isWebcam) await button(page, "Take photo").click();
  await button(page, "Done").click();
}

test("a customer proves who they are: both sides of the card, two blinks and a selfie", async ({ app, page }) => {
  // The waits for the first reading and for the face engine may take 30 and 60 seconds by
  // themselves, more than the usual limit for a whole test.
  test.setTimeout(90_000);
  await app.rememberWallet(tanvir);
  await app.control("wallet", { msisdn, kyc: 0 });
  await app.openWallet({ pin });
  await button(page, "Complete eKYC").click();

  const choose = async (file: Parameters<FileChooser["setFiles"]>[0]) => {
    // The second tap must not close the sheet that the first one has opened.
    await button(page, "Take the NID Front Image").dblclick();
    // Listening starts before the tap, since the chooser may open before a later wait could catch
    // it. The promise is awaited only after the tap.
    const chooser = page.waitForEvent("filechooser");
    await button(page, "Gallery").click();
    await (await chooser).setFiles(file);
  };
  // The name and type claim a JPEG but the bytes are plain text, so the failure comes from opening
  // the picture, not from its type.
  await choose({ name: "cut_off.jpg", mimeType: "image/jpeg", buffer: Buffer.from("half a picture") });
  await says(page, "This picture can't be opened");
  await choose("local_services/pictures/id_card_front.svg");
  await button(page, "Done").click();
  await expect(button(page, "Next")).toBeVisible({ timeout: 30_000 });
  // The whole card has been sent.
  const size = () => button(page, "Take the NID Front Image again").locator("img").evaluate((card: HTMLImageElement) => [card.naturalWidth, card.naturalHeight]);
  // Natural sizes are the picture's own pixels, whatever its size on the screen. Polling allows
  // for an image that is still loading.
  await expect.poll(size).toEqual([1360, 860]);
  await button(page, "Next").click();

  // From here on nobody looks at the pictures.
  const read = (text: string) => page.evaluate((textOnPictures) => Object.assign((window as any).phone, { textOnPictures }), text);
  // The front carries 1234567890, so 9999999999 on the back has to be refused as another card.
  await read("Issue Date: 03 Mar 2016\nI<BGD9999999999");
  await button(page, "NID Back Image").click();
  await takePhoto(page);
  await expect(page.getByText("Front and back images of your issued ID card do not match.")).toBeVisible();
  await button(page, "OK").click();
  // The number on the back matches from now on, which leaves the upload as the one thing that
  // fails. The refusal stands in the body, and the message joins its code and text. The next try
  // goes through.
  await app.fault({ path: "image-upload", body: { issuccess: false, statusCode: 413, message: "Too large" } });
  await read("Issue Date: 03 Mar 2016\nI<BGD1234567890");
  await button(page, "NID Back Image").click();
  await takePhoto(page);
  await expect(page.getByText("413 : Too large")).toBeVisible();
  await button(page, "OK").click();
  await button(page, "NID Back Image").click();
  await takePhoto(page);
  await button(page, "Next").click();

  for (const text of ["1234567890", "TANVIR AHMED", "14 Apr, 1990"]) await expect(page.getByText(text, { exact: true })).toBeVisible();
  // The card doesn't tell the gender, so the form can't go on until it is chosen by hand.
  await expect(button(page, "Next")).toBeDisabled();
  await page.getByLabel("Male", { exact: true }).check();
  // The first submission fails and the form must keep its values, as the second tap sends them
  // without anything being filled in again.
  await app.fault({ path: "submit-kyc", status: 500 });
  await button(page, "Next").click();
  await says(page, "Could not submit data");
  await button(page, "Next").click();
  await expect(page.getByText("Your NID verification is successful")).toBeVisible();
  await app.control("wallet", { msisdn, kyc: 4 });
  await button(page, "OK").click();

  // The engine is loaded for good, and finds nobody on the test card.
  await expect(page.getByText("Bring your face inside the frame")).toBeVisible({ timeout: 60_000 });
  // Going on before any blink has been seen must be refused.
  await button(page, "Next").click();
  await expect(page.getByText("Please finish your face scan.")).toBeVisible();
  await button(page, "OK").click();
  // This function runs in the page and can't reach the test's variables, so its helper is defined
  // inside. Each entry is one look at the camera with a single face in it. The eyes go 0.9, 0.05,
  // 0.9, 0.05 and open again: two blinks, then open eyes for the selfie.
  await page.evaluate(() => {
    const eyes = (open: number) => ({ left: open, right: open });
    (window as any).phone.faces = [0.9, 0.05, 0.9, 0.05, 0.6, 0.85].map((open) => [eyes(open)]);
  });
  await expect(page.getByText("Please confirm")).toBeVisible();
  // It arrives, but its answer doesn't.
  await app.fault({ path: "submit-kyc", status: 502, afterwards: true });
  await button(page, "Next").click();
  await expect(page.getByText("Thank you").last()).toBeVisible();
  const sent = (await app.requests("submit-kyc")).map(({ body }) => body);
  // The list includes the submission that failed, which is sent[0]. The last one repeats all its
  // fields and changes just two: the selfie's address is filled in, and the name goes from
  // capitals to ordinary case.
  expect(sent.at(-1)).toEqual({ ...sent[0], selfi_image: expect.stringContaining("/wallet/uploads/"), name_en: "Tanvir Ahmed" });
  // The date shown as 14 Apr, 1990 is sent as 1990-04-14, and the selfie stays empty until the
  // face scan is done.
  expect(sent[0]).toMatchObject({ dob: "1990-04-14", nid_number: "1234567890", gender: "m", selfi_image: "" });
});

onPhone("on a phone, its own reader reads the card", async ({ app, page }) => {
  await app.rememberWallet(tanvir);
  await app.control("wallet", { msisdn, kyc: 3 });
  // The picture shows a different kind of card, so the number found below can only come from the
  // text reader's stubbed answer.
  app.answers["Camera.getPhoto"] = () => ({ path: "file:///data/cache/card%201.svg", webPath: `${app.url}/pictures/wallet_debit_card.svg` });
  app.answers["CapacitorPluginMlKitTextRecognition.detectText"] = () => ({ text: "Name: TANVIR AHMED\n14 Apr 1990\nID NO: 1234567890123", blocks: [] });
  await app.openWallet({ pin });
  await button(page, "Please Re-Submit NID").click();
  await button(page, "NID Front Image").click();
  await takePhoto(page, { isWebcam: false });
  await says(page, "13 digit NID found");
  // The photo is deleted once, by its file path and not its web address, with the %20 left as it
  // came.
  expect(app.asked("Filesystem.deleteFile")).toEqual([{ path: "file:///data/cache/card%201.svg" }]);
  await expect(button(page, "Next")).toBeVisible();
});

onPhone("each side of the card outlives the app, which Android ends behind the camera", async ({ app, page }) => {
  onPhone.setTimeout(90_000);
  await app.rememberWallet(tanvir);
  await app.control("wallet", { msisdn, kyc: 0 });
  const texts = { front: "Name: TANVIR AHMED\n14 Apr 1990\n123 456 7890", back: "Issue Date: 03 Mar 2016\nI<BGD1234567890" };
  // The reader's answer looks this up at each call, so changing it later changes what the next
  // picture says.
  let text = "";
  app.answers["CapacitorPluginMlKitTextRecognition.detectText"] = () => ({ text, blocks: [] });
  // The camera never answers, as when the app is ended while it is open. The picture can arrive
  // only through the restored result.
  app.answers["Camera.getPhoto"] = () => new Promise(() => {});
  // Opens the camera, waits until the plugin has really been asked, then restarts the app with the
  // photo as a restored result and returns to the card step. Counting from the calls made so far
  // lets it serve both sides.
  const endBehindCamera = async (side: "front" | "back") => {
    const taken = app.asked("Camera.getPhoto").length;
    await button(page, "Camera").click();
    await expect.poll(() => app.asked("Camera.getPhoto")).toHaveLength(taken + 1);
    const data = { path: `file:///data/cache/${side}.svg`, webPath: `${app.url}/pictures/id_card_${side}.svg` };
    // The text changes when the restored picture is fetched, so the reader answers for the side
    // that is being read.
    await page.route(data.webPath, (route) => {
      text = texts[side];
      return route.continue();
    });
    app.restartWith("App.appRestoredResult", { pluginId: "Camera", methodName: "getPhoto", success: true, data });
    await app.openWallet({ pin });
    await button(page, "Complete eKYC").click();
  };

  await app.openWallet({ pin });
  await button(page, "Complete eKYC").click();
  await button(page, "NID Front Image").click();
  await endBehindCamera("front");
  await button(page, "NID Front Image").click();
  // Camera is tapped again here, but the restored picture is used and the plugin isn't asked anew.
  await takePhoto(page, { isWebcam: false });
  await button(page, "Next").click();
  await button(page, "NID Back Image").click();
  await endBehindCamera("back");
  // The app has been ended a second time since the front was read, and the front still needs no
  // new photo.
  await button(page, "Next").click();
  await button(page, "NID Back Image").click();
  await takePhoto(page, { isWebcam: false });
  await button(page, "Next").click();
  await page.getByLabel("Male", { exact: true }).check();
  await button(page, "Next").click();
  await expect(page.getByText("Your NID verification is successful")).toBeVisible();
  // Four taps on Camera, two for each side, but just the two interrupted ones reached the plugin.
  expect(app.asked("Camera.getPhoto")).toHaveLength(2);
  // Once the details are submitted, the stored front of the card has to be emptied.
  await expect.poll(() => app.stored("id_card_front")).toBe("");
});
