import { type Bench, compare, guestAtHome } from "../bench.ts";

/** From the tap on the icon to a home that was seen before. Goal: 1.25 times the plain page. */
export async function measure({ app, plain, coldStart }: Bench): Promise<string> {
  const stored = await guestAtHome(app.url);
  const home = async (url: string) => (await coldStart({ url, text: "Plumber", stored })).ms;
  return compare(
    11,
    () => home(app.url),
    () => home(`${plain.url}/home.html`),
  );
}
