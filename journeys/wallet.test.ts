/*
 * Uses an opened wallet to send and accept money, show the balance, look up transactions and ask
 * for statements, also when answers fail or money moves elsewhere. The hook opens the wallet
 * before each test, and from there the sums build on one another, so steps can't be swapped
 * without working out the balances again. Failures are set with app.fault just before the step
 * they should hit. The two phone tests supply the answers of the phone's plugins in app.answers
 * and read the calls made to them with app.asked.
 */
import { nusrat } from "local_services/seed/people.ts";
import { nusratsWallet, tanvirsWallet } from "local_services/wallet/wallets.ts";
import { button, expect, field, heading, says, test } from "./app.ts";
import { test as onPhone } from "./phone.ts";

const { pin } = nusratsWallet;

// Playwright ties a hook to the file, not to one test function, so it also runs before the tests
// declared with onPhone. The person has to be remembered before the wallet is opened with the PIN.
test.beforeEach(async ({ app }) => {
  await app.rememberWallet(nusrat);
  await app.openWallet({ pin });
});

test("money goes to another wallet, once its number, the amount and the PIN are right", async ({ app, page }) => {
  await button(page, "Send Money").click();
  const search = page.getByRole("searchbox");
  // The search text is also looked for in the button's name, so a person's name works here as well
  // as a number.
  const choose = async (number: string) => {
    await search.fill(number);
    await button(page, new RegExp(number)).click();
  };
  await choose("01799999999");
  await says(page, "This number is not registered in ZelvoPay");
  await choose("01712345678");
  await says(page, "You can't send money to yourself");
  // A greeting is for one person.
  await choose("Farhana");
  // The greeting is picked for Farhana and then left by going back. That eventTag is null in the
  // request further down shows that it didn't pass to the next person.
  await button(page, "Birthday").click();
  await app.back();
  await choose("01911223344");

  // The wallet holds 6495, so 6496 is the smallest whole sum that is too much.
  await field(page, "Amount").fill("6496");
  await expect(page.getByText("Insufficient balance")).toBeVisible();
  await expect(button(page, "Continue")).toBeDisabled();
  await field(page, "Amount").fill("10.5");
  await expect(button(page, "Continue")).toBeDisabled();
  await field(page, "Amount").fill("100");
  await button(page, "Continue").click();

  await field(page, "PIN").fill("111111");
  await button(page, "Continue").click();
  await expect(page.getByText("pin does not match you have 2 attempt. Entering the wrong PIN multiple times")).toBeVisible();
  await button(page, "OK").click();
  // A wrong PIN must stop the payment before this is asked for; the count is taken before the
  // right PIN is entered.
  expect(await app.requests("config/aml")).toHaveLength(0);
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  // The fee of 5 is added to the 100, which makes 105, and 6495 less 105 leaves 6390.
  for (const text of ["৳100", "৳5.0", "৳105.0", "6390.00"]) await expect(page.getByText(text, { exact: true }).last()).toBeVisible();

  // A slide that ends at 0.7 of the way must not pay. The check that there is a single send
  // request proves it, as a payment from this slide would make a second one.
  await app.slideToConfirm(0.7);
  await app.slideToConfirm();
  await expect(page.getByText("Send money successful")).toBeVisible();
  await expect(page.getByText("Available Balance now ৳6390")).toBeVisible();
  const [sent, ...more] = await app.requests("send/c2c");
  expect(more).toHaveLength(0);
  expect(sent!.body).toMatchObject({ amount: "100", destinationWallet: tanvirsWallet.msisdn, eventTag: null });

  await app.back();
  await expect(page.getByText("Available balance")).toBeVisible();
  await expect(button(page, /Send Money Tanvir Ahmed/).first()).toContainText("৳100.00");
});

test("without an answer nobody pays twice: the wallet says what it doesn't know, and finds out", async ({ app, page }) => {
  await button(page, "Accept").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  // What it held before the payment tells which line is new.
  await expect.poll(() => app.requests("usertransectionreport")).toHaveLength(2);
  // The payment takes effect although its answer is a 502, which is why the wallet can find it
  // later.
  await app.fault({ path: "/accept", status: 502, afterwards: true });
  // Set only after the poll above, so that the reading from before the payment is a real one. The
  // three failures then keep the wallet from finding out by itself, until Check again gets an
  // answer.
  await app.fault({ path: "usertransectionreport", status: 502, times: 3 });
  await app.slideToConfirm();
  await expect(heading(page, "No answer so far")).toBeVisible();
  await expect(page.getByRole("alert")).toBeHidden({ timeout: 1000 });
  await button(page, "Close").click();
  await expect(page.getByText("We don't know yet whether your payment of ৳250 to Tanvir Ahmed went through.")).toBeVisible();
  await button(page, "Check again").click();
  await expect(page.getByText("Your payment of ৳250 to Tanvir Ahmed went through")).toBeVisible();
  await expect(page.getByText("We don't know yet")).toBeHidden();
  await expect(button(page, /Send Money Tanvir Ahmed/).first()).toContainText("৳250.00");
});

