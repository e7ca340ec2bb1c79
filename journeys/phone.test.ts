/*
 * Plays whole customer journeys through the app in a Playwright page, with the phone's native side
 * imitated by the test. A call to a plugin is answered by the function stored in `app.answers`
 * under "Plugin.method" and can be looked up again with `app.asked`, while `app.happen` sends an
 * event the other way, from phone to app. Faults, remembered customers and most answers are set
 * before `app.open`, because the app may need them while it starts. Answers can be exchanged
 * midway, and later calls then get the new function. The tests check the screen as well as what
 * the plugins and the local service were asked.
 */
import { nusrat, tanvir } from "local_services/seed/people.ts";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { button, heading, says, tab } from "./app.ts";
import { expect, test } from "./phone.ts";

test("from the first start to an order, with the code read from its SMS", async ({ app, page }) => {
  // The cart is filled under her customer id before she has signed in, so it is there to check out
  // once the code is accepted.
  await app.fillCart({ customer_id: nusrat.id });
  // A failing review request keeps the question about the last job from covering the buttons that
  // this journey clicks.
  await app.fault({ path: "/settings/review", status: 500 });
  await app.open();
  await button(page, "Continue with Phone").click();
  // Cuts the first three characters, so a number written as +8801712345678 would be typed as
  // 01712345678.
  await page.getByLabel("Mobile Number").fill(nusrat.mobile.slice(3));
  await button(page, "CONTINUE").click();
  await expect(heading(page, "Mobile Number Verification")).toBeVisible();
  // The event carries the whole text of the message, and the app has to find the code in it, since
  // nothing is typed into the page. The heading is awaited first, so the app is already on the
  // screen that expects a code.
  app.happen("SmsCode.message", { text: `${await app.lastCode()} is your Zelvo code. hGq+xK2b9Zc` });

  await button(page, "My current location").click();
  await expect(button(page, "Location: Dhanmondi")).toBeVisible();
  await tab(page, "Cart").click();
  await button(page, "Check out").click();
  await page.getByRole("radio", { name: "Cash on Delivery" }).click();
  // Kept so that the second try can write again. The rejection is created inside the replacing
  // function, so it arises only when the app asks for a write and each call gets one of its own.
  const write = app.answers["Preferences.set"]!;
  app.answers["Preferences.set"] = () => Promise.reject(new Error("The storage is full"));
  await button(page, "Confirm order").click();
  await says(page, "storage is full");
  app.answers["Preferences.set"] = write;
  // The same button must work again after the failed write, without a new start of the checkout.
  await button(page, "Confirm order").click();
  await expect(heading(page, "Congratulations")).toBeVisible();
  // One request for the permission, although "Confirm order" was clicked twice.
  expect(app.asked("FirebaseMessaging.requestPermissions")).toHaveLength(1);
  await button(page, "Copy order code").click();
  await expect(page.getByText("Order Code successfully copied")).toBeVisible();
  // The pattern is tied to the end only: any text may precede the code, but nothing may follow its
  // digits.
  expect(app.asked("Clipboard.write")).toEqual([{ string: expect.stringMatching(/D-\d+$/) }]);
  // Back from the finished order leads to Home and not into the checkout again.
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});

test("a link starts the app; the back key leads home and then out", async ({ app, page }) => {
  await app.rememberGuest();
  // Here the link is what starts the app. Further down another address with a different scheme
  // reaches the running app as an event, and both must end on the same screen.
  await app.open({ link: "https://zelvo.example/dl/offers" });
  await expect(heading(page, "Offers For You")).toBeVisible();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
  app.happen("App.appUrlOpen", { url: "zxing://host_zelvo_offers" });
  await expect(heading(page, "Offers For You")).toBeVisible();
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
  // On Home the first press only shows the notice, and the next one closes the app.
  await app.back();
  await expect(page.getByText("Press again to exit the program")).toBeVisible();
  await app.back();
  await expect(page.getByText("The app is closed")).toBeVisible();
});

