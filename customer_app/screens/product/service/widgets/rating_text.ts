import { realText } from "toolkit/model.ts";

/** "4.0"; an unrated thing counts as the best. */
export function ratingText(average: number | undefined): string {
  return realText(average ?? 5);
}
