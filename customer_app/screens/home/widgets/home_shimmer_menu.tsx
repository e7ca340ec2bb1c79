import { Shimmer } from "toolkit/ui/shimmer.tsx";
import placeholder from "../../../assets/images/service_place_holder.svg";

export function HomeShimmerMenu() {
  return (
    <div className="pb-6">
      <Shimmer picture={placeholder} className="mx-4 mb-3 rounded-lg" style={{ width: 160, height: 24 }} />
      <div className="flex gap-3 overflow-x-auto px-4 [scrollbar-width:none]">
        {Array.from({ length: 6 }, (_, at) => (
          <Shimmer key={at} picture={placeholder} className="shrink-0 rounded-lg" style={{ width: 120, height: 120 }} />
        ))}
      </div>
    </div>
  );
}
