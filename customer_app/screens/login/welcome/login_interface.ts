/**
 * Lets LoginPresenter switch a loading display around a social sign-in request.
 */
export interface LoginInterface {
  onShowLoading(isLoading: boolean): void;
}