test("the home shows what the service offers, and the balance only when asked", async ({ app, page }) => {
  await expect(page.getByText("৳*******")).toBeVisible();
  // The one that is read at the start isn't shown.
  await expect.poll(() => app.requests("account/balance")).toHaveLength(1);
  await app.fault({ path: "account/balance", status: 500 });
  await button(page, "Show balance").click();
  await expect(page.getByText("Your balance can't be loaded")).toBeVisible();
  await button(page, "Try Again").click();
  await expect(page.getByText("৳6495")).toBeVisible();
  await expect(page.getByText("Internal server error")).toBeHidden({ timeout: 1000 });
  // The balance is covered again without a press, and the longer timeout leaves time for that.
  await expect(page.getByText("৳*******")).toBeVisible({ timeout: 7000 });

  await app.fault({ path: "featapi/v1/features", status: 500 });
  // Opened once more because the home has already loaded its services in the hook, before the
  // fault was set.
  await app.openWallet({ pin });
  await expect(heading(page, "Your services can't be loaded")).toBeVisible();
  await expect(button(page, "History")).toBeHidden();
  await button(page, "Try Again").click();
  await button(page, "See others").click();
  await expect(page.getByRole("dialog").getByRole("button", { name: "Transfer Money" })).toBeVisible();
});

test("what happens elsewhere is seen when the app comes to the front, and takes nothing that is being typed", async ({ app, page }) => {
  // Calls the service directly instead of through the page, so the app isn't told of the change.
  // The status isn't checked: a refused call shows up only in the expectations that follow.
  const elsewhere = async (method: string, path: string, data?: object) => {
    const headers = { module: "bG9jYWxnYXRld2F5" };
    return (await page.request.fetch(`${app.url}/wallet/middleware/${path}`, { method, headers, data })).json();
  };
  const tanvirPays = async (amount: number) => {
    const [from, to] = [tanvirsWallet, nusratsWallet];
    const money = { sourceWallet: from.msisdn, sourceWalletPin: from.pin, destinationWallet: to.msisdn, amount };
    await elsewhere("POST", "walletpayapi/v1/wallet-transactions/send/c2c", money);
  };
  // Only the event is sent; the page's visibility itself doesn't change. The app has to take the
  // event as its sign to read again.
  const comeToTheFront = () => page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));

  // A locator is looked up anew at each use, so this means whichever entry is first at that
  // moment.
  const latest = button(page, /৳.*Charge/).first();
  await expect(latest).toBeVisible();
  await tanvirPays(50);
  // No return to the front is played here: asking for the balance has to bring the list up to date
  // as well.
  await button(page, "Show balance").click();
  await expect(latest).toContainText("৳50.00");
  await button(page, "Hide balance").click();

  await expect(button(page, "See all (2)")).toBeVisible();
  const { payload } = await elsewhere("GET", `reqmapi/v1/request-money/${nusratsWallet.msisdn}/received`);
  // All received requests are turned down, so Accept has to vanish from the home once the app
  // reads them again.
  for (const { id } of payload) await elsewhere("PUT", `reqmapi/v1/request-money/${id}/reject`, { msisdn: nusratsWallet.msisdn });
  // Has to come before the payment of 1200, which is then shown as pending until settle is called.
  await app.control("moves", { status: "pending" });
  await tanvirPays(1200);
  await comeToTheFront();
  await expect(button(page, "Accept")).toBeHidden();
  await expect(button(page, /Received Money Tanvir Ahmed/).first()).toContainText("৳1200.00");
  await button(page, /Received Money Tanvir Ahmed/).first().click();
  await expect(page.getByText("Pending", { exact: true })).toBeVisible();
  await app.control("settle");
  await comeToTheFront();
  await expect(page.getByText("Pending", { exact: true })).toBeHidden();
  await app.back();

  await tanvirPays(50);
  await button(page, "Send Money").click();
  await page.getByRole("searchbox").fill("01911223344");
  await button(page, /01911223344/).click();
  // 6495 and the payments of 50, 1200 and 50 make 7795, so the 8000 entered next is too much.
  await expect(page.getByText("৳7795")).toBeVisible();
  await field(page, "Amount").fill("8000");
  await expect(page.getByText("Insufficient balance")).toBeVisible();
  await app.fault({ path: "account/balance", status: 500 });
  await comeToTheFront();
  // An old balance refuses nothing, and nothing moves under the finger.
  await expect(page.getByText("Insufficient balance")).toBeHidden();
  await expect(button(page, "Try Again")).toBeHidden();
  // The fault is used up, so this reading gives 7795 again and the refusal returns. After another
  // 300 the wallet holds 8095, and 8000 is allowed without being typed again.
  await comeToTheFront();
  await expect(page.getByText("Insufficient balance")).toBeVisible();
  await tanvirPays(300);
  await comeToTheFront();
  await expect(page.getByText("Insufficient balance")).toBeHidden();
  await expect(field(page, "Amount")).toHaveValue("8000");
});

