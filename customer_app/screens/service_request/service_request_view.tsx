/*
 * Collects a service name, an area and, from guests, a phone number, and sends them as a request
 * to be called. `load` first finds out who is asking and whether there is a network, then fetches
 * the areas ahead of time. `chooseArea` opens the area list and waits for the tapped one; `submit`
 * sends the request and answers with a success page, a toast or a sheet, depending on the reply.
 * The view hands several state methods on bare, so they must stay bound to the state.
 */
import { observer } from "mobx-react-lite";
import { mayBeDone } from "toolkit/answer.ts";
import { soon } from "toolkit/ask_again.ts";
import { useInsteadOfBack } from "toolkit/instead_of_back.ts";
import { toast } from "toolkit/messages.tsx";
import { useEntry } from "toolkit/navigator_view.tsx";
import { mobileNumberOf, phoneOf } from "toolkit/typed.ts";
import { AppBar, BackButton } from "toolkit/ui/app_bar.tsx";
import { Button } from "toolkit/ui/button.tsx";
import { ChevronDownIcon } from "toolkit/ui/icons.tsx";
import { MessageSheet } from "toolkit/ui/message_sheet.tsx";
import { NoInternetView } from "toolkit/ui/no_internet_view.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import failurePicture from "../../assets/images/info_call_failure.svg";
import headerPicture from "../../assets/images/service_request.svg";
import type { Cities, Locations } from "../../models/service_request_location_response.ts";
import { ServiceRequestRepository } from "../../repository/service_request_repository.ts";
import { Network } from "../../utils/networking/network.ts";
import { SharedPreference } from "../../utils/shared_preference/shared_preference.ts";
import { required } from "../../utils/validators.ts";
import { untilAnswered, untilKnown } from "../../widgets/lost_answers.tsx";
import { InfoCallSuccessView } from "./info_call_success.tsx";
import { ServiceRequestLocationSet } from "./service_request_location_set.tsx";

export class ServiceRequestViewState implements ViewState {
  serviceName = "";
  /**
   * Kept as the whole object, because the request needs it; the field shows only its name.
   */
  area: Locations | undefined = undefined;
  /** Asked of guests only. */
  contactNumber = "";
  isGuest = false;
  isOffline = false;
  /** What is missing is marked. */
  isChecked = false;
  /** The picture makes room for the keyboard. */
  isCollapsed = false;
  /**
   * The stored number of a signed-in customer, sent in place of `contactNumber`. It stays empty
   * until `load` has read it.
   */
  private phone = "";
  /**
   * The requests that existed before this one. It is a promise, so the form needn't wait for it;
   * only sending does. Guests have none.
   */
  private earlier: Promise<string[] | undefined> | undefined = undefined;
  /** Nothing until they could be loaded. */
  private cities: readonly Cities[] | undefined = undefined;
  private readonly context: ViewContext;
  private readonly repository = new ServiceRequestRepository();

  constructor(context: ViewContext) {
    this.context = context;
    observeState(this);
  }

  initState(): void {
    void this.load();
  }

  /**
   * Decides whether Submit is enabled. A name of spaces alone doesn't count, and the number
   * matters for guests only, as signed-in customers have no field to correct it in.
   */
  get isComplete(): boolean {
    const isReachable = !this.isGuest || mobileNumberOf(this.contactNumber) !== undefined;
    return this.serviceName.trim() !== "" && this.area !== undefined && isReachable;
  }

  /** Said once the number is as long as one should be. */
  get numberError(): string | undefined {
    // Ten digits show no error while typing, since one may still follow. Eleven that
    // `mobileNumberOf` turns down do, and after a tap on the disabled button any invalid number
    // does.
    if (mobileNumberOf(this.contactNumber) || !(this.isChecked || this.contactNumber.length >= 11)) return undefined;
    return "Enter a number like 01712345678";
  }

  /**
   * Silent until `check` has run, so an untouched form doesn't open full of errors.
   */
  errorOf(value: string): string | undefined {
    return this.isChecked ? required(value.trim()) : undefined;
  }

  check(): void {
    this.isChecked = true;
  }

  nameService(text: string): void {
    this.serviceName = text;
  }

  typeNumber(text: string): void {
    this.contactNumber = text;
  }

  /**
   * Works one way: the picture doesn't come back when the field loses focus.
   */
  collapse(): void {
    this.isCollapsed = true;
  }

  async chooseArea(): Promise<void> {
    // Asks only if `load` hasn't brought the areas yet; later taps reuse them.
    this.cities ??= await this.loadCities();
    // An empty list passes this test and opens the screen with nothing to pick. Only a failed load
    // stops here.
    if (!this.cities) return;
    this.area = (await this.context.push(<ServiceRequestLocationSet cities={this.cities} />)) as Locations | undefined;
  }

  async submit(): Promise<void> {
    // Completeness comes first, so an unfinished form causes no network check and no toast.
    if (!this.isComplete || !(await Network.instance.checkNetworkWithToast())) return;
    // The values are taken once, before sending, so that a repeated send carries the same request
    // even if the form has changed since.
    const request = {
      area: this.area,
      mobile: this.isGuest ? this.contactNumber : this.phone,
      serviceName: this.serviceName,
    };
    const { context } = this;
    // Waits for the list begun in `load`. A repeated send awaits the same promise and so compares
    // with the same earlier requests.
    const send = async () => this.repository.serviceRequestSubmit({ ...request, earlier: await this.earlier });
    // A guest's request is sent behind a loading message. A signed-in customer's goes through
    // `untilKnown`, because their requests can be looked up when an answer gets lost.
    const reply = await (this.isGuest ? context.whileLoading("Please wait...", send) : untilKnown(context, "your request was sent", send));
    // Success replaces the form. An "unsent" reply needs just its message; the others depend on
    // whether the request may have arrived, since advising a second try could lead to two calls.
    // No reply at all shows nothing.
    if (reply?.ok) context.navigator.replace(context.entry, <InfoCallSuccessView />);
    else if (reply?.kind === "unsent") toast.show(reply.message);
    else if (reply) void context.show("sheet", mayBeDone(reply) ? <RequestUnanswered /> : <RequestFailed />);
  }

