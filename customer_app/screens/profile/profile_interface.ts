import type { Profile } from "../../models/profile_response.ts";

export interface ProfileInterface {
  noInternet(): void;
  onGuestUser(): void;
  /** The whole screen waits. */
  showLoader(): void;
  /** The profile stays in sight while something is sent. */
  showPostLoader(isLoading: boolean): void;
  onProfileError(): void;
  onProfileSuccess(profile: Profile): void;
  onImageUploadSuccess(): void;
}
