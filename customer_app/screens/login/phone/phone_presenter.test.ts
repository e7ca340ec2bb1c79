/*
 * Sends codes to a mistyped and then a corrected number through one presenter, and lets the
 * answers arrive in that order. The first must leave the phone screen on top, and the second must
 * open the code step for the corrected number.
 */
import { ViewContext } from "toolkit/view_state.ts";
import { afterAll, expect, test, vi } from "vitest";
import { Marketplace } from "../../../testing/marketplace.ts";
import { NavigationUtil } from "../../../utils/navigation_util.tsx";
import { PhonePresenter } from "./phone_presenter.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test("whoever has corrected their number types the code that is sent there", async () => {
  await marketplace.reset();
  // Both replies are set up for two uses, one for each shootOtp call.
  await marketplace.fault({ path: "/generate/token", body: { code: 200, token: "token" }, times: 2 });
  await marketplace.fault({ path: "/shoot-otp", body: { code: 200, message: "Good", can_retry_after: 60 }, times: 2 });
  const navigator = NavigationUtil.navigatorKey;
  const screen = new ViewContext(navigator, navigator.open("page", "phone").entry);
  const presenter = new PhonePresenter({ onShowLoader: vi.fn(), onError: vi.fn() }, {});
  // Both calls share one presenter because the number wanted last is kept per instance.
  const sendTo = (mobile: string) => marketplace.lateAnswer({ path: "/shoot-otp" }, () => void presenter.shootOtp(mobile, screen));
  const wrong = await sendTo("+8801712345687");
  const right = await sendTo("+8801712345678");
  await wrong.arrived();
  expect(screen.onTop).toBe(true);
  await right.arrived();
  expect(navigator.top?.content).toMatchObject({ props: { mobile: "+8801712345678" } });
});
