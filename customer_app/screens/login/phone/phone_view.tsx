/*
 * Collects an eleven-digit mobile number and passes it to PhonePresenter, which has the code sent
 * and opens the next step. PhoneViewState keeps the typed number, from which the button's state
 * and the field's error are derived. The presenter reports back through onShowLoader and onError,
 * while the button and the form's submit event share one submit method.
 */
import { observer } from "mobx-react-lite";
import { toast } from "toolkit/messages.tsx";
import { phoneOf } from "toolkit/typed.ts";
import { LoadingViewTransparent } from "toolkit/ui/loading_view_transparent.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { TextField } from "toolkit/ui/text_field.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import { EventsTracker } from "../../../utils/events/events_tracker.ts";
import { CommonAppBar } from "../../../widgets/common_app_bar.tsx";
import { ContinueButton } from "../continue_button.tsx";
import type { PhoneInterface } from "./phone_interface.ts";
import { PhonePresenter, type PhoneStepInputs } from "./phone_presenter.tsx";

class PhoneViewState implements PhoneInterface, ViewState {
  number = "";
  isLoading = false;
  private readonly context: ViewContext;
  private readonly presenter: PhonePresenter;

  constructor(context: ViewContext, inputs: PhoneStepInputs) {
    this.context = context;
    this.presenter = new PhonePresenter(this, inputs);
    observeState(this);
  }

  initState(): void {
    EventsTracker.setLogForPhoneNumberPageLanding({ medium: "_WelcomeViewState", source: "_PhoneViewState" });
    this.context.guardBack(() => {
      EventsTracker.setLogForChangePhoneNumber({ is_any_error: true });
      return false;
    });
  }

  get isComplete(): boolean {
    // Length alone isn't enough: eleven digits that validateNumber rejects leave the button
    // disabled and bring up the error instead.
    return this.number.length === 11 && this.presenter.validateNumber(this.number);
  }

  get error(): string | undefined {
    // Stays quiet while the number is still being typed: "0171234" has seven digits and shows
    // nothing, and only a full eleven that fails the check is called wrong.
    return this.number.length === 11 && !this.isComplete ? "Enter a number like 01712345678" : undefined;
  }

  type(text: string): void {
    this.number = text;
  }

  async submit(): Promise<void> {
    // The form can be submitted from the keyboard while the button is disabled, so completeness is
    // checked again here.
    if (!this.isComplete) return;
    (document.activeElement as HTMLElement | null)?.blur();
    // The presenter expects the prefix, which the field only displays: "01712345678" is sent as
    // "+8801712345678".
    await this.presenter.shootOtp(`+88${this.number}`, this.context);
  }

  onShowLoader(isLoading: boolean): void {
    this.isLoading = isLoading;
  }

  onError(message: string): void {
    // The answer may come after the customer has left the screen, and then no message should
    // appear over another one.
    if (!this.context.mounted) return;
    // Emptying the number also makes isComplete false, so the button is disabled until a new
    // number is typed.
    this.number = "";
    toast.show(message);
  }
}

/** Asks for the mobile number and has a one-time code sent to it. */
export const PhoneView = observer(function PhoneView(props: PhoneStepInputs) {
  const state = useViewState((context) => new PhoneViewState(context, props));
  return (
    <Page
      appBar={CommonAppBar.getAppBar("", { elevation: 0 })}
      className="px-4"
      bottom={<ContinueButton isEnabled={state.isComplete} onTap={() => void state.submit()} />}
      overlay={state.isLoading && <LoadingViewTransparent isVisible />}
    >
      <h1 className="mt-2 mb-8 text-2xl/[1.35] font-bold">Continue with your mobile number</h1>
      <form
        onSubmit={(event) => {
          // Keeps the browser from submitting the form and reloading the page.
          event.preventDefault();
          void state.submit();
        }}
      >
        <TextField
          label="Mobile Number"
          prefix="+88"
          type="tel"
          inputMode="numeric"
          autoComplete="tel-national"
          autoFocus
          maxLength={11}
          reads={phoneOf}
          value={state.number}
          error={state.error}
          onChanged={state.type}
        />
      </form>
      <ul className="mt-8 space-y-4 text-sm text-ink-soft">
        {["300+ Services Available", "Verified Experts", "24x7 Support"].map((feature) => (
          <li key={feature} className="flex items-center gap-3">
            <Tick />
            {feature}
          </li>
        ))}
      </ul>
    </Page>
  );
});

function Tick() {
  return (
    <svg width="20" height="20" viewBox="0 0 20 20" aria-hidden="true">
      <circle cx="10" cy="10" r="10" fill="#D50F64" fillOpacity=".1" />
      <path d="M6 10.4l2.7 2.7L14 7.6" fill="none" stroke="#D50F64" strokeWidth="1.8" strokeLinecap="round" strokeLinejoin="round" />
    </svg>
  );
}
