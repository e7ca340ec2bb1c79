/*
 * Shows the customer's profile as a list of rows and lets all but the mobile number be changed. A
 * tap on a row opens a dialog or the date picker, and what was chosen there goes to the presenter,
 * which sends it. The presenter then calls back onChanged, which loads the content again, and the
 * content's loader is the presenter's getProfile. So the page and the presenter both get the new
 * profile from the same reading.
 */
import { observer } from "mobx-react-lite";
import type { ReactElement, ReactNode } from "react";
import { clock } from "toolkit/clock.ts";
import { pickDate } from "toolkit/date_picker.tsx";
import { parseIso } from "toolkit/dates.ts";
import { EmptyView } from "toolkit/ui/empty_view.tsx";
import { PencilIcon } from "toolkit/ui/icons.tsx";
import { Page } from "toolkit/ui/page.tsx";
import { observeState, useViewState, type ViewContext, type ViewState } from "toolkit/view_state.ts";
import flag from "../../assets/images/bangladesh.svg";
import editBadge from "../../assets/images/profile_photo_edit.svg";
import type { Profile } from "../../models/profile_response.ts";
import { DateTimeUtils } from "../../utils/date_time_utils.ts";
import { CommonAppBar } from "../../widgets/common_app_bar.tsx";
import { CustomerContent, CustomerContentView } from "../../widgets/customer_content.tsx";
import { ImageViewerUtil } from "../../widgets/image_viewer_util.tsx";
import { GenderDialog, PhotoDialog, TextDialog } from "./profile_dialogs.tsx";
import type { ProfileInterface } from "./profile_interface.ts";
import { ProfilePresenter } from "./profile_presenter.ts";

/**
 * The page's state and at the same time the view that the presenter calls back. Methods such as
 * changeName are handed to the rows without their object, so they must stay bound to this state.
 */
class ProfileViewState implements ProfileInterface, ViewState {
  readonly content: CustomerContent<Profile>;
  private readonly context: ViewContext;
  private readonly presenter: ProfilePresenter;

  constructor(context: ViewContext) {
    this.context = context;
    // The presenter receives this state before content is set. That holds as long as its
    // constructor merely keeps the view and does not call it.
    this.presenter = new ProfilePresenter(this, context);
    this.content = new CustomerContent(context, () => this.presenter.getProfile());
    observeState(this);
  }

  get profile(): Profile | undefined {
    // Undefined until a profile has been loaded, which is why the dialogs below fall back to an
    // empty text.
    return this.content.data;
  }

  initState(): void {
    this.content.start();
  }

  async changeName(): Promise<void> {
    const name = await this.ask(<TextDialog title="Enter New Name" initial={this.profile?.name ?? ""} />);
    // A dismissed dialog gives undefined and a cleared field an empty text; neither is sent, so a
    // name can't be emptied here.
    if (name) await this.presenter.updateName(name);
  }

  async changeEmail(): Promise<void> {
    const email = await this.ask(<TextDialog title="Enter New Email" initial={this.profile?.email ?? ""} />);
    if (email) await this.presenter.updateEmail(email);
  }

  async changeGender(): Promise<void> {
    const gender = await this.ask(<GenderDialog initial={this.profile?.gender ?? ""} />);
    // The dialog's text goes out as it is and is later compared with the gender in the profile, so
    // both must be spelled alike, as in "Male".
    if (gender) await this.presenter.updateGender(gender);
  }

  async changeBirthday(): Promise<void> {
    const today = clock.now();
    // The latest birthday on offer makes the customer twelve today: on 15 March 2025 it is 15
    // March 2013. Built from parts of the local date, it carries no time of day.
    const last = new Date(today.getFullYear() - 12, today.getMonth(), today.getDate());
    // Starts at the known birthday, or at the latest allowed day when there is none. Months count
    // from 0, so the earliest day is 1 January 1920.
    const date = await pickDate(this.context.navigator, {
      initial: birthdayOf(this.profile) ?? last,
      first: new Date(1920, 0, 1),
      last,
      title: "Select Date of Birth",
      confirmText: "UPDATE",
    });
    // The format matters twice: it is what the presenter's updateDate expects, and the presenter
    // compares this very text with the birthday it reads back.
    if (date) await this.presenter.updateDate(DateTimeUtils.formatProfileDate(date, "yyyy-MM-dd"));
  }

