/*
 * Holds building blocks for service pages: checked lists, a banner for requests, questions with
 * answers, reviews and fixed pictures. They draw what they are given and load no data themselves.
 * State is kept in just two places, the open question of the list and the customer picture that
 * couldn't be shown; taps on the banner also lead to another screen.
 */
import { type ReactNode, useState } from "react";
import { formatDate, parseDate } from "toolkit/dates.ts";
import { BaseInkWell } from "toolkit/ui/base_ink_well.tsx";
import { ChevronDownIcon } from "toolkit/ui/icons.tsx";
import bottomPicture from "../../../../assets/images/bottom_image.svg";
import starPicture from "../../../../assets/images/review_star_new.svg";
import checkIcon from "../../../../assets/images/service_check_icon.svg";
import requestBanner from "../../../../assets/images/service_request_banner.svg";
import whyChooseUs from "../../../../assets/images/why_choose_us.svg";
import type { Reviews } from "../../../../models/category_rating_review_response.ts";
import { CacheClearUtils } from "../../../../utils/cache_clear_utils.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { ServiceRequestView } from "../../../screens.tsx";

// What the pages of a category and of a single service have in common.

export function CheckedText({ children }: { children: ReactNode }) {
  return (
    <li className="mt-2 flex items-start gap-3 text-xs/[1.5] text-ink-soft">
      <img src={checkIcon} alt="" width={12} height={12} className="mt-[3px] shrink-0" />
      {children}
    </li>
  );
}

/**
 * Both parts may be absent: without a description the heading stands over an empty list.
 */
interface Titled {
  title?: string;
  description?: { value: string[] };
}

export function CheckedLists({ components }: { components: readonly Titled[] }) {
  // The position serves as key, as titles may be missing or repeated. That suits lists whose
  // entries don't change places.
  return components.map(({ title, description }, at) => (
    <div key={at} className="mb-6">
      <h2 className="font-semibold text-ink">{title}</h2>
      <ul>
        {description?.value.map((text, index) => <CheckedText key={index}>{text}</CheckedText>)}
      </ul>
    </div>
  ));
}

/** For what the catalogue doesn't list. */
export function ServiceRequestBanner({ onTap }: { onTap: () => void }) {
  return (
    <BaseInkWell
      radius={8}
      label="Request a service"
      className="m-4 aspect-[2/1] w-[calc(100%-32px)]"
      onTap={() => {
        // The page's own callback runs first, while the page is still in front, and the navigation
        // isn't awaited.
        onTap();
        void NavigationUtil.goToNextScreen(<ServiceRequestView />);
      }}
    >
      <img src={requestBanner} alt="" loading="lazy" className="size-full object-fill" />
    </BaseInkWell>
  );
}

export function WhyChooseUs() {
  // The words are fixed. The picture has an empty alternative text, so screen readers pass over
  // it, and it loads lazily.
  return (
    <div className="px-4 pb-3.5">
      <h2 className="font-semibold text-ink">Why choose us?</h2>
      <p className="mt-1 mb-4 text-xs/[1.5] text-ink-soft">
        Your happiness is our goal. If you’re not happy, we’ll work to make it right. Our friendly customer service agents are
        available.
      </p>
      <img src={whyChooseUs} alt="" loading="lazy" className="w-full" />
    </div>
  );
}

interface Asked {
  question?: string;
  answer?: string;
}

/** Questions of which at most one is open. */
export function FaqList({ faqs }: { faqs: readonly Asked[] }) {
  // Holds the position of the open question; -1 matches none, so all start closed. One number for
  // the whole list is what keeps two from being open together: with question 1 open, a tap on 3
  // closes 1, and a second tap on 3 goes back to -1.
  const [expanded, setExpanded] = useState(-1);
  return (
    <div className="px-4 py-5">
      <h2 className="mb-3 font-semibold text-ink">FAQ</h2>
      {faqs.map(({ question, answer }, index) => {
        // The answer is rendered just while its question is open, not merely hidden.
        const isOpen = index === expanded;
        return (
          <div key={index} className="my-2 overflow-hidden rounded-lg border border-line bg-white">
            <button
              type="button"
              aria-expanded={isOpen}
              className="flex w-full items-center gap-3 px-4 py-3 text-left text-sm/[1.5] font-medium text-ink active:bg-black/[0.03]"
              onClick={() => setExpanded(isOpen ? -1 : index)}
            >
              <span className="flex-1">{question}</span>
              <span className={`shrink-0 text-primary transition-transform duration-200 ${isOpen ? "rotate-180" : ""}`}>
                <ChevronDownIcon size={18} />
              </span>
            </button>
            {isOpen && <p className="px-4 pt-1 pb-3 text-xs/[1.5] text-ink-soft">{answer}</p>}
          </div>
        );
      })}
    </div>
  );
}

export function ReviewEntry({ review }: { review: Reviews }) {
  // A rating left out counts as 0 and draws no star, and a review left out becomes an empty text,
  // so the replacement further down has a string to work on. A rating of 4 draws four stars
  // without empty ones for the rest; the label names the full five.
  const { customer_picture, customer_name, rating = 0, review: words = "", order_created_at } = review;
  return (
    <article className="flex gap-3 pt-4">
      <CustomerPicture address={CacheClearUtils.isValidUrl(customer_picture)} />
      <div className="min-w-0 flex-1">
        <h3 className="text-sm font-medium text-ink">{customer_name}</h3>
        <p className="mt-1.5 mb-1 flex gap-0.5" role="img" aria-label={`${rating} of 5 stars`}>
          {Array.from({ length: rating }, (_, at) => (
            <img key={at} src={starPicture} alt="" className="h-3" />
          ))}
        </p>
        <p className="text-xs/[1.5] text-ink">{words.replaceAll(/[\r\n]+/g, "")}</p>
        <p className="mt-1 text-[10px] text-ink-muted">{dateOf(order_created_at)}</p>
      </div>
    </article>
  );
}

/** No date when the text is none. */
function dateOf(written: string | undefined): string {
  // A missing date is parsed as an empty text. Whatever the parsing or formatting throws ends in
  // the empty string below, so one odd date can't keep the review from being drawn.
  try {
    return formatDate(parseDate(written ?? "", "yyyy-MM-dd HH:mm:ss"), "MMM d, yyyy");
  } catch {
    return "";
  }
}

function CustomerPicture({ address }: { address: string }) {
  // Starts as missing when the address is empty, so the drawn figure appears at once without a
  // failed request.
  const [isMissing, setMissing] = useState(!address);
  if (isMissing) {
    return (
      <svg width="40" height="40" viewBox="0 0 24 24" fill="#C9CCD2" className="shrink-0" aria-hidden="true">
        <path d="M12 2a10 10 0 1 0 0 20 10 10 0 0 0 0-20zm0 4.2a3.6 3.6 0 1 1 0 7.2 3.6 3.6 0 0 1 0-7.2zm0 14a8 8 0 0 1-6.3-3.1c.2-2 4.2-3.1 6.3-3.1s6.1 1.1 6.3 3.1A8 8 0 0 1 12 20.2z" />
      </svg>
    );
  }
  // A picture that fails to load switches to the figure for as long as the entry is mounted; both
  // are 40 pixels wide, so the text beside them stays in place.
  return <img src={address} alt="" className="size-10 shrink-0 rounded-full object-cover" onError={() => setMissing(true)} />;
}

export function StaticBottomImage() {
  // Purely decorative, hence the empty alternative text; lazy loading puts off the request until
  // the picture comes near the visible part.
  return <img src={bottomPicture} alt="" loading="lazy" className="mt-4 w-full" />;
}
