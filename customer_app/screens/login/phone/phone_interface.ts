/**
 * Lets PhonePresenter report loading and failures to the screen using it.
 */
export interface PhoneInterface {
  onShowLoader(isLoading: boolean): void;
  onError(message: string, code: number): void;
}
