/*
 * What a screen must offer so that LocationPresenter can report loading, recent places and
 * position results to it.
 */
import type { Position } from "toolkit/position.ts";
import type { LocationModel } from "../../models/location_model.ts";

export interface LocationInterface {
  onShowLoading(isLoading: boolean): void;
  onRecentAddressFetch?(recent: LocationModel[]): void;
  onCurrentLocationSuccess(position: Position): void;
  onCurrentLocationError(message: string): void;
}