test("a message goes with the tab that is left, and with the screen that the back key closes", async ({ app, page }) => {
  await app.fault({ path: "/settings/review", status: 500 });
  await app.fillCart({ customer_id: nusrat.id });
  await app.rememberCustomer(nusrat);
  await app.open();
  await tab(page, "Cart").click();
  await expect(button(page, "Increase")).toBeVisible();
  // Set only after the cart has been shown, so that loading it succeeds and the change of quantity
  // is what fails. Nine failures leave room for repeated requests.
  await app.fault({ path: "/cart/", status: 503, times: 9 });
  await button(page, "Increase").click();
  await expect(page.getByRole("alert")).toBeVisible();
  await tab(page, "Menu").click();
  // A trial click waits until the button is visible, stable and not covered, but doesn't press it.
  // That proves the menu is ready while the test stays on it.
  await button(page, "Your Profile").click({ trial: true });
  // `count()` looks once and doesn't wait, so the alert must already be gone. An assertion that
  // retries would also pass if the message merely ran out of time later.
  expect(await page.getByRole("alert").count()).toBe(0);

  await button(page, "Your Profile").click();
  await button(page, "Name: Nusrat Jahan").click();
  await page.getByRole("textbox", { name: "Enter New Name" }).fill("Nusrat");
  // No status is given here: the refusal is the `code` of 400 within the body, and its message
  // must reach the screen word for word.
  await app.fault({ path: "/edit", body: { code: 400, message: "This name can’t be used" } });
  await button(page, "UPDATE").click();
  const message = page.getByText("This name can’t be used");
  await expect(message).toBeVisible();
  await app.back();
  // Waits until the profile has closed, because the count after it is taken at once and would
  // otherwise be read too early.
  await expect(heading(page, "Profile")).toBeHidden();
  expect(await message.count()).toBe(0);
});

test("an update is asked of the store before the app closes", async ({ app, page }) => {
  const data = { title: "A safer app", body: "Please update.", has_update: 1, is_critical: 1 };
  // The answer has to be in place before the app opens, as the question about the update comes up
  // at the start.
  await app.fault({ path: "/v1/versions", body: { code: 200, data } });
  await app.open();
  await button(page, "Update Now").click();
  await expect(page.getByText("The app is closed")).toBeVisible();
  // The calls stay in the order in which they were made, so the comparison fails if the app closes
  // before the store is opened, or if either is called twice.
  expect(app.calls.map(({ method }) => method).filter((method) => /openUrl|exitApp/.test(method))).toEqual(["AppLauncher.openUrl", "App.exitApp"]);
});

