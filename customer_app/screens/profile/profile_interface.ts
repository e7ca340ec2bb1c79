export interface ProfileInterface {
  /** The profile stays in sight while something is sent. */
  showPostLoader(isLoading: boolean): void;
  /** The marketplace has taken a change, or may have: the profile is to be read again. Ends when it is. */
  onChanged(): Promise<void>;
}
