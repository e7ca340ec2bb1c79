import { type Bench, compare, untilShown } from "../bench.ts";

/** From the tap on the icon to the welcome screen. Goal: 1.5 times the empty page, 150 kB of script. */
export async function measure({ app, emptyPage, phone }: Bench): Promise<string> {
  let scriptBytes = 0;
  const { ours, yardstick, ratio } = await compare(
    9,
    () =>
      phone(async (page) => {
        const sizes: Promise<number>[] = [];
        page.on("requestfinished", (request) => {
          if (request.resourceType() === "script") sizes.push(request.sizes().then((size) => size.responseBodySize));
        });
        const time = await untilShown(page, app.url, "Continue with Phone");
        scriptBytes = (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0);
        return time;
      }),
    () => phone((page) => untilShown(page, emptyPage.url, "Ready")),
  );
  return `${ratio.toFixed(2)} × empty page (${ours.toFixed(0)} ms / ${yardstick.toFixed(0)} ms), ${(scriptBytes / 1000).toFixed(0)} kB of script`;
}
