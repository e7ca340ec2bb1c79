/*
 * Checks, against a local marketplace, that the rating page fits its questions to the star chosen
 * last.
 */
import { afterAll, expect, test, vi } from "vitest";
import { ViewContext } from "toolkit/view_state.ts";
import { nusrat } from "local_services/seed/people.ts";
import { Marketplace } from "../../testing/marketplace.ts";
import { NavigationUtil } from "../../utils/navigation_util.tsx";
import { RatingReviewViewState } from "./rating_review_view.tsx";

const marketplace = await Marketplace.start();
afterAll(() => marketplace.close());

test("questions that come late are those for the stars that were chosen meanwhile", async () => {
  await marketplace.reset();
  await marketplace.signIn(nusrat);
  const navigator = NavigationUtil.navigatorKey;
  const state = new RatingReviewViewState(new ViewContext(navigator, navigator.open("page", null).entry), { stars: 2, jobId: 904_876 });
  state.initState();
  // Chosen while the load begun for two stars is still under way. The fourth setting, "Good", and
  // its title must win, so the load has to look at the stars when its answer arrives and not when
  // it starts.
  state.choose(4);
  await vi.waitFor(() => expect(state.setting?.name).toBe("Good"));
  expect(state.titles.ticks).toBe("What did you like?");
});
