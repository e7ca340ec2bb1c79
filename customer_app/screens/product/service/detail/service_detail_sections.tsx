/*
 * Draws the loaded content of a service's page as a row of labelled sections. Three sources feed
 * it, all read from the page's state: the reply gives details and questions, the shared service
 * object gives the overview, and the reviews come from a load of their own. Because those reviews
 * may arrive before or after the rest, their section fills in whenever they are there. The page
 * draws these sections only in its HAS_DATA state, by which time the service is set.
 */
import { observer } from "mobx-react-lite";
import { follow } from "toolkit/follow.ts";
import { StarIcon } from "toolkit/ui/icons.tsx";
import inspectionIcon from "../../../../assets/images/inspection_note.svg";
import { CacheClearUtils } from "../../../../utils/cache_clear_utils.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { NumberFormatterUtil } from "../../../../utils/number_formatter_util.ts";
import { CommonEMIView } from "../../../../widgets/common_emi_view.tsx";
import { isPricedLater } from "../../../orderjourney/price_calculation.ts";
import { CheckedLists, CheckedText, FaqList, ReviewEntry, ServiceRequestBanner, StaticBottomImage, WhyChooseUs } from "../widgets/page_sections.tsx";
import { ratingText } from "../widgets/rating_text.ts";
import { SectionTabs } from "../widgets/section_tabs.tsx";
import { ServiceDetailPriceView } from "../widgets/service_detail_price_view.tsx";
import type { ServiceDetailViewState } from "./service_detail_view.tsx";

interface SectionProps {
  state: ServiceDetailViewState;
}

/**
 * The list always has six entries in the same order. A section without data is not left out but
 * gets an empty label, as Details does when the service has no components.
 */
export const ServiceDetailSections = observer(function ServiceDetailSections({ state }: SectionProps) {
  // A gap anywhere on the way, such as a service without an overview, gives an empty list here.
  const components = state.reply?.service?.overview?.components ?? [];
  const faqs = state.reply?.service?.faqs ?? [];
  return (
    <SectionTabs
      bottomSpace={50}
      sections={[
        { label: "Overview", content: <Overview state={state} /> },
        {
          label: components.length ? "Details" : "",
          content: components.length > 0 && (
            <div className="px-4 pt-6">
              <CheckedLists components={components} />
            </div>
          ),
        },
        { label: "Service Request", content: <ServiceRequestBanner onTap={() => logServiceRequest(state)} /> },
        { label: faqs.length ? "FAQ" : "", content: <FaqList faqs={faqs} /> },
        { label: "Why choose us", content: <WhyChooseUs /> },
        { label: state.reviews ? "Reviews" : "", content: state.reviews?.info && <CustomerReviews state={state} /> },
      ]}
    />
  );
});

/**
 * Reads only the props the page was opened with, so the event does not depend on what has been
 * loaded.
 */
function logServiceRequest({ props }: ServiceDetailViewState): void {
  EventsTracker.logForSelectServiceRequest({
    medium: "_ServiceDetailViewState",
    source: "_ServiceDetailViewState",
    secondary_category_id: props.categoryId,
    secondary_category_name: props.serviceName,
  });
}

const Overview = observer(function Overview({ state }: SectionProps) {
  // With a discount, a strip is drawn right under the banner and only the banner's top corners are
  // rounded; an empty text drops the strip and rounds all four.
  const { discountText } = state.props;
  // The service is shared and changed in place, so its reference stays the same when its fields
  // change. Reading it through follow is the counterpart of the touched call that the page's state
  // makes after such a change.
  const service = follow(state.service!);
  // A missing order_count becomes 0, which hides the order line; 1 reads "1 Order" and 9 reads "9
  // Orders". The usp list has no such default, so it must be present; of five points the first
  // three are shown. A service priced later gets the inspection note in place of its price.
  const { name, banner, usp, start_price, avg_rating, priceModel, order_count = 0 } = service;
  return (
    <div className="border-t border-line px-4 pt-3">
      <div className={`relative flex h-[200px] items-center justify-center overflow-hidden bg-black ${discountText ? "rounded-t-lg" : "rounded-lg"}`}>
        {CacheClearUtils.isValidUrl(banner) && <img src={banner} alt="" className="absolute inset-0 size-full object-cover opacity-50" />}
        <h2 className="relative px-6 text-center text-xl font-semibold text-white">{name}</h2>
      </div>
      {discountText && (
        <p className="flex h-8 items-center justify-center rounded-b-lg bg-star text-sm font-semibold text-ink">{discountText}</p>
      )}
      <div className="flex items-start justify-between gap-4 pt-4">
        {isPricedLater(service, priceModel?.discountPricesWithMinQty?.discountedPrice) ? (
          <p className="flex items-center gap-2 text-sm font-medium text-info">
            <img src={inspectionIcon} alt="" width={20} height={20} />
            Price after inspection
          </p>
        ) : (
          <ServiceDetailPriceView priceModel={priceModel} startPrice={start_price} />
        )}
        <div className="shrink-0 text-right">
          <p className="flex items-center justify-end gap-1 text-sm font-medium" role="img" aria-label={`Rated ${ratingText(avg_rating)}`}>
            <span className="text-star">
              <StarIcon size={16} />
            </span>
            {ratingText(avg_rating)}
          </p>
          {order_count >= 1 && (
            <p className="mt-1 text-xs text-ink-muted">
              {order_count} {order_count === 1 ? "Order" : "Orders"}
            </p>
          )}
        </div>
      </div>
      <ul className="pt-2">
        {usp.slice(0, 3).map((point) => (
          <CheckedText key={point}>{point}</CheckedText>
        ))}
      </ul>
      {state.isEmiOffered && (
        <div className="mt-2">
          <CommonEMIView />
        </div>
      )}
    </div>
  );
});

/**
 * Drawn only when state.reviews has an info part, which is what makes the assertion on
 * state.reviews hold. The figures at the top come from info and not from the listed reviews, so
 * the total can be larger than the number of entries shown.
 */
const CustomerReviews = observer(function CustomerReviews({ state }: SectionProps) {
  // Without a list only the summary is drawn. A missing total shows as 0, and a review without an
  // id is keyed by its position.
  const { info, reviews = [] } = state.reviews!;
  return (
    <>
      <div className="px-4 pt-4">
        <h2 className="text-lg font-semibold text-ink">Customer Reviews</h2>
        <p className="flex items-center gap-1.5 border-b border-line py-3 text-sm">
          <span className="text-xl font-semibold">{ratingText(info?.avg_rating)}</span>
          <span className="text-star">
            <StarIcon size={20} />
          </span>
          <span className="text-ink-muted">{NumberFormatterUtil.currencyFormatterEn(info?.total_review_count ?? 0)}+ Reviews</span>
        </p>
        {reviews.map((review, at) => (
          <ReviewEntry key={review.id ?? at} review={review} />
        ))}
      </div>
      <StaticBottomImage />
    </>
  );
});
