import { usePainted } from "toolkit/after_paint.ts";
import { HomeShimmerGrid } from "./home_shimmer_grid.tsx";
import { HomeShimmerMenu } from "./home_shimmer_menu.tsx";
import { HomeShimmerSmallBanner } from "./home_shimmer_small_banner.tsx";

/** Stands in for the sections while they load. */
export function HomeShimmerLoader() {
  // A home from the cache is there before the first paint: nothing is drawn for that moment.
  const isLasting = usePainted();
  if (!isLasting) return null;
  return (
    <div role="status" aria-label="Loading" className="pt-10">
      <HomeShimmerGrid />
      <HomeShimmerMenu />
      <HomeShimmerSmallBanner />
      <HomeShimmerGrid />
    </div>
  );
}
