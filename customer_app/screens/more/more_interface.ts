import type { Profile } from "../../models/profile_response.ts";

export interface MoreInterface {
  onProfileSuccess(profile: Profile): void;
  onVersionSuccess(version: string): void;
}
