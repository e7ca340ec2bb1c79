/*
 * Draws one answer of a service's question as a card with its pictures, its price and the control
 * that fits its state. The price model is worked out on every render and shared by the price text
 * and the control, so the two agree. Taps go to a state object that lives as long as the card; it
 * opens the next question, puts the answer into the cart or asks for a quotation, and reports back
 * through the callbacks in the props.
 */
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { clock } from "toolkit/clock.ts";
import { follow } from "toolkit/follow.ts";
import type { Contents, OptionPrices, Service } from "../../../../models/service_list_response.ts";
import { CacheClearUtils } from "../../../../utils/cache_clear_utils.ts";
import { EventsTracker } from "../../../../utils/events/events_tracker.ts";
import { NavigationUtil } from "../../../../utils/navigation_util.tsx";
import { AddButton } from "../../../../widgets/add_button.tsx";
import { ImageViewerUtil } from "../../../../widgets/image_viewer_util.tsx";
import { ScheduleConfirmPopup } from "../../../checkout/schedule/schedule_confirm_popup.tsx";
import { CartDataManager } from "../../../orderjourney/cart_data_manager.ts";
import { changeQuantity, minQuantityOf, QuantityStepping } from "../../../orderjourney/change_quantity.ts";
import type { PriceModel } from "../../../orderjourney/datamodel/price_model.ts";
import { isPricedLater, PriceCalculation } from "../../../orderjourney/price_calculation.ts";
import { PriceDataManager } from "../../../orderjourney/price_data_manger.ts";
import { ServiceDataManager } from "../../../orderjourney/service_data_manager.ts";
import { OptionListView } from "../../../screens.tsx";
import { logAddToCart, logUserAddsToCart } from "./cart_events.ts";
import { DiscountBadge, DiscountedPicture } from "./discounted_picture.tsx";
import { GalleryImageView } from "./gallery_image_view.tsx";
import { OptionPriceView } from "./option_price_view.tsx";
import { Bullet, discountTextOf } from "./service_item_view.tsx";
import { ServiceStepper } from "./service_stepper.tsx";

/** One answer to a question, with the price it leads to. */
export interface Answer {
  index: number;
  text: string;
  content?: Contents;
  /** The cheapest combination that goes on from here; without answers when there is none. */
  optionPrice: OptionPrices;
  /** Whether it answers the last question. */
  isLast: boolean;
}

/**
 * What the answer costs now, after the answers before it. The price that the service keeps for an answer may be
 * that of another combination in the cart.
 */
export function priceOfAnswer(service: Service, { optionPrice, isLast }: Answer): PriceModel {
  // The quantity is looked up by this answer's own combination, so another combination of the same
  // service in the cart doesn't count here. A missing combination is looked up as an empty one.
  return PriceCalculation.updateServicePriceModel(service.serviceWithPriceModel, {
    fromService: false,
    optionPrice,
    isLatOption: isLast,
    cartQuantity: CartDataManager.instance.getOptionCartQty(service, optionPrice.option ?? []),
  });
}

export interface OptionItemViewProps {
  service: Service;
  answer: Answer;
  /** To the questions before this one. */
  given: readonly number[];
  onQuotationAdded: () => void;
  onLoading: (isLoading: boolean) => void;
}

/**
 * Holds on to the props of the first render. A card for another answer therefore has to be mounted
 * anew, with a key of its own, or its taps would still act on the old answer.
 */
class OptionItemViewState {
  private readonly props: OptionItemViewProps;
  /**
   * The time spent that is logged with an add runs from here: 4500 ms become 4.5 seconds.
   */
  private readonly startedAt = clock.nowMs();
  readonly stepping: QuantityStepping;

  constructor(props: OptionItemViewProps) {
    this.props = props;
    this.stepping = new QuantityStepping(props.service, props.answer.optionPrice.option ?? []);
  }

  openNextQuestion = async (): Promise<void> => {
    const { service, answer, given, onLoading } = this.props;
    // The path of answers grows by one with each question: [0, 2] and a tap on answer 1 open the
    // next list with [0, 2, 1]. A new array is made, so the list of this page stays as it was.
    await NavigationUtil.goToNextScreen(
      <OptionListView categoryId={service.category_id!} serviceId={service.id!} given={[...given, answer.index]} />,
      { routeName: "OptionListView" },
    );
    onLoading(false);
  };

  openPhotos(images: readonly string[], index: number): void {
    void NavigationUtil.goToNextScreen(<GalleryImageView images={images} initialIndex={index} />);
  }

  add = async (): Promise<void> => {
    const { service, answer, onLoading } = this.props;
    // The terms come before the schedule; if this step fails, no popup opens and nothing is added.
    await ServiceDataManager.instance.checkTermsAndConditions(service);
    await ScheduleConfirmPopup.show(
      service,
      (isChosen) => {
        // Comes before the check, so that loading also ends when the customer chooses no time.
        onLoading(false);
        if (!isChosen) return;
        // Reads the total before addLeast is called below, unlike the add event at the end.
        EventsTracker.logForAddToCardFB({
          event_name: [service.category_name ?? "", service.name ?? "", answer.text].join(" - "),
          price: PriceDataManager.instance.selectedTotals.discountedTotal,
        });
        // Not awaited, since it looks up the location first and the cart shouldn't wait for that.
        // Passing null sends null for an unknown location in place of the default "0".
        void logUserAddsToCart(service, { unplaced: null });
        // First: the next event tells of the cart with the answer in it.
        void this.addLeast();
        const secondsSpent = (clock.nowMs() - this.startedAt) / 1000;
        logAddToCart(service, { source: "OptionItemViewState", medium: "ServiceList", secondsSpent });
      },
      onLoading,
    );
  };

