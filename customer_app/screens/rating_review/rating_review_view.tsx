/*
 * Asks the customer to rate a job by stars, ticks and a free text, and sends the answers. The
 * settings, one for each star, come from the phone if kept there and otherwise from the services.
 * The chosen star picks its setting, and from that follow the ticks on offer, the titles and the
 * Submit button. Submitting sends the rating first and then, if something was ticked or written,
 * the review; a thank-you page follows.
 */
import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { Chip } from "toolkit/ui/chip.tsx";
import { ErrorView } from "toolkit/ui/error_view.tsx";
import { IconButton } from "toolkit/ui/icon_button.tsx";
import { CloseIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextArea } from "toolkit/ui/text_area.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { type Answers, RatingResponse, type Settings } from "../../models/rating_response.ts";
import { OrderDetailsRepository } from "../../repository/order_details_repository.ts";
import { OrderRepository } from "../../repository/order_repository.ts";
import { type Reply, success } from "../../repository/reply.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { untilKnown } from "../../widgets/lost_answers.tsx";
import { StarButtons } from "../../widgets/star_buttons.tsx";
import { reviewData, textQuestion, tickQuestion } from "./rating_answers.ts";
import { RatingReviewSuccessFor1To3, RatingReviewSuccessFor4To5 } from "./success_screens/rating_review_success.tsx";

export interface RatingReviewViewProps {
  /** 1 to 5. */
  stars: number;
  resourcePicture: string;
  jobId: number;
  categoryName: string;
  resourceName: string;
}

/**
 * Changing the star changes setting and answers by themselves, as both are computed; ticked and
 * titles are stored and have to be renewed by hand in choose.
 */
export class RatingReviewViewState implements ViewState {
  stars: number;
  text = "";
  ticked: readonly Answers[] = [];
  /**
   * Shown until a loaded question of the same kind brings its own title.
   */
  titles = { ticks: "What can be improved?", text: "Tell us more (Optional)" };
  /** In the order of the stars. */
  readonly settings: CustomerContent<Settings[]>;
  private readonly jobId: number;
  private readonly context: ViewContext;
  private readonly repository = new OrderDetailsRepository();

  constructor(context: ViewContext, { stars, jobId }: Pick<RatingReviewViewProps, "stars" | "jobId">) {
    this.context = context;
    this.stars = stars;
    this.jobId = jobId;
    this.settings = new CustomerContent(context, () => this.load());
    observeState(this);
  }

  initState(): void {
    this.settings.start();
  }

  /** What the chosen star is called and asks; none when the services sent fewer stars. */
  get setting(): Settings | undefined {
    // Stars count from 1 and the list from 0, so four stars read the entry at 3.
    return this.settings.data?.[this.stars - 1];
  }

  get answers(): readonly Answers[] {
    // Empty while nothing is loaded, and also when the star has no question with ticks.
    return (this.setting && tickQuestion(this.setting)?.answers) ?? [];
  }

  choose(stars: number): void {
    this.stars = stars;
    // Ticks belong to the questions of the former star and must not be sent with another. The text
    // is kept, so a customer who corrects the stars doesn't lose what was written.
    this.ticked = [];
    // Has to come after the stars are set, since it reads the setting of the star now chosen.
    this.nameQuestions();
  }

  toggle(answer: Answers): void {
    const isTicked = this.ticked.includes(answer);
    // Rebuilt from the answers, so ticks keep the order of the question and not that of the taps:
    // with C ticked out of A, B and C, tapping A gives A, C. Answers are compared as objects, so
    // the one passed in must come from this list.
    this.ticked = this.answers.filter((other) => (other === answer ? !isTicked : this.ticked.includes(other)));
  }

  write(text: string): void {
    this.text = text;
  }

  async submit(): Promise<void> {
    // Taken before the first wait, so the rating sent and the thank-you page belong to the star
    // that stood when Submit was tapped.
    const { setting, jobId, stars } = this;
    if (!setting || !(await Network.instance.checkNetworkWithToast())) return;
    const body = { rate: setting.id, rating: setting.value };
    // Undefined when nothing was ticked or written; then the rating goes out alone.
    const data = reviewData(setting, this.ticked, this.text);
    const reply = await untilKnown(this.context, "your rating was sent", async () => {
      const rated = await this.repository.postSubmitRating({ jobId, ...body });
      // The review follows a rating that was accepted. If the rating fails, its reply is handed
      // back and no review is sent.
      return rated.ok && data ? this.repository.postSubmitReview({ jobId, data, ...body }) : rated;
    });
    if (reply && !reply.ok) return toast.show(reply.message);
    // Without a reply neither line does anything, and the page stays open with its answers. Four
    // and five stars lead to one thank-you page, one to three to the other.
    if (reply) void this.context.push(stars > 3 ? <RatingReviewSuccessFor4To5 /> : <RatingReviewSuccessFor1To3 />);
  }