test("the camera, the phone book, the share sheet and a page of others open from the menu", async ({ app, page }) => {
  await app.fault({ path: "/settings/review", status: 500 });
  await app.rememberCustomer(nusrat);
  await app.remember({ referral: nusrat.referral });
  await app.open();
  await tab(page, "Menu").click();
  await button(page, "Your Profile").click();
  await button(page, "Change profile picture").click();
  // One picture has two addresses: `uri` is its place on the phone, while `webPath` is what the
  // page can fetch. The route on the next line answers the second and must be there before
  // "Gallery" is clicked.
  app.answers["Camera.chooseFromGallery"] = () => ({ results: [{ uri: "/data/cache/me.svg", webPath: `${app.url}/picture` }] });
  await page.route("**/picture", (route) => route.fulfill({ contentType: "image/svg+xml", body: "<svg xmlns='http://www.w3.org/2000/svg'/>" }));
  await button(page, "Gallery").click();
  // Polled because the upload goes on after the click. The stored picture must be the uploaded
  // one, not the file in the phone's cache.
  await expect.poll(() => app.stored("profile_picture")).toContain("/uploads/");
  // The cached copy is removed by its name within a directory: "/data/cache/me.svg" becomes
  // "me.svg" in CACHE.
  await expect.poll(() => app.asked("Filesystem.deleteFile")).toEqual([{ path: "me.svg", directory: "CACHE" }]);
  // Waits for the loader: nobody leaves before the picture's end is known.
  await button(page, "Back").click();

  app.answers["Share.share"] = () => ({ activityType: "sms" });
  await button(page, "Refer & Get Discount").click();
  await button(page, "SHARE NOW").click();
  // `toMatchObject` also compares the length of an array, so this asks for exactly one share.
  await expect.poll(() => app.asked("Share.share")).toMatchObject([{ text: expect.stringContaining(`MY CODE: ${nusrat.referral}`) }]);
  await app.back();

  // The camera stays ungranted even after the request and only the photos are allowed. The chat
  // must open all the same.
  app.answers["Camera.checkPermissions"] = () => ({ camera: "prompt", photos: "prompt" });
  app.answers["Camera.requestPermissions"] = () => ({ camera: "prompt", photos: "granted" });
  await button(page, "Help").click();
  await button(page, /Let's Call/).click();
  await expect.poll(() => app.asked("AppLauncher.openUrl")).toEqual([{ url: "tel:17347" }]);
  await button(page, /Let's Chat/).click();
  // The page may be placed several times, and only the last placement tells where it lies now.
  // Before the first one `at(-1)` is undefined, which doesn't match, so the poll goes on.
  await expect.poll(() => app.asked("ForeignPage.place").at(-1)).toMatchObject({ visible: true, width: page.viewportSize()!.width });
  // The foreign page reports that it had nowhere to go back to. The back key then closes it and
  // leaves the help screen standing.
  app.answers["ForeignPage.goBack"] = () => ({ went: false });
  await app.back();
  await expect(heading(page, "Tell us how we can help you?")).toBeVisible();
  await expect.poll(() => app.asked("ForeignPage.close")).toHaveLength(1);
});

test("a photo outlives the app, which Android ends behind the camera", async ({ app, page }) => {
  // The app is opened twice in this test, so the review request has to fail twice.
  await app.fault({ path: "/settings/review", times: 2, status: 500 });
  await app.rememberCustomer(nusrat);
  const goToCamera = async () => {
    await app.open();
    await tab(page, "Menu").click();
    await button(page, "Your Profile").click();
    await button(page, "Change profile picture").click();
    await button(page, "Camera").click();
  };
  // A promise that never settles: the first run of the app asks for a photo and never hears of it.
  app.answers["Camera.getPhoto"] = () => new Promise(() => {});
  await goToCamera();
  // The request must have been made before the restart, or there would be no photo to restore.
  await expect.poll(() => app.asked("Camera.getPhoto")).toHaveLength(1);

  await page.route("**/photo", (route) => route.fulfill({ contentType: "image/svg+xml", body: "<svg xmlns='http://www.w3.org/2000/svg'/>" }));
  const data = { path: "file:///data/cache/me.svg", webPath: `${app.url}/photo` };
  // The photo comes back as an event for the new run, in place of the answer that the ended run
  // was waiting for.
  app.restartWith("App.appRestoredResult", { pluginId: "Camera", methodName: "getPhoto", success: true, data });
  await goToCamera();
  await expect.poll(() => app.stored("profile_picture")).toContain("/uploads/");
  // One request for a photo is on record, although "Camera" was clicked in both runs.
  expect(app.asked("Camera.getPhoto")).toHaveLength(1);
  // Unlike a picture from the gallery, this file is deleted by the full path that came with the
  // result, without a directory.
  await expect.poll(() => app.asked("Filesystem.deleteFile")).toEqual([{ path: data.path }]);
});

test("an order's map lies in a page of its own, its papers open outside, and the way back leads home", async ({ app, page }) => {
  // Brings the job along before the app opens, so that the order already offers its live tracking.
  // The link below names the same job.
  await app.control("orders", { job: 905211, until: "expert_on_the_way" });
  await app.fault({ path: "/settings/review", times: 2, status: 500 });
  await app.rememberCustomer(nusrat);
  app.answers["ForeignPage.runScript"] = () => undefined;
  await app.open({ link: "https://zelvo.example/dl/orders/905211" });
  await button(page, "Live tracking").click();
  await expect.poll(() => app.asked("ForeignPage.open")).toMatchObject([{ address: `${app.url}/pages/tracking/905211` }]);
  // The app runs a script of its own inside the tracking page, and the script refers to the class
  // names of MapLibre's controls.
  await expect.poll(() => app.asked("ForeignPage.runScript")).toMatchObject([{ code: expect.stringContaining("maplibregl-ctrl-") }]);
  // Closes the map only: the order lies beneath it, with the button for its quotation.
  await app.back();
  await button(page, "Download Quotation").click();
  await expect.poll(() => app.asked("AppLauncher.openUrl")).toEqual([{ url: `${app.url}/pages/invoice/905211` }]);
  // The app was started by a link straight to the order, so no earlier screen exists and back has
  // to lead to Home.
  await app.back();
  await expect(tab(page, "Home")).toHaveAttribute("aria-current", "page");
});

test("a receiver is taken from the phone book, once the settings allow it", async ({ app, page }) => {
  await app.fault({ path: "/settings/review", status: 500 });
  await app.fillCart({ customer_id: nusrat.id });
  await app.rememberCustomer(nusrat);
  // Both permission answers read this variable when they are called. Changing it later therefore
  // changes what the app is told, without new answers.
  let readContacts = "denied";
  app.answers["CapacitorContacts.checkPermissions"] = () => ({ readContacts });
  app.answers["CapacitorContacts.requestPermissions"] = () => ({ readContacts });
  app.answers["CapacitorContacts.pickContacts"] = () => ({ contacts: [{ fullName: "Imran Kabir", phoneNumbers: [{ value: "01921-730045" }] }] });
  app.answers["NativeSettings.openAndroid"] = () => ({ status: true });
  await app.open();
  await tab(page, "Cart").click();
  await button(page, /^Nusrat Jahan .* Gulshan 2/).click();
  await button(page, "For Me").click();
  await button(page, "Allow contact access").click();
  await button(page, "Settings").click();
  await expect.poll(() => app.asked("NativeSettings.openAndroid")).toHaveLength(1);
  // Stands for the customer allowing access in the settings. It must come after the settings were
  // opened and before the app checks again.
  readContacts = "granted";
  await button(page, "Allow contact access").click();
  // The contact's "01921-730045" loses its hyphen and gains +88 in front.
  await expect(page.getByText("+8801921730045")).toBeVisible();
});

test("a push message is shown with its picture, and a tap opens what it is about", async ({ app, page }) => {
  await app.rememberGuest();
  await app.open();
  await expect(tab(page, "Home")).toBeVisible();
  // `notification.picture` is a single flat key with a dot in its name, not an object within an
  // object.
  const data = { event_type: "GiftCard", "notification.picture": `${app.url}/old_web_view.html` };
  app.happen("FirebaseMessaging.notificationReceived", { notification: { id: "7", title: "Eid offer", body: "Half the price", data } });
  await expect.poll(() => app.asked("LocalNotifications.show")).toMatchObject([{ title: "Eid offer", picture: expect.stringMatching(/^PCFkb2N0eXBl/) }]);
  // The tap hands back the very payload that the app gave to the notification. The event type must
  // have survived in it, since "GiftCard" is what leads to the voucher screen.
  app.happen("LocalNotifications.tapped", { payload: app.asked("LocalNotifications.show")[0].payload });
  await expect(heading(page, "Purchase Voucher")).toBeVisible();
});

test("whoever has left the phone's list of accounts can ask for it again, and only that answer counts", async ({ app, page }) => {
  await app.configure({ VITE_FACEBOOK_APP_ID: "face", VITE_GOOGLE_AUTH_CLIENT_ID: "google" });
  for (const method of ["FacebookEvents.start", "SocialLogin.initialize", "SocialLogin.logout"]) app.answers[method] = () => undefined;
  // Each call of the login adds one function here, and calling it answers that very request. The
  // test can thus answer an older list after a newer one has been opened.
  const lists: ((email: string) => void)[] = [];
  app.answers["SocialLogin.login"] = () =>
    new Promise((choose) => {
      lists.push((email) => {
        // Shaped like a JSON Web Token, with three parts between dots. Only the middle one is
        // filled, with the account as Base64 of its JSON.
        const idToken = `.${btoa(JSON.stringify({ sub: "1", email }))}.`;
        choose({ provider: "google", result: { idToken, profile: { id: "1", email } } });
      });
    });
  const comesToFront = (isActive: boolean) => app.happen("App.appStateChange", { isActive });
  // Installed before the app opens, so that the app's timers run on the clock that the test moves.
  await page.clock.install();
  await app.open();
  await button(page, "Continue with Google").click();
  await expect.poll(() => lists).toHaveLength(1);
  // Somebody looks at the list for long. It closes once they have chosen, and the phone goes on for a moment.
  await page.clock.fastForward(60_000);
  comesToFront(true);
  // Neither click may bring up another list. The count of 2 further down leaves room only for the
  // first click and the one after the app was left.
  for (const name of ["Google", "Facebook"]) await button(page, `Continue with ${name}`).click();
  // The home key, and the app again.
  comesToFront(false);
  // Leaving the app and returning to it ends the wait for the first list, so Google may be asked
  // anew.
  comesToFront(true);
  await button(page, "Continue with Google").click();
  await expect.poll(() => lists).toHaveLength(2);
  // The abandoned list answers first, and with another account. Its answer must be dropped, so
  // Tanvir is signed in and a single login request is sent.
  lists[0]!(nusrat.email!);
  lists[1]!(tanvir.email!);
  await button(page, "My current location").click();
  expect(await app.stored("user_name")).toBe(tanvir.name);
  expect(await app.requests("/login/gmail")).toHaveLength(1);
});

test("with their credentials, the outside services know who signs in and out", async ({ app, page }) => {
  await app.configure({ VITE_ONESIGNAL_APP_ID: "one", VITE_FACEBOOK_APP_ID: "face", VITE_GOOGLE_AUTH_CLIENT_ID: "google" });
  // Yields full names such as "OneSignalCapacitor.addSms", which the loop below gives an empty
  // answer.
  const done = ["initialize", "login", "logout", "addSms"].map((method) => `OneSignalCapacitor.${method}`);
  for (const method of [...done, "FacebookEvents.start", "FacebookEvents.logEvent", "SocialLogin.initialize", "SocialLogin.logout"]) {
    app.answers[method] = () => undefined;
  }
  app.answers["OneSignalCapacitor.requestPermission"] = () => ({ permission: true });
  const idToken = `.${btoa(JSON.stringify({ sub: "1", name: nusrat.name, email: nusrat.email }))}.`;
  const profile = { id: "1", name: nusrat.name, email: nusrat.email };
  let choose = () => {};
  // The executor runs at once, so `choose` is already the real resolver when the login is
  // answered.
  const chosen = new Promise<void>((resolve) => (choose = resolve));
  app.answers["SocialLogin.login"] = () => chosen.then(() => ({ provider: "google", result: { idToken, profile } }));
  await app.fault({ path: "/settings/review", status: 500 });
  await page.clock.install();
  await app.open();
  await button(page, "Continue with Google").click();
  // The phone takes its time to list the accounts, and is asked for them once.
  await page.clock.fastForward(1000);
  await button(page, "Continue with Google").click();
  // Released only after the second click, so both clicks fall into the time in which the first
  // request is still open.
  choose();
  await button(page, "My current location").click();
  expect(app.asked("SocialLogin.login")).toHaveLength(1);
  await tab(page, "Menu").click();
  await expect(button(page, /^Nusrat Jahan/)).toBeVisible();
  // The last call counts, as the app may have reported something else before the sign-in. The
  // number is handed over as a string.
  expect(app.asked("OneSignalCapacitor.login").at(-1)).toEqual({ externalId: String(nusrat.id) });
  expect(app.asked("FacebookEvents.start").at(-1)).toMatchObject({ appId: "face", userId: String(nusrat.id) });

  await button(page, "Log out").click();
  await button(page, "Logout").click();
  await expect(button(page, "Continue with Phone")).toBeVisible();
  expect(await app.stored("remember")).toBeNull();
  expect(app.asked("OneSignalCapacitor.logout")).toHaveLength(1);
  // With OneSignal configured, the permission is asked through it alone. In the first test, which
  // configures nothing, Firebase is asked instead.
  expect([app.asked("OneSignalCapacitor.requestPermission").length, app.asked("FirebaseMessaging.requestPermissions").length]).toEqual([1, 0]);
  expect(app.asked("ForeignPage.forgetVisits")).toHaveLength(1);
  expect(app.asked("FirebaseCrashlytics.setUserId").at(-1)).toEqual({ userId: "" });
  // Earlier logouts may be on record, so only the last two are compared: both providers are signed
  // out, whichever was used to sign in.
  expect(app.asked("SocialLogin.logout").slice(-2)).toEqual([{ provider: "facebook" }, { provider: "google" }]);

  // The app's own page goes on without what it had stored: pictures are kept anew.
  await button(page, "Continue with Google").click();
  await button(page, "My current location").click();
  await expect(page.locator("img[src^='blob:']").first()).toBeVisible();
});

test("a gateway's page makes room for the question about leaving it, and its success page is never opened", async ({ app, page }) => {
  await app.fault({ path: "/settings/review", status: 500 });
  await app.rememberCustomer(nusrat);
  await app.open();
  await button(page, "Pay Now").click();
  await page.getByRole("radio", { name: "Nagad" }).click();
  await button(page, "Pay now").click();
  // Tells whether the gateway's page shows now, by its last placement. It is undefined until there
  // is one, so a poll for `true` simply waits.
  const isSeen = () => app.asked("ForeignPage.place").at(-1)?.visible;
  await expect.poll(isSeen).toBe(true);
  // The back key doesn't close the gateway's page but hides it, so that the app's own question can
  // be seen. "Continue" brings the same page back.
  await app.back();
  await expect(heading(page, "Payment not completed!")).toBeVisible();
  await expect.poll(isSeen).toBe(false);
  await button(page, "Continue").click();
  await expect.poll(isSeen).toBe(true);

  const [{ id, address }] = app.asked("ForeignPage.open");
  // The test calls the gateway's address itself, in place of a click within the foreign page.
  await fetch(`${address}/pay?notice=none`);
  // The success address is reported twice with a slight difference, so comparing whole addresses
  // wouldn't reveal the repetition.
  for (const again of ["", "&again=1"]) app.follow(id, `${address}/success?status=VALID${again}`);
  await expect(page.getByText("Your payment of BDT 1,000 has been successfully completed.")).toBeVisible();
  // An empty list means the app never told the foreign page to go on to the success address. It
  // takes the address as news and shows its own message.
  expect(app.asked("ForeignPage.navigate")).toEqual([]);
  expect(await app.requests("/v2/transactions/")).toHaveLength(2);
});

test("a gateway that posts its form to the success page, or leads nowhere, has been paid", async ({ app, page }) => {
  await app.rememberCustomer(nusrat);
  // Leads from a fresh start to a paid gateway page. The app hasn't been told of the payment when
  // this returns, and each caller then lets it find out in a different way.
  const pay = async () => {
    // The question about the last job would lie over the button.
    await app.fault({ path: "/settings/review", status: 500 });
    await app.open();
    await button(page, "Pay Now").click();
    await page.getByRole("radio", { name: "Nagad" }).click();
    await button(page, "Pay now").click();
    await expect.poll(() => app.asked("ForeignPage.place").at(-1)?.visible).toBe(true);
    // The last opened page is taken, because this function runs twice in the test.
    const { id, address } = app.asked("ForeignPage.open").at(-1);
    await fetch(`${address}/pay`);
    return { id, address };
  };
  const { id, address } = await pay();
  // The page is reported as already loaded here, not as an address about to be followed, so the
  // app has no chance to stop it first.
  app.load(id, `${address}/success`);
  await expect(page.getByText("Your payment of BDT 1,000 has been successfully completed.")).toBeVisible();

  // Puts the local service back, so that the same job can be paid a second time.
  await app.control("reset");
  await pay();
  // No success address arrives this time. On the back key the app has to learn that the money was
  // paid, and show that instead of "Payment not completed!".
  await app.back();
  await expect(page.getByText("Your payment of BDT 1,000 has been successfully completed.")).toBeVisible();
});

test("money goes from the wallet to somebody in the phone book", async ({ app, page }) => {
  app.answers["CapacitorContacts.checkPermissions"] = () => ({ readContacts: "granted" });
  // The contact's "+880 1712-345678" must be shown as "01712345678": without the +88, the space
  // and the hyphen.
  app.answers["CapacitorContacts.getContacts"] = () => ({ contacts: [{ fullName: "Nusrat", phoneNumbers: [{ value: "+880 1712-345678" }] }] });
  await app.rememberWallet(tanvir);
  await app.openWallet({ pin: tanvirsWallet.pin });
  await button(page, "Send Money").click();
  await button(page, /^Nusrat/).click();
  await expect(page.getByText("01712345678", { exact: true })).toBeVisible();
  await page.getByLabel("Amount").fill("120");
  await button(page, "Continue").click();
  await page.getByRole("textbox", { name: "PIN" }).fill(tanvirsWallet.pin);
  await button(page, "Continue").click();
  const slide = page.getByRole("slider");
  // The slider is moved by keys, each press awaited before the next. Enter comes only after the
  // tenth step.
  for (let step = 0; step < 10; step++) await slide.press("ArrowRight");
  await slide.press("Enter");
  await expect(heading(page, "Send money successful")).toBeVisible();
  await expect(page.getByText(nusratsWallet.msisdn, { exact: true })).toBeVisible();
  const [check] = await app.requests("config/aml");
  // The check has to describe the phone and not the browser that runs the test, in the body and in
  // the user agent alike. Further fields in the body are allowed.
  expect(check!.body).toMatchObject({ fullName: "SP1A.210812.016", phoneOs: "android", osVersion: "12", phoneBrand: "Nokia G21" });
  expect(check!.headers["user-agent"]).toBe("Nokia G21 REL HMD Global");
});

test("a meter is charged and its receipt handed on; a phone in the phone book is recharged", async ({ app, page }) => {
  app.answers["CapacitorContacts.checkPermissions"] = () => ({ readContacts: "granted" });
  app.answers["CapacitorContacts.getContacts"] = () => ({ contacts: [{ fullName: "Tanvir", phoneNumbers: [{ value: "+880 1911-223344" }] }] });
  // Echoes the path it is given, so the app is free to choose the name of the receipt's file.
  app.answers["Filesystem.writeFile"] = ({ path }) => ({ uri: `file:///cache/${path}` });
  app.answers["Share.share"] = () => ({ activityType: "chat" });
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin: nusratsWallet.pin });
  await button(page, "Pay Bill").click();
  await button(page, "Electricity").click();
  await button(page, "BPDB (Prepaid)").click();
  await page.getByLabel("Meter Number").fill("01234");
  await page.getByLabel("Amount (Taka)").fill("500");
  await button(page, "Next").click();
  // The PIN is entered on the keys shown on the screen, one click per digit and in order, not
  // typed into a field.
  for (const digit of nusratsWallet.pin) await button(page, digit).click();
  // Looked up within the dialog, because the form behind it has a "Next" of its own.
  await page.getByRole("dialog").getByRole("button", { name: "Next" }).click();
  await button(page, "Confirm").click();
  // 500 was typed in, and 5 more are paid on top.
  await expect(page.getByText("505 Taka has been paid successfully.")).toBeVisible();
  await app.back();
  await button(page, "Share").click();
  await expect.poll(() => app.asked("Share.share")).toHaveLength(1);
  // The meter number keeps its leading zero, and the token begins with a group of four digits and
  // a hyphen.
  expect(app.asked("Share.share")[0]).toMatchObject({ text: expect.stringMatching(/^Your token for Meter: 01234 is \d{4}-/) });
  await app.back();

  await button(page, "See others").click();
  await button(page, "Mobile Recharge").click();
  await button(page, /^Tanvir/).click();
  await button(page, "Banglalink").click();
  await page.getByLabel("Amount").fill("50");
  await button(page, "Continue").click();
  await page.getByRole("radio", { name: "Prepaid" }).check();
  await page.getByRole("textbox", { name: "PIN" }).fill(nusratsWallet.pin);
  await button(page, "Continue").click();
  await app.slideToConfirm();
  await expect(page.getByText("Request received successfully")).toBeVisible();
  await app.back();
  await expect(page.getByText("Available balance")).toBeVisible();
});