  async changePicture(): Promise<void> {
    const source = await this.ask(<PhotoDialog />);
    // The texts must match what PhotoDialog closes with. A dismissed dialog matches neither, so
    // nothing happens and no error is shown.
    if (source === "Camera") await this.presenter.getCameraImage();
    if (source === "Gallery") await this.presenter.getGalleryImage();
  }

  private async ask(dialog: ReactElement): Promise<string | undefined> {
    // The cast is a promise that TypeScript can't check: a dialog shown through here has to close
    // with a text or with nothing.
    return (await this.context.navigator.show("dialog", dialog, { dismissible: true })) as string | undefined;
  }

  onChanged(): Promise<void> {
    // The promise is returned and not dropped, because the presenter waits for it before it judges
    // whether a doubtful change was made.
    return this.content.load({ isQuiet: true });
  }
}

/** Nothing while the marketplace knows none. */
function birthdayOf(profile: Profile | undefined): Date | undefined {
  // A missing birthday is parsed as an empty text. When parsing throws, for that or for a
  // malformed date, the picker simply starts at its latest day.
  try {
    return parseIso(profile?.birthday ?? "");
  } catch {
    return undefined;
  }
}

export const ProfileView = observer(function ProfileView() {
  const state = useViewState((context) => new ProfileViewState(context));
  return (
    <Page appBar={CommonAppBar.getAppBar("Your Profile")}>
      <Body state={state} />
    </Page>
  );
});

/**
 * The list is drawn from the profile that the content hands over, so the rows below need no check
 * for a missing one.
 */
function Body({ state }: { state: ProfileViewState }) {
  return (
    <CustomerContentView content={state.content} empty={<EmptyView />}>
      {(profile) => <ProfileList state={state} profile={profile} />}
    </CustomerContentView>
  );
}

/**
 * The mobile number is the one row without onTap, which makes it plain text. The other rows pass
 * the state's method that asks for the new value.
 */
function ProfileList({ state, profile }: { state: ProfileViewState; profile: Profile }) {
  return (
    <div className="px-4 py-7">
      <div className="relative mx-auto mb-6 size-[75px]">
        <div className="overflow-hidden rounded-full">
          {ImageViewerUtil.showNetworkImage(profile.picture, 75, 75, { isUser: true })}
        </div>
        <button
          type="button"
          aria-label="Change profile picture"
          className="absolute -bottom-3 -left-3 flex size-11 items-center justify-center"
          onClick={() => void state.changePicture()}
        >
          <img src={editBadge} alt="" width={25} height={25} />
        </button>
      </div>
      <Row title="Name" value={profile.name} placeholder="No Name Set" onTap={state.changeName} />
      <Row
        title="Mobile Number"
        value={profile.mobile}
        placeholder="No Number Set"
        picture={<img src={flag} alt="" className="w-6 rounded-sm" />}
      />
      <Row title="E-mail" value={profile.email} placeholder="No Email Set" onTap={state.changeEmail} />
      <Row title="Gender" value={profile.gender} placeholder="No Gender Set" onTap={state.changeGender} />
      <Row title="Date of Birth" value={profile.birthday} placeholder="No Birthdate Set" onTap={state.changeBirthday} />
    </div>
  );
}

interface RowProps {
  title: string;
  value: string | null;
  placeholder: string;
  picture?: ReactNode;
  /**
   * Its presence decides whether the row is a button with a pencil or a plain paragraph.
   */
  onTap?: () => Promise<void>;
}

function Row({ title, value, placeholder, picture, onTap }: RowProps) {
  // Null, an empty text and mere spaces all count as not set: "  " as a name shows "No Name Set"
  // in the fainter colour.
  const isSet = !!value?.trim();
  const shown = (
    <>
      {picture}
      <span className={`min-w-0 flex-1 text-base break-words ${isSet ? "text-ink" : "text-ink-faint"}`}>
        {isSet ? value : placeholder}
      </span>
    </>
  );
  // The button's label joins title and value, as in "Gender: No Gender Set", since its visible
  // content holds the value without the title.
  return (
    <section className="border-b border-line pt-4">
      <h2 className="text-xs text-ink-muted">{title}</h2>
      {onTap ? (
        <button
          type="button"
          aria-label={`${title}: ${isSet ? value : placeholder}`}
          className="flex min-h-12 w-full items-center gap-2.5 py-2 text-left active:opacity-60"
          onClick={() => void onTap()}
        >
          {shown}
          <span className="text-ink-muted">
            <PencilIcon size={16} />
          </span>
        </button>
      ) : (
        <p className="flex min-h-12 items-center gap-2.5">{shown}</p>
      )}
    </section>
  );
}
