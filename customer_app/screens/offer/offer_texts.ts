import { DateTimeUtils } from "../../utils/date_time_utils.ts";

/** Nothing where the server's text can't be read: one odd offer must not take the page with it. */
function readable(read: (text: string) => string): (text: string | undefined) => string {
  return (text) => {
    try {
      return text ? read(text) : "";
    } catch {
      return "";
    }
  };
}

/** "5 Jan" */
export const offerDate = readable(DateTimeUtils.formatOfferDate);
/** "2d 5h 30m" */
export const remainingTime = readable(DateTimeUtils.getOfferRemainingTime);
