export interface ProfileCompleteInterface {
  hasLoader(isLoading: boolean): void;
  onSuccess(): void;
}