  /**
   * Also runs as the retry of the offline page. Text already typed survives, because it stays in
   * the same state.
   */
  async load(): Promise<void> {
    this.isGuest = !(await SharedPreference.isLoggedIn());
    this.phone = (await SharedPreference.getValue("phone")) ?? "";
    this.isOffline = !(await Network.instance.checkNetwork());
    if (this.isOffline) return;
    // Started here, ahead of any submit, so that the list can't already contain the request about
    // to be sent.
    if (!this.isGuest) this.earlier = soon(this.repository.requestsSoFar());
    // Who asks for them before they are there hears what is wrong.
    const reply = await this.repository.getLocations();
    // Keeps areas that `chooseArea` may have loaded in the meantime. A failure stays quiet here,
    // and the first tap on the field asks again.
    if (reply.ok) this.cities ??= reply.data.cities;
  }

  /**
   * The loud counterpart of the fetch in `load`, for a customer who is waiting. Undefined means
   * failure, while a reply without cities gives an empty list.
   */
  private async loadCities(): Promise<Cities[] | undefined> {
    const ask = () => this.context.whileReading("Please wait...", () => this.repository.getLocations());
    const reply = await untilAnswered("Service areas couldn’t be loaded", "Please try again: we need yours to help you.", ask);
    if (reply.ok) return reply.data.cities ?? [];
    // A refusal is told by its own message; other failures end without a toast from here.
    if (reply.kind === "refused") toast.show(reply.message);
    return undefined;
  }
}

/** Asks to be called about a service. Closes with false when nothing was asked. */
export const ServiceRequestView = observer(function ServiceRequestViewContent() {
  const { navigator, entry } = useEntry();
  const state = useViewState((context) => new ServiceRequestViewState(context));
  // Stands before the offline return, because React needs the same hooks in the same order on each
  // render. Going back gives the opener false.
  useInsteadOfBack(() => navigator.close(entry, false));
  if (state.isOffline) {
    return (
      <Page appBar={<AppBar title="Service Request" />}>
        <NoInternetView onRetry={state.load} />
      </Page>
    );
  }
  // The header shrinks from 62vw to a 56px bar plus the safe area once a text field gets focus.
  // The disabled Submit button still reacts: its tap runs `check`, which marks what is missing.
  return (
    <div className="relative flex h-full flex-col bg-white">
      <header
        className={`pt-safe shrink-0 overflow-hidden bg-white transition-[height] duration-500 ${state.isCollapsed ? "shadow-sm" : "text-white"}`}
        style={{
          height: state.isCollapsed ? "calc(56px + var(--safe-area-inset-top, env(safe-area-inset-top, 0px)))" : "62vw",
          background: state.isCollapsed ? undefined : `url("${headerPicture}") center / cover`,
        }}
      >
        <div className="flex h-14 items-center pl-1.5">
          <BackButton />
          <h1 className="text-lg font-semibold">Service Request</h1>
        </div>
      </header>
      <main className="flex min-h-0 flex-1 flex-col gap-4 overflow-y-auto p-4">
        <h2 className="font-semibold">Tell us about your Desired Service</h2>
        <TextField
          label="Service Name"
          autoComplete="off"
          value={state.serviceName}
          error={state.errorOf(state.serviceName)}
          onChanged={state.nameService}
          onFocus={state.collapse}
        />
        <TextField
          label="Service Area"
          readOnly
          value={state.area?.name ?? ""}
          error={state.errorOf(state.area?.name ?? "")}
          suffix={<ChevronDownIcon size={20} />}
          onClick={() => void state.chooseArea()}
          onKeyDown={(event) => event.key === "Enter" && void state.chooseArea()}
        />
        {state.isGuest && (
          <TextField
            label="Contact Number"
            type="tel"
            inputMode="numeric"
            autoComplete="tel-national"
            maxLength={11}
            reads={phoneOf}
            value={state.contactNumber}
            error={state.numberError}
            onChanged={state.typeNumber}
            onFocus={state.collapse}
          />
        )}
      </main>
      <footer className="shrink-0 p-4">
        <Button disabled={!state.isComplete} onTap={() => void state.submit()} onTapDisabled={state.check}>
          Submit
        </Button>
      </footer>
    </div>
  );
});

/** Nobody can look up a guest's request. */
function RequestUnanswered() {
  return (
    <MessageSheet
      title="No answer yet"
      message="We don’t know yet whether your request was sent. If you submit it again, we may call you twice."
      buttonText="OK, Got it"
      action={(close) => close()}
    />
  );
}

/**
 * "Submit Again" only closes the sheet; the form underneath keeps its values, and the customer
 * submits from there.
 */
function RequestFailed() {
  return (
    <MessageSheet
      image={failurePicture}
      title="Request Failed"
      message="Something went wrong. Please Submit your request again."
      buttonText="Submit Again"
      action={(close) => close()}
    />
  );
}
