import { type Bench, compare, guestAtHome, untilShown } from "../bench.ts";

/** From the tap on the icon to a home that was seen before. Goal: 1.5 times the empty page. */
export async function measure({ app, emptyPage, phone }: Bench): Promise<string> {
  const { ours, yardstick, ratio } = await compare(
    9,
    () =>
      phone(async (page) => {
        await guestAtHome(page, app.url);
        return untilShown(page, app.url, "Plumber");
      }),
    () => phone((page) => untilShown(page, emptyPage.url, "Ready")),
  );
  return `${ratio.toFixed(2)} × empty page (${ours.toFixed(0)} ms / ${yardstick.toFixed(0)} ms)`;
}
