import { Shimmer } from "toolkit/ui/shimmer.tsx";
import placeholder from "../../../assets/images/service_place_holder.svg";

export function HomeShimmerSmallBanner() {
  return (
    <div className="mx-4 mb-6" style={{ aspectRatio: 1 / 0.3 }}>
      <Shimmer picture={placeholder} className="rounded-lg" />
    </div>
  );
}
