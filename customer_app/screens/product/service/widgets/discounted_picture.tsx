import { ImageViewerUtil } from "../../../../widgets/image_viewer_util.tsx";

interface DiscountedPictureProps {
  address?: string;
  /** Empty while nothing is taken off. */
  discount: string;
}

/** The picture of a service or an answer, with the discount as a badge under it. */
export function DiscountedPicture({ address, discount }: DiscountedPictureProps) {
  return (
    <>
      <span className={`block overflow-hidden ${discount ? "rounded-t-xl" : "rounded-xl"}`}>
        {ImageViewerUtil.showNetworkImage(address, 64, 64)}
      </span>
      {discount && <DiscountBadge text={discount} className="rounded-b-lg" />}
    </>
  );
}

export function DiscountBadge({ text, className }: { text: string; className: string }) {
  // Large amounts are seldom; they fit the badge when they are small.
  const size = text.length > 10 ? "text-[8px]" : "text-[10px]";
  return (
    <span className={`block h-[18px] w-16 truncate bg-star px-0.5 text-center leading-[18px] font-semibold text-white ${size} ${className}`}>
      {text}
    </span>
  );
}
