/*
 * Shows the offers as slides of full width with dots for the position, or nothing when there are
 * none. useSlideShow gives the frame to attach and the current index.
 */
import { SliderDots } from "toolkit/ui/slider_dots.tsx";
import { useSlideShow } from "toolkit/ui/slide_show.ts";
import type { BannerList } from "../../global_repository/zelvo_binding_repository.ts";
import { CustomImageView } from "../../global_widget/custom_image_view.tsx";

export function HomeZelvoPaySlider({ banners }: { banners: BannerList[] }) {
  // Must stay above the early return: React needs the same hooks on each render, also when the
  // banners arrive later.
  const { frame, index } = useSlideShow();
  if (!banners.length) return null;
  return (
    <div role="region" aria-label="Offers" className="relative">
      <div ref={frame} className="overflow-hidden rounded-2xl">
        <div className="flex">
          {banners.map(({ small_image_link: image }, at) => (
            <CustomImageView key={at} image={image} className="aspect-[2] min-w-0 flex-[0_0_100%] object-cover" />
          ))}
        </div>
      </div>
      <div className="absolute inset-x-0 bottom-2">
        <SliderDots currentIndex={index} count={banners.length} />
      </div>
    </div>
  );
}