test("a transaction can be looked up, and a statement asked for and read", async ({ app, page }) => {
  await button(page, "History").click();
  await button(page, /Received Money/).click();
  await expect(page.getByText("Fund source")).toBeVisible();
  await button(page, "Copy Transaction ID").click();
  await says(page, "Transaction id successfully copied");
  // Both entries have the same empty id, so the id can't tell them apart. Pressing the one of 20
  // must still open 20 and not the 10 before it.
  const payload = [10, 20].map((Amount) => ({ Transaction_ID: "", Keyword: "SEND", Amount }));
  await app.fault({ path: "usertransectionreport", body: { issuccess: true, payload }, times: 9 });
  await app.back();
  await button(page, /৳20.00/).click();
  await expect(page.getByText("৳20.00").last()).toBeVisible();
  await app.back();

  await button(page, "Statement Request").click();
  await button(page, "Statement Requests").click();
  // Picking the range without filling in its dates must be refused, before a ready-made period is
  // tried.
  await page.getByLabel("Select Date Range").check();
  await button(page, "Confirm").click();
  await says(page, "Start date and end date cannot be empty");
  await page.getByLabel("Last 14 Days").check();
  await button(page, "Confirm").click();
  // The first Confirm only opens a dialog with a button of the same name, so the search is limited
  // to the dialog.
  await page.getByRole("dialog").getByRole("button", { name: "Confirm" }).click();
  await button(page, "Go back to statement").click();
  await button(page, /Last 15 days/).click();
  await expect(page.getByLabel("Page 1")).toBeVisible();
});

onPhone("on a phone, a contact gets money, and the receipt of it is shared", async ({ app, page }) => {
  app.answers["CapacitorContacts.checkPermissions"] = () => ({ readContacts: "granted" });
  // One contact has no number at all and must not upset the list. The other has its name under
  // displayName and its number with country code, space and hyphen, and still has to lead to
  // Tanvir's wallet.
  app.answers["CapacitorContacts.getContacts"] = () => ({
    contacts: [{ fullName: "Landline", phoneNumbers: [] }, { displayName: "Tanvir Bhai", phoneNumbers: [{ value: "+880 1911-223344" }] }],
  });
  // The path comes back inside the uri, so the check on Share.share shows both that the file was
  // written as shared.png and that the returned uri was passed on.
  app.answers["Filesystem.writeFile"] = ({ path }) => ({ uri: `file:///cache/${path}` });
  app.answers["Share.share"] = () => ({ activityType: "sms" });
  await button(page, "Send Money").click();
  await button(page, /Tanvir Bhai/).click();
  await field(page, "Amount").fill("50");
  await button(page, "Continue").click();
  await field(page, "PIN").fill(pin);
  await button(page, "Continue").click();
  await app.slideToConfirm();
  await button(page, "Go to home").click();

  await button(page, /Send Money Tanvir Ahmed/).first().click();
  await button(page, "Share").click();
  await expect.poll(() => app.asked("Share.share")).toEqual([{ text: "Check out this screenshot!", files: ["file:///cache/shared.png"] }]);
});

onPhone("on a phone, a statement lands among the downloads, and a press of back on the way misses nothing of it", async ({ app, page }) => {
  // The save is answered only when end is called. That holds the download open for as long as the
  // test needs to press back in the middle of it.
  const { promise: saved, resolve: end } = Promise.withResolvers<void>();
  app.answers["Downloads.save"] = () => saved.then(() => ({ id: "12" }));
  app.answers["Downloads.open"] = () => undefined;
  await button(page, "History").click();
  await button(page, "Statement Request").click();
  await button(page, "Statement Requests").click();
  await page.getByLabel("Last 7 Days").check();
  await button(page, "Confirm").click();
  await page.getByRole("dialog").getByRole("button", { name: "Confirm" }).click();
  await button(page, "Go back to statement").click();
  await button(page, /Last 7 days/).click();
  await expect(page.getByLabel("Page 1")).toBeVisible();
  await button(page, "Download").click();
  await expect(page.getByText("ডাউনলোড হচ্ছে...")).toBeVisible();
  await app.back();
  end();
  // The offer to open the report must still appear, though back was pressed before the download
  // ended.
  await button(page, "Open report").click();
  expect(app.asked("Downloads.save")).toEqual([{ url: expect.stringMatching(/\.pdf$/), name: expect.stringMatching(/^zelvo_pay_statement_\d{8}_\d+\.pdf$/) }]);
  // The id is the one the save answered with, so the app has to keep it until the report is
  // opened.
  await expect.poll(() => app.asked("Downloads.open")).toEqual([{ id: "12" }]);
});
