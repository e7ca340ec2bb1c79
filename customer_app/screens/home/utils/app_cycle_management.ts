import { ofSession } from "toolkit/session.ts";

/** What the home remembers for as long as the session lasts. */
export class AppCycleManagement {
  static get instance(): AppCycleManagement {
    return ofSession(AppCycleManagement);
  }

  /** A home drawn from the cache may still be compared with the server's: once in a run is enough. */
  refreshHomeSettings = true;
}
