import { HomeShimmerGrid } from "./home_shimmer_grid.tsx";
import { HomeShimmerMenu } from "./home_shimmer_menu.tsx";
import { HomeShimmerSmallBanner } from "./home_shimmer_small_banner.tsx";

/** Stands in for the sections while they load. */
export function HomeShimmerLoader() {
  return (
    <div role="status" aria-label="Loading" className="pt-10">
      <HomeShimmerGrid />
      <HomeShimmerMenu />
      <HomeShimmerSmallBanner />
      <HomeShimmerGrid />
    </div>
  );
}
