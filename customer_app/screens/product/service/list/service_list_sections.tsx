import { observer } from "mobx-react-lite";
import { startTransition, useEffect, useState } from "react";
import { Button } from "toolkit/ui/button.tsx";
import { ChevronDownIcon, StarIcon } from "toolkit/ui/icons.tsx";
import type { Service } from "../../../../models/service_list_response.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { NumberFormatterUtil } from "../../../../utils/number_formatter_util.ts";
import { ColorUtils } from "../../../../utils/style/color_utils.tsx";
import { AdBannerView } from "../../../ad_banner/ad_banner_view.tsx";
import { AdBannerData } from "../../../ad_banner/model/ad_banner_response.ts";
import { EmiBanner } from "../widgets/emi_notice_view.tsx";
import { CheckedLists, FaqList, ReviewEntry, ServiceRequestBanner, StaticBottomImage, WhyChooseUs } from "../widgets/page_sections.tsx";
import { ratingText } from "../widgets/rating_text.ts";
import { SectionTabs } from "../widgets/section_tabs.tsx";
import { ServiceItemView } from "../widgets/service_item_view.tsx";
import type { ServiceListViewState } from "./service_list_view.tsx";

interface SectionProps {
  state: ServiceListViewState;
}

export const ServiceListSections = observer(function ServiceListSections({ state }: SectionProps) {
  const { details, reviews } = state;
  return (
    <SectionTabs
      sections={[
        { label: "Services", content: <Services state={state} /> },
        { label: "Service Request", content: <ServiceRequest state={state} /> },
        { label: details?.overview?.components.length ? "Overview" : "", content: <Overview state={state} /> },
        { label: "Why choose us", content: <WhyChooseUs /> },
        { label: details?.faqs?.length ? "FAQ" : "", content: <Faqs state={state} /> },
        { label: reviews ? "Reviews" : "", content: <ReviewsAndBottom state={state} /> },
      ]}
    />
  );
});

const Services = observer(function Services({ state }: SectionProps) {
  return (
    <div className="border-t border-line pt-2 pb-3">
      <AdBannerView ads={AdBannerData.getTopPositionAdd(state.ads)} padding="8px 0" />
      <EmiBanner emi={state.emi} />
      <ServiceCards services={state.services} state={state} />
    </div>
  );
});

const firstCards = 6;
const moreCards = 24;

/** The first cards at once, the others in steps: a list of hundreds is there as soon as a short one. */
function ServiceCards({ services, state }: SectionProps & { services: readonly Service[] }) {
  const [count, setCount] = useState(firstCards);
  const hasMore = count < services.length;
  useEffect(() => {
    if (!hasMore) return;
    const frame = requestAnimationFrame(() => startTransition(() => setCount(count + moreCards)));
    return () => cancelAnimationFrame(frame);
  }, [count, hasMore]);
  return (
    <div className="mt-2 flex flex-col gap-3">
      {services.slice(0, count).map(
        (service) =>
          service.is_add_on !== 1 && (
            <ServiceItemView
              key={service.id}
              source={state.props.source}
              service={service}
              onQuotationAdded={state.onQuotationAdded}
              onLoading={state.showPostCallLoader}
            />
          ),
      )}
    </div>
  );
}

const ServiceRequest = observer(function ServiceRequest({ state }: SectionProps) {
  const logTap = () =>
    EventsTracker.logForSelectServiceRequest({
      medium: "_ServiceListViewState",
      source: "ServiceListViewState",
      secondary_category_id: state.props.categoryId,
      secondary_category_name: state.title,
    });
  return (
    <>
      <AdBannerView ads={AdBannerData.getMiddlePositionAdd(state.ads)} padding="16px 0 0" />
      <ServiceRequestBanner onTap={logTap} />
    </>
  );
});

const Overview = observer(function Overview({ state }: SectionProps) {
  const components = state.details?.overview?.components ?? [];
  return (
    components.length > 0 && (
      <div className="px-4 pt-6">
        <CheckedLists components={components} />
      </div>
    )
  );
});

const Faqs = observer(function Faqs({ state }: SectionProps) {
  const faqs = state.details?.faqs ?? [];
  return faqs.length > 0 && <FaqList faqs={faqs} />;
});

const ReviewsAndBottom = observer(function ReviewsAndBottom({ state }: SectionProps) {
  const ads = AdBannerData.getBottomPositionAdd(state.ads);
  return (
    <>
      {state.reviews?.info && <CustomerReviews state={state} />}
      {ads.length ? <AdBannerView ads={ads} padding="16px 0 0" /> : <StaticBottomImage />}
    </>
  );
});

const shownAtFirst = 3;
const [light, dark] = ColorUtils.blueGradient;

const CustomerReviews = observer(function CustomerReviews({ state }: SectionProps) {
  const [isAllShown, setAllShown] = useState(false);
  const { info, reviews = [] } = state.reviews!;
  const count = (value: number | undefined) => (value === undefined ? "" : NumberFormatterUtil.currencyFormatterEn(value));
  return (
    <div className="px-4 pt-4">
      <h2 className="text-lg font-semibold text-ink">Customer Reviews</h2>
      <div
        className="mt-3 grid h-[70px] grid-cols-[1.2fr_1fr_1fr] items-center rounded-xl px-4 text-white"
        // White can't be read on the light end, which lies beyond the edge.
        style={{ background: `linear-gradient(to right, ${light} -50%, ${dark} 75%)` }}
      >
        <span className="flex items-center gap-1.5 text-[32px] font-medium">
          <StarIcon size={26} />
          {ratingText(info?.avg_rating)}
        </span>
        <Count value={count(info?.total_rating_count)} label="Ratings" />
        <Count value={count(info?.total_review_count)} label="Reviews" />
      </div>
      {(isAllShown ? reviews : reviews.slice(0, shownAtFirst)).map((review, at) => (
        <ReviewEntry key={review.id ?? at} review={review} />
      ))}
      {!isAllShown && (
        <Button kind="plain" size="medium" className="mx-auto mt-3" onTap={() => setAllShown(true)}>
          More reviews
          <ChevronDownIcon size={15} />
        </Button>
      )}
    </div>
  );
});

function Count({ value, label }: { value: string; label: string }) {
  return (
    <span className="flex flex-col gap-1">
      <span className="text-xl leading-none font-semibold">{value}</span>
      <span className="text-sm leading-none">{label}</span>
    </span>
  );
}
