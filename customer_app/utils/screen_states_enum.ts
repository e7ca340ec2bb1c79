/** What a screen shows. */
export const ScreenStates = {
  LOADING_START: "ScreenStates.LOADING_START",
  LOADING_COMPLETE: "ScreenStates.LOADING_COMPLETE",
  HAS_DATA: "ScreenStates.HAS_DATA",
  NO_DATA: "ScreenStates.NO_DATA",
  ON_ERROR: "ScreenStates.ON_ERROR",
  NO_INTERNET: "ScreenStates.NO_INTERNET",
  GUEST_USER: "ScreenStates.GUEST_USER",
  UNAVAILABLE_SERVICE: "ScreenStates.UNAVAILABLE_SERVICE",
} as const;
/**
 * Shares its name with the object: as a type it allows just the texts listed there, so a mistyped
 * state fails to compile.
 */
export type ScreenStates = (typeof ScreenStates)[keyof typeof ScreenStates];
