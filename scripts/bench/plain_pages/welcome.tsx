/*
 * Draws a still copy of the app's welcome screen in one render, as the yardstick for the time
 * until the app's first usable screen. It keeps no state, fetches no data and gives its buttons no
 * handlers. The icons and the large picture are the app's own, so both pages have the same
 * drawings to load. The text "Continue with Phone" has to stay as it is in the app: the benchmark
 * takes its appearance as the end of the start on both pages.
 */
import { createRoot } from "react-dom/client";
import Logo from "../../../customer_app/assets/app_logos/zelvo_name_white.svg?react";
import { FacebookIcon, GoogleIcon, PhoneIcon } from "../../../customer_app/screens/login/login_icons.tsx";
import picture from "../../../customer_app/screens/login/welcome/welcome.svg";
import "./style.css";

/**
 * Shared by the Google and Facebook buttons, which hold only an icon and so carry their names in
 * aria-label.
 */
const square = "flex size-14 items-center justify-center rounded-2xl border border-line";

/** The welcome screen, drawn with nothing else. */
createRoot(document.getElementById("app")!).render(
  <main className="flex h-full flex-col bg-white">
    <header className="relative aspect-square">
      <img src={picture} alt="" className="absolute inset-0 size-full" />
      <div className="relative p-5 text-white">
        <button className="float-right h-9 rounded-full bg-white/20 px-5 text-sm font-medium">Skip</button>
        <Logo label="Zelvo" className="h-11" />
        <p className="mt-2 font-medium text-balance">Hire reliable service experts for your home &amp; office.</p>
      </div>
    </header>
    <div className="flex flex-1 flex-col items-center px-6 pt-6">
      <button className="flex h-12 w-full items-center justify-center gap-2.5 rounded-xl bg-primary font-semibold text-white">
        <PhoneIcon />
        Continue with Phone
      </button>
      <p className="my-6 flex w-full items-center gap-3 text-sm text-ink-muted">
        <span className="h-px flex-1 bg-line" />
        or Connect with
        <span className="h-px flex-1 bg-line" />
      </p>
      <div className="flex gap-4">
        <button aria-label="Continue with Google" className={square}>
          <GoogleIcon size={26} />
        </button>
        <button aria-label="Continue with Facebook" className={square}>
          <FacebookIcon size={26} />
        </button>
      </div>
      <p className="mt-auto py-5 text-center text-xs/[1.7] text-ink-muted">
        By logging in or registering, you agree to our
        <br />
        <a className="font-medium text-primary">Terms of Services</a> and <a className="font-medium text-primary">Privacy Policy</a>
      </p>
    </div>
  </main>,
);
