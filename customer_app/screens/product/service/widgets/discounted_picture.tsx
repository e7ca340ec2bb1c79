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
  return (
    <span className={`block w-16 bg-star px-0.5 py-[3px] text-center text-[10px]/[1.2] font-semibold text-ink ${className}`}>{text}</span>
  );
}
