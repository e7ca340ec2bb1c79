/*
 * The callbacks through which loading the service groups reports its progress and outcome.
 */
import type { ServiceGroups } from "../../../../models/service_group_response.ts";

export interface ServiceGroupInterface {
  showLoader(isLoading: boolean): void;
  onNoInternet(): void;
  onServiceGroupLoadSuccess(groups: ServiceGroups[]): void;
  onServiceGroupLoadError(): void;
}
