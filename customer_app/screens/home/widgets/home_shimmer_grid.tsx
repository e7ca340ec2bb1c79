import { Shimmer } from "toolkit/ui/shimmer.tsx";
import placeholder from "../../../assets/images/service_place_holder.svg";
import { CustomGridView } from "./custom_grid.tsx";

export function HomeShimmerGrid() {
  return (
    <div className="@container pl-4">
      <CustomGridView>
        {Array.from({ length: 8 }, (_, at) => (
          <Shimmer key={at} picture={placeholder} className="mr-4 mb-4 aspect-square shrink-0 rounded-lg" style={{ width: "calc((100cqw + 16px) / 4 - 20px)", height: "auto" }} />
        ))}
      </CustomGridView>
    </div>
  );
}
