import { SheetFrame } from "toolkit/ui/sheet_frame.tsx";
import type { RatingReviewJob } from "../../models/rating_response.ts";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { StarButtons } from "../../widgets/star_buttons.tsx";
import { HomeSettingsRouting } from "./home_settings_routing.tsx";

/** Asks for the stars of the last served job. It stays below the rating screen that a star opens. */
export function RatingPrompt({ job }: { job: RatingReviewJob }) {
  const { id, resource_name, resource_picture, partner_name = "", category_name } = job;
  const rate = (stars: number) => {
    if (id === undefined || category_name === undefined || resource_name === undefined || resource_picture === undefined) return;
    HomeSettingsRouting.goToRatingReview(stars, id, category_name, resource_name, resource_picture);
  };
  return (
    <SheetFrame>
      <div className="flex flex-col items-center px-8 pb-10 text-center">
        <div className="size-[75px] overflow-hidden rounded-full">
          {ImageViewerUtil.showNetworkImage(resource_picture, 75, 75, { isUser: true })}
        </div>
        <h2 className="mt-4 text-lg/[1.4] font-semibold text-ink">
          How was {resource_name ?? partner_name}'s service for {category_name}?
        </h2>
        <div className="mt-5">
          <StarButtons onTap={rate} />
        </div>
      </div>
    </SheetFrame>
  );
}