test("money comes over a bank's page, which fails at first and then tells its end twice", async ({ app, page }) => {
  // Sends the named events one after another for one page, which `id` ties to the request that
  // opened it.
  const events = (id: string, address: string, ...names: string[]) => {
    for (const event of names) app.happen("ForeignPage.page", { id, event, address });
  };
  // "finished" still follows "failed", so the app must not take the end of loading for success and
  // cover its error message.
  app.answers["ForeignPage.open"] = ({ id, address }) => events(id, address, "started", "failed", "finished");
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin: nusratsWallet.pin });
  await button(page, "Add Money").first().click();
  await button(page, "MTB Bank").click();
  await button(page, /^Nusrat Jahan/).click();
  await button(page, "৳500").click();
  await button(page, "Next").click();
  await page.getByRole("textbox", { name: "PIN" }).fill(nusratsWallet.pin);
  await button(page, "Confirm").click();
  await app.slideToConfirm();
  await expect(heading(page, "This couldn’t be loaded")).toBeVisible();
  // The failed page is kept out of sight, or it would lie over the message and its "Try Again".
  await expect.poll(() => app.asked("ForeignPage.place").at(-1)).toMatchObject({ visible: false });

  // Exchanged before "Try Again" is clicked, so the second opening meets a bank that works.
  app.answers["ForeignPage.open"] = async ({ id, address }) => {
    events(id, address, "started", "finished");
    const answered = await (await fetch(`${address}/yes`)).text();
    // Takes the link out of the bank's answer. An href of "/end?a=1&amp;b=2" is first turned into
    // "/end?a=1&b=2" and then resolved against the page's own address.
    const end = new URL(/href="([^"]+)"/.exec(answered)![1]!.replaceAll("&amp;", "&"), address).href;
    // The final address is started and finished twice. The money must still be added once, which
    // the single "add-money/execute" request proves.
    events(id, end, "started", "finished", "started", "finished");
  };
  await button(page, "Try Again").click();
  await expect(page.getByText("Add Money successful")).toBeVisible();
  expect(await app.requests("add-money/execute")).toHaveLength(1);
});
