export interface ProfileInterface {
  /** The marketplace has taken a change, or may have: the profile is to be read again. Ends when it is. */
  onChanged(): Promise<void>;
}
