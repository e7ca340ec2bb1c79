// The services reckon by the clocks in Dhaka, whatever the machine's own say. Summer time is unknown there.

/** "2024-05-02T15:00:00+06:00" */
export const localTime = (moment: Date) => `${new Date(moment.getTime() + 6 * 3_600_000).toISOString().slice(0, 19)}+06:00`;

/** "2024-05-02 15:00:00" */
export const dateAndTime = (moment: Date) => localTime(moment).slice(0, 19).replace("T", " ");

/** "2024-05-02" */
export const dayOf = (moment: Date) => localTime(moment).slice(0, 10);

/** Reads "2024-05-02T15:00:00". A text that names its zone is taken by its word. */
export const momentOf = (text: string) => new Date(/(Z|[+-]\d\d:\d\d)$/.test(text) ? text : `${text}+06:00`);

/** Writes for people. */
export const dateFormat = (options: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat("en-GB", { ...options, timeZone: "Asia/Dhaka" });

/** "2 May, 3:00 pm" */
export const dayAndTime = dateFormat({ day: "numeric", month: "short", hour: "numeric", minute: "2-digit", hour12: true });