  getQuotation = async (): Promise<void> => {
    const { service, onQuotationAdded } = this.props;
    await ServiceDataManager.instance.checkTermsAndConditions(service);
    void logUserAddsToCart(service, { unplaced: null });
    // Awaited, unlike in add: the callback is told only after the change of the cart has finished.
    // No schedule is asked for on this path.
    await this.addLeast();
    onQuotationAdded();
  };

  private addLeast(): Promise<void> {
    const { service, answer } = this.props;
    // Both ways of adding meet here and start with the service's least quantity. The fallback of 0
    // stands for an answer that isn't in the cart.
    return changeQuantity(service, answer.optionPrice.option ?? [], minQuantityOf(service), { fallback: 0 });
  }
}

/** One answer: "Next" leads to the next question, the last one goes into the cart. */
export const OptionItemView = observer(function OptionItemView(props: OptionItemViewProps) {
  // The initialiser runs once per mounted card, which keeps the start time and the stepping across
  // renders.
  const [state] = useState(() => new OptionItemViewState(props));
  const [deadPhotos, setDeadPhotos] = useState<readonly string[]>([]);
  const { service, answer } = props;
  const discount = discountTextOf(follow(service));
  const { content } = answer;
  const priceModel = priceOfAnswer(service, answer);
  // Leaves out addresses that aren't valid and photos that failed to load. When none remain, the
  // whole row goes.
  const photos = (content?.images ?? []).filter((photo) => CacheClearUtils.isValidUrl(photo) && !deadPhotos.includes(photo));
  return (
    <article
      aria-label={answer.text}
      className="mx-4 mt-3 rounded-2xl border border-line bg-white px-3 shadow-[0_1px_6px_rgb(20_26_51/0.06)]"
    >
      <div className="flex gap-3 py-3">
        {content && (
          <span className="shrink-0 empty:hidden">
            {content.image ? (
              <DiscountedPicture address={content.image} discount={discount} />
            ) : (
              discount && <DiscountBadge text={discount} className="rounded-lg" />
            )}
          </span>
        )}
        <div className="min-w-0 flex-1 self-center">
          <h3 className="text-sm/[1.45] font-medium text-ink">{answer.text}</h3>
          {content?.descriptions.slice(0, 2).map((description) => <Bullet key={description} text={description} />)}
        </div>
      </div>
      {photos.length > 0 && (
        <div className="flex flex-wrap gap-2 pb-3">
          {photos.map((photo, index) => (
            <span key={index}>
              {ImageViewerUtil.networkImageWithShimmer(8, photo, {
                width: 48,
                height: 48,
                label: `Photo ${index + 1}`,
                // The index counts within the filtered photos, so the gallery must get that same
                // list and not content.images.
                onTap: () => state.openPhotos(photos, index),
                // Builds on the latest list, so that several photos failing together are all
                // remembered.
                onFailed: () => setDeadPhotos((dead) => [...dead, photo]),
              })}
            </span>
          ))}
        </div>
      )}
      <div className="flex min-h-14 items-center justify-between gap-3 border-t border-dashed border-line-strong py-2.5">
        <AnswerPrice {...{ service, answer, priceModel }} />
        <QuantityControl state={state} service={service} answer={answer} priceModel={priceModel} />
      </div>
    </article>
  );
});

interface Priced {
  service: Service;
  answer: Answer;
  priceModel: PriceModel;
}

/** Without a combination there is no price: the answer can't be sold. */
const isUnknown = ({ optionPrice }: Answer) => !optionPrice.option?.length;

function AnswerPrice({ service, answer, priceModel }: Priced) {
  const isOpen = isPricedLater(service, priceModel.discountPricesWithMinQty?.discountedPrice);
  // A missing combination wins over a price set later; when neither applies, the figures are
  // shown.
  const words = isUnknown(answer) ? "Not available" : isOpen && "Price after inspection";
  return words ? <p className="text-sm text-ink-muted">{words}</p> : <OptionPriceView priceModel={priceModel} />;
}

/**
 * The order of the checks matters. An answer that can't be added yet leads on, whatever the
 * service is. An inspection service keeps its quotation button even with a quantity in the cart.
 * For the rest, a cart quantity of 0 gives "ADD" and 2 gives the stepper.
 */
function QuantityControl({ state, service, answer, priceModel }: Priced & { state: OptionItemViewState }) {
  if (!priceModel.canAdd) return <AddButton text="Next" disabled={isUnknown(answer)} onTap={() => void state.openNextQuestion()} />;
  if (service.is_inspection_service === 1) {
    return <AddButton text="Get Quotation" disabled={isUnknown(answer)} onTap={() => void state.getQuotation()} />;
  }
  if (!priceModel.cartQty) return <AddButton text="ADD" disabled={isUnknown(answer)} onTap={() => void state.add()} />;
  return <ServiceStepper service={service} quantity={priceModel.cartQty} stepping={state.stepping} />;
}
