/*
 * Holds the state of one visit to the statements and carries out its actions. The period screen
 * writes the choice and the custom dates, period turns them into two days, and request checks
 * these, asks for confirmation, sends them and then decides between the receipt, an error and an
 * open outcome. The loaded list does double duty: it is what the customer sees, and it is the
 * evidence for whether a request without an answer got through.
 */
import { mayBeDone } from "toolkit/answer.ts";
import { clock } from "toolkit/clock.ts";
import { pickDate } from "toolkit/date_picker.tsx";
import { formatDate, parseIso } from "toolkit/dates.ts";
import { Loaded } from "toolkit/loaded.ts";
import { observeState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { CustomAlertPopUp } from "../../global_widget/alert_popup.tsx";
import { ZPayDateTimeUtils } from "../../utils/datetime_utils.ts";
import { ZPayToastHelper } from "../../utils/helpers/toast_helper.ts";
import { wasDone } from "../../utils/networking/api_client.ts";
import { CommonPDFViewScreen } from "../screens.tsx";
import { type Period, type RequestedStatement, StatementRepository } from "./statement_repository.ts";
import { StatementRequestSuccessScreen } from "./statement_request_success_screen.tsx";

/** The ready periods by their names. All end yesterday. */
export const readyPeriods = { "Last 7 Days": 7, "Last 14 Days": 15, "Last 30 Days": 30 };
export type PeriodChoice = keyof typeof readyPeriods | "Select Date Range";

/**
 * Shown when the outcome stays open, since asking again blindly could use up one of the few daily
 * requests.
 */
const unanswered = "No answer so far. Please look at your statements before you ask again.";

/** One visit to the statements: the list, and asking for another one. */
export class StatementVisit implements ViewState {
  readonly statements = new Loaded(() => StatementRepository.getRequestedStatement());
  choice: PeriodChoice | undefined = undefined;
  customStartDate = "";
  customEndDate = "";
  private readonly context: ViewContext;

  constructor(context: ViewContext) {
    this.context = context;
    // Hands the context a way to reload the list; the first load is started by initState.
    context.keepFresh(() => this.statements.load());
    observeState(this);
  }

  initState(): void {
    void this.statements.load();
  }

  choose(choice: PeriodChoice): void {
    this.choice = choice;
  }

  /**
   * Worked out anew at each read, so ready periods follow the clock: on 20 March 2025 "Last 7
   * Days" gives 2025-03-13 to 2025-03-19. With no choice or a custom range the picked days are
   * returned, and either may still be empty.
   */
  get period(): Period {
    if (!this.choice || this.choice === "Select Date Range") return { startDate: this.customStartDate, endDate: this.customEndDate };
    return { startDate: ZPayDateTimeUtils.daysAgo(readyPeriods[this.choice]), endDate: ZPayDateTimeUtils.daysAgo(1) };
  }

  async pickDate(end: "customStartDate" | "customEndDate"): Promise<void> {
    const last = parseIso(ZPayDateTimeUtils.daysAgo(1));
    // setFullYear changes a date in place, so it works on a new one: 20 March 2025 becomes 20
    // March 2024.
    const aYearAgo = new Date(clock.now());
    aYearAgo.setFullYear(aYearAgo.getFullYear() - 1);
    // Only the start is held to the past year. The order of the two days is not checked here but
    // in request.
    const first = end === "customStartDate" ? aYearAgo : new Date(1950, 0, 1);
    const picked = await pickDate(this.context.navigator, { initial: last, first, last });
    // A picker that gives no date leaves the earlier one in place.
    if (picked) this[end] = formatDate(picked, "yyyy-MM-dd");
  }

  /** Asks for a statement, after a last question. */
  async request(): Promise<void> {
    // Read once, so the days that are checked, sent and shown on the receipt are the same even if
    // midnight passes meanwhile.
    const { period } = this;
    if (!period.startDate || !period.endDate) return ZPayToastHelper.showError("Start date and end date cannot be empty");
    // Comparing texts works because "yyyy-MM-dd" sorts like the calendar. Equal days pass, which
    // asks for a single day.
    if (period.startDate > period.endDate) return ZPayToastHelper.showError("The start date must not be after the end date");
    const wantsIt = await CustomAlertPopUp.ask({
      title: "Statement Request",
      message: "Do you want to submit request?",
      button: "Confirm",
      cancel: "Back",
    });
    if (!wantsIt) return;
    // Must be taken before the request is sent. It stays undefined if the list was never loaded,
    // and then isListed can't mistake old statements for a new one; an empty list is fine, as any
    // id is new to it.
    const before = this.statements.value?.map(({ id }) => id);
    const [reply, isMade] = await this.context.whileLoading("Please Wait", async () => {
      const answer = await StatementRepository.requestStatementForUser(period);
      // Without an answer the list knows, and there are only three a day.
      const isListed = async () => before && (await this.statements.load())?.some(({ id }) => !before.includes(id));
      return [answer, await wasDone(answer, isListed)] as const;
    });
    if (isMade) return void this.context.push(<StatementRequestSuccessScreen period={period} onLeave={this.backToList} />);
    // An open outcome gets its own words; otherwise the message of the service or of the failed
    // call is shown, and "Error" when there is none.
    await CustomAlertPopUp.errorAlert(mayBeDone(reply) ? unanswered : ((reply.ok ? reply.data.message : reply.message) ?? "Error"));
    // Only an open outcome leads back to the list, where the customer can look. After a plain
    // refusal the period screen stays for another try.
    if (mayBeDone(reply)) this.backToList();
  }

  /**
   * Closes whatever was opened above this visit's own page, be it the period screen alone or the
   * receipt on top of it.
   */
  backToList(): void {
    this.context.navigator.popUntil((entry) => entry === this.context.entry);
  }

  async open({ fileUrl = "" }: RequestedStatement): Promise<void> {
    const address = await this.context.whileReading("Please Wait", () => StatementRepository.getPublicUrlFromSecretFile(fileUrl));
    if (address) void this.context.push(<CommonPDFViewScreen pdfUrl={address} />);
    else ZPayToastHelper.showError("Please try again later");
  }
}
