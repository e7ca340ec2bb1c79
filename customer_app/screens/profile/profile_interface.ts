export interface ProfileInterface {
  /** The profile stays in sight while something is sent. */
  showPostLoader(isLoading: boolean): void;
  /** The marketplace has taken a change. */
  onChanged(): void;
}
