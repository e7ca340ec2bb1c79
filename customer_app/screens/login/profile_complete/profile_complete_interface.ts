/**
 * Lets ProfileCompletePresenter tell its screen that the update succeeded.
 */
export interface ProfileCompleteInterface {
  onSuccess(): void;
}