  private async load(): Promise<Reply<Settings[]>> {
    const reply = await this.getSettings();
    // The loader has not returned yet, so the content doesn't hold these settings and the right
    // one is passed along. The stars are read after the wait, which covers a star chosen
    // meanwhile.
    if (reply.ok) this.nameQuestions(reply.data[this.stars - 1]);
    return reply;
  }

  /** The home keeps them on the phone. */
  private async getSettings(): Promise<Reply<Settings[]>> {
    const kept = settingsIn(await SharedPreference.getValue("rating"));
    // An empty list is no use, so it is fetched anew just like a missing or unreadable one.
    if (kept?.length) return success(kept);
    const reply = await new OrderRepository().getCustomerRating();
    if (!reply.ok) return reply;
    const { settings = [], customer } = reply.data;
    // An empty list is not kept, so the next opening asks the services again.
    if (settings.length) await SharedPreference.setDataAsObject(RatingResponse.toJson(reply.data), "rating");
    // Stored as text; a customer without a rating is put down as "5.0".
    await SharedPreference.setValue("user_rating", String(customer?.rating ?? "5.0"));
    return success(settings);
  }

  /** A star that asks nothing of a kind leaves that title as it was. */
  private nameQuestions(setting = this.setting): void {
    // The last question of a kind gives the title if a star has several.
    const titleOf = (type: string) => setting?.questions?.findLast((question) => question.type === type)?.question;
    this.titles = { ticks: titleOf("checkbox") ?? this.titles.ticks, text: titleOf("text") ?? this.titles.text };
  }
}

/**
 * Null means nothing was kept. A text that can't be parsed also gives undefined, so a damaged
 * entry leads to fetching and not to an error on the page.
 */
function settingsIn(kept: string | null): Settings[] | undefined {
  try {
    return kept === null ? undefined : (RatingResponse.fromJson(JSON.parse(kept)).settings ?? []);
  } catch {
    return undefined;
  }
}

/** Asks how a job was done. */
export const RatingReviewView = observer(function RatingReviewView(props: RatingReviewViewProps) {
  const { resourcePicture, resourceName, categoryName } = props;
  // The close button closes this page's own entry.
  const { navigator, entry } = useEntry();
  const state = useViewState((context) => new RatingReviewViewState(context, props));
  return (
    <Page
      bottom={
        state.setting && (
          <div className="shrink-0 p-4">
            <Button onTap={() => void state.submit()}>Submit</Button>
          </div>
        )
      }
      className="flex flex-col items-center px-4 pb-4 text-center"
    >
      <IconButton label="Close" className="-ml-2 self-start" onTap={() => navigator.close(entry)}>
        <CloseIcon size={20} />
      </IconButton>
      <span className="mt-2 size-16 shrink-0 overflow-hidden rounded-full">
        {ImageViewerUtil.showNetworkImage(resourcePicture, 64, 64, { isUser: true })}
      </span>
      <h1 className="mt-4 font-semibold">
        How was {resourceName}'s service for {categoryName}?
      </h1>
      <CustomerContentView content={state.settings} empty={<ErrorView title="Your rating can’t be taken right now" onRetry={() => void state.settings.load()} />}>
        {() => <Rating state={state} />}
      </CustomerContentView>
    </Page>
  );
});

/**
 * With fewer settings than stars, the chosen one may have none. The stars stay usable so that
 * another can be picked, while the questions and the Submit button are gone.
 */
const Rating = observer(function Rating({ state }: { state: RatingReviewViewState }) {
  return (
    <>
      <h2 className="mt-6 text-xl font-medium" aria-live="polite">
        {state.setting ? state.setting.name : "Please choose another rating"}
      </h2>
      <StarButtons chosen={state.stars} onTap={state.choose} />
      {state.setting && <Questions state={state} setting={state.setting} />}
    </>
  );
});

/**
 * Shows a part only if the star asks for it: chips when there are answers to tick, the field when
 * there is a question for a text. The title of the text question serves as the field's
 * placeholder.
 */
const Questions = observer(function Questions({ state, setting }: { state: RatingReviewViewState; setting: Settings }) {
  const { titles, ticked } = state;
  return (
    <>
      {state.answers.length > 0 && (
        <>
          <h3 className="mt-5 w-full border-t border-line pt-5 text-sm font-semibold">{titles.ticks}</h3>
          <div className="mt-3 flex flex-wrap justify-center gap-2">
            {state.answers.map((answer, at) => {
              // Compared as objects, in the same way as toggle does it.
              const isTicked = ticked.includes(answer);
              return (
                <Chip key={answer.id ?? at} aria-pressed={isTicked} isSelected={isTicked} onTap={() => state.toggle(answer)}>
                  {answer.answer}
                </Chip>
              );
            })}
          </div>
        </>
      )}
      {textQuestion(setting) && (
        <label className="mt-6 w-full text-left text-sm font-semibold">
          Anything else to add?
          <TextArea value={state.text} placeholder={titles.text} className="mt-2" onChanged={state.write} />
        </label>
      )}
    </>
  );
});
